/** What the overview of a node hands to the list of its devices: the period, the node, and the way to it. */
export interface DeviceQuery {
  /** "YYYY.MM.DD" */
  beginTime: string
  endTime: string
  structureId: number | string
  crumbs?: string[]
}
