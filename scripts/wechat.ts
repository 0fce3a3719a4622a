import { readFileSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'

/**
 * The WeChat plugin neither builds with today's Gradle nor hears WeChat's answer on an iPhone. Its makers know both:
 * this file can be deleted once a release works.
 */
const mends: [file: string, fault: string, mended: string][] = [
  // A repository that no longer exists.
  ['android/build.gradle', '    jcenter()\n', ''],
  // Capacitor hands links on under this name, with their address.
  [
    'ios/Sources/CapacitorWechatPlugin/CapacitorWechatPlugin.swift',
    `#selector(handleContinueUserActivity(_:)),
            name: Notification.Name("capacitorContinueUserActivity"),`,
    `#selector(handleOpenURL(_:)),
            name: .capacitorOpenUniversalLink,`,
  ],
  // WeChat answers by a link, and takes it only as the activity that the link began.
  [
    'ios/Sources/CapacitorWechatPlugin/CapacitorWechat+Operations.swift',
    `        WXApi.handleOpen(url, delegate: self)`,
    `        guard url.scheme == "https" else { return WXApi.handleOpen(url, delegate: self) }
        let activity = NSUserActivity(activityType: NSUserActivityTypeBrowsingWeb)
        activity.webpageURL = url
        return handleUniversalLink(activity)`,
  ],
  // The plugin called the method for phones without WeChat, which reports at once that the user has refused.
  [
    'ios/Sources/CapacitorWechatPlugin/CapacitorWechat+Operations.swift',
    'WXApi.sendAuthReq(req, viewController: presenter, delegate: self) {',
    'WXApi.send(req) {',
  ],
]

/** Mends the installed plugin, as often as it is called. Throws when a release has other code in these places. */
export function mendWechat(plugin = 'node_modules/@capgo/capacitor-wechat') {
  for (const [name, fault, mended] of mends) {
    const file = join(plugin, name)
    const text = readFileSync(file, 'utf8')
    if (text.includes(fault))
      writeFileSync(
        file,
        text.replace(fault, () => mended),
      )
    else if (!text.includes(mended))
      throw new Error(`${file} has changed: look whether scripts/wechat.ts must still mend it.`)
  }
}
