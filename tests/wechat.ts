import type { Page } from '@playwright/test'

/**
 * Turns the browser into a phone with WeChat, whose user agrees or refuses. What is shared is kept in `shared`, and
 * refused for the reason given.
 */
export const bePhoneWithWechat = (page: Page, agrees: boolean, shareRefusal = '') =>
  page.addInitScript(
    ([agrees, shareRefusal]) => {
      // The native app looks for its stored values under this prefix, so `token`, say, is also
      // kept as `CapacitorStorage.token`.
      for (const [key, value] of Object.entries(localStorage))
        localStorage.setItem(`CapacitorStorage.${key}`, value)
      const plugin = (name: string, ...methods: string[]) => ({
        name,
        methods: methods.map((method) => ({ name: method, rtype: 'promise' })),
      })
      const phone: Record<string, (options: Record<string, string>) => unknown> = {
        async request({ url, data, ...rest }) {
          const reply = await fetch(url, { ...rest, body: data })
          return { status: reply.status, data: await reply.text() }
        },
        initialize() {},
        isInstalled: () => ({ installed: true }),
        auth({ state }) {
          if (!agrees) throw new Error('Authorization denied.')
          return { code: state, state }
        },
        share(card) {
          // Kept before the refusal is thrown, so a test can read the card either way.
          Object.assign(window, { shared: card })
          if (shareRefusal) throw new Error(shareRefusal)
        },
      }
      Object.assign(window, {
        CapacitorCustomPlatform: { name: 'phone' },
        Capacitor: {
          PluginHeaders: [
            plugin('CapacitorHttp', 'request'),
            plugin('CapacitorWechat', 'initialize', 'isInstalled', 'auth', 'share'),
          ],
          // Being async, it turns an error thrown by a handler into a rejected promise.
          nativePromise: async (_plugin: string, method: string, options: Record<string, string>) =>
            phone[method](options),
        },
      })
    },
    [agrees, shareRefusal] as const,
  )
