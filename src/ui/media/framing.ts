/**
 * What a framed page may do. One that could run scripts in the app's own origin would have the session, and with it all
 * that the user can do. So:
 * - a page of another host runs as itself, with what it stores there;
 * - a page of the app's own host, a stored file say, runs without an origin, and so without the session;
 * - a page that comes with the app, in `public/hybrid`, may reach the app.
 * Which other hosts are framed at all, `scripts/policy.ts` says.
 */
export function frameRights(address: string) {
  const { protocol, host } = new URL(address, location.href)
  const isElsewhere = /^https?:$/.test(protocol) && host !== location.host
  return `allow-scripts allow-forms${isElsewhere || comesWithApp(address) ? ' allow-same-origin' : ''}`
}

/** Whether a page is one of the app's own. */
export function comesWithApp(address: string) {
  const { protocol, host, pathname } = new URL(address, location.href)
  return (
    protocol === location.protocol &&
    host === location.host &&
    /^\/hybrid\/html\/[\w-]+\.html$/.test(pathname)
  )
}
