import type { Page } from '@playwright/test'

/** Lets the app take the browser for an Android phone: what its plugins ask for is done here. */
export const beAndroid = (page: Page) =>
  page.addInitScript(() => {
    // The function around this runs in the browser, not in the test's process, so whatever it uses
    // has to be declared inside it.
    const plugin = (name: string, ...methods: string[]) => ({
      name,
      methods: methods.map((method) => ({ name: method, rtype: 'promise' })),
    })
    // Answers are found by the method's name alone, whichever plugin is asked, so two plugins
    // can't give different answers to the same name.
    const answers: Record<string, (options: Record<string, string>) => unknown> = {
      keys: () => ({ keys: Object.keys(localStorage) }),
      get: ({ key }) => ({ value: localStorage.getItem(key) }),
      set: ({ key, value }) => localStorage.setItem(key, value),
      remove: ({ key }) => localStorage.removeItem(key),
      // The key is what stands between the first and the second underscore: "a_token" is kept as
      // "token". Prefix and key therefore can't have underscores of their own.
      internalGetItem: ({ prefixedKey }) => ({ data: localStorage.getItem(prefixedKey.split('_')[1]) }),
      internalSetItem: ({ prefixedKey, data }) => localStorage.setItem(prefixedKey.split('_')[1], data),
      internalRemoveItem: ({ prefixedKey }) => localStorage.removeItem(prefixedKey.split('_')[1]),
      getInfo: () => ({ version: '99.0.0' }),
      // The printer is found at once, so the app has to listen for onScanResult before it scans;
      // without a listener the call is rejected.
      requestLEScan: () =>
        listeners.onScanResult({ device: { deviceId: 'AA:01', name: '标签打印机' }, rssi: -51 }),
      isEnabled: () => ({ value: true }),
      // Only the second service has a characteristic that can be written to, so the app has to
      // choose by property and not take the first.
      getServices: () => ({
        services: [
          {
            uuid: '0000180f-0000-1000-8000-00805f9b34fb',
            characteristics: [{ uuid: '00002a19-0000-1000-8000-00805f9b34fb', properties: { read: true } }],
          },
          {
            uuid: '0000ff00-0000-1000-8000-00805f9b34fb',
            characteristics: [{ uuid: '0000ff02-0000-1000-8000-00805f9b34fb', properties: { write: true } }],
          },
        ],
      }),
      getConnectedDevices: () => ({ devices: [{ deviceId: 'AA:01' }] }),
      // The first eight characters tell the characteristics apart: a write to the second service
      // is noted under "0000ff02".
      write: ({ characteristic, value }) => written.push([characteristic.slice(0, 8), value]),
      // The cameras' player.
      open: ({ playback, data }) =>
        written.push([playback ? 'playback' : 'live', `for ${(data as unknown as Customer).customerId}`]),
      move: ({ hidden }) => (document.documentElement.dataset.picture = hidden ? 'hidden' : 'seen'),
      call: ({ name, value }) => written.push([name, value]),
      close: () => written.push(['close', '']),
      lock: ({ orientation }) => (document.documentElement.dataset.held = orientation),
      // Sent with the page's own fetch, so the routes and watchers of a test see these calls too.
      // The body goes back as text, whatever its type.
      async request({ url, method, headers, data }) {
        const reply = await fetch(url, { method, headers: headers as never, body: data })
        return { status: reply.status, data: await reply.text() }
      },
    }
    type Customer = { customerId: number }
    const written: string[][] = []
    // One listener for each event name; a later one takes the place of the earlier.
    const listeners: Record<string, (event?: unknown) => void> = {}
    Object.assign(window, {
      written,
      pressBack: () => listeners.backButton(),
      report: (name: string, detail: string) => listeners.report({ name, detail }),
      androidBridge: { postMessage() {} },
      Capacitor: {
        PluginHeaders: [
          {
            name: 'App',
            methods: [
              { name: 'addListener', rtype: 'callback' },
              { name: 'getInfo', rtype: 'promise' },
            ],
          },
          plugin('Preferences', 'keys', 'get', 'set', 'remove'),
          plugin(
            'SecureStorage',
            'internalGetItem',
            'internalSetItem',
            'internalRemoveItem',
            'internalClearItemsWithPrefix',
          ),
          plugin('CapacitorHttp', 'request'),
          plugin('ScreenOrientation', 'lock'),
          plugin('SplashScreen', 'hide'),
          {
            name: 'hikVideo',
            methods: [
              { name: 'addListener', rtype: 'callback' },
              ...plugin('', 'open', 'move', 'call', 'close').methods,
            ],
          },
          {
            name: 'BluetoothLe',
            methods: [
              { name: 'addListener', rtype: 'callback' },
              ...plugin(
                '',
                'initialize',
                'isEnabled',
                'requestLEScan',
                'stopLEScan',
                'connect',
                'disconnect',
                'getServices',
                'getConnectedDevices',
                'write',
              ).methods,
            ],
          },
        ],
        nativeCallback: (
          _plugin: string,
          _method: string,
          { eventName }: { eventName: string },
          tell: (event?: unknown) => void,
        ) => void (listeners[eventName] = tell),
        // A listed method without an answer, such as connect or hide, resolves with undefined and
        // so counts as done.
        nativePromise: async (_plugin: string, method: string, options = {}) => answers[method]?.(options),
      },
    })
  })

/**
 * The app must have registered its backButton listener by now, or the call fails in the page and
 * the test with it.
 */
export const pressBack = (page: Page) =>
  page.evaluate(() => (window as unknown as { pressBack(): void }).pressBack())
