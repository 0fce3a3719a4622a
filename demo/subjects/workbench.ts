import type { Api } from '../api.ts'

/** The application menu and the devices that some of its entries ask for. */
export default function workbench(_api: Api) {}
