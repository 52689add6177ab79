/**
 * Plays the native side of a phone in a browser: the app then believes to run on "android" or "ios". Runs before the
 * app's script. A plugin or method without a fake is refused, as on a phone that lacks it; a plugin that no package
 * brings is there only where a test gives its `answers`.
 *
 * Afterwards `fakeNative.calls` lists what the app asked for, `fakeNative.answers.Share.share = …` changes an answer
 * (a value, or a function of the options that may throw), and `fakeNative.emit('App', 'backButton', {})` is an event.
 */
function installFakeNative({ platform, answers = {} }) {
  const nothing = null;
  const photo = { type: 0, saved: false, webPath: '/pictures/logo.svg' };
  const plugins = {
    App: {
      exitApp: nothing,
      getInfo: { id: 'demo.cafe', version: '77.1.20', build: '1' },
      getLaunchUrl: nothing,
      minimizeApp: nothing,
    },
    AppLauncher: { openUrl: { completed: true }, canOpenUrl: { value: true } },
    AppUpdate: {
      getAppUpdateInfo: {
        updateAvailability: 1,
        immediateUpdateAllowed: false,
        flexibleUpdateAllowed: false,
      },
      performImmediateUpdate: { code: 0 },
      startFlexibleUpdate: { code: 0 },
      completeFlexibleUpdate: nothing,
    },
    BarcodeScanner: {
      checkPermissions: { camera: 'granted' },
      requestPermissions: { camera: 'granted' },
      startScan: nothing,
      stopScan: nothing,
    },
    Camera: { takePhoto: photo, chooseFromGallery: { results: [photo] } },
    Contacts: {
      checkPermissions: { contacts: 'granted' },
      requestPermissions: { contacts: 'granted' },
      getContacts: { contacts: [] },
    },
    Device: {
      getId: { identifier: 'fake-device' },
      getInfo: {
        platform,
        operatingSystem: platform,
        osVersion: '15',
        model: 'Fake',
        manufacturer: 'Fake',
        isVirtual: true,
      },
    },
    Geolocation: {
      checkPermissions: { location: 'granted' },
      requestPermissions: { location: 'granted' },
      getCurrentPosition: { timestamp: 0, coords: { latitude: 55.79, longitude: 49.11, accuracy: 20 } },
    },
    Keyboard: {
      hide: nothing,
      show: nothing,
      setResizeMode: nothing,
      setScroll: nothing,
      getResizeMode: { mode: 'body' },
    },
    Network: { getStatus: { connected: true, connectionType: 'wifi' } },
    Preferences: {
      configure: nothing,
      get: ({ key }) => ({ value: localStorage.getItem(key) }),
      keys: () => ({ keys: Object.keys(localStorage) }),
      remove: ({ key }) => localStorage.removeItem(key),
      set: ({ key, value }) => localStorage.setItem(key, value),
    },
    PushNotifications: {
      checkPermissions: { receive: 'granted' },
      requestPermissions: { receive: 'granted' },
      register: nothing,
      createChannel: nothing,
      getDeliveredNotifications: { notifications: [] },
      removeAllDeliveredNotifications: nothing,
    },
    Share: { canShare: { value: true }, share: {} },
    SplashScreen: { show: nothing, hide: nothing },
    StatusBar: {
      getInfo: { visible: true, style: 'LIGHT' },
      hide: nothing,
      setBackgroundColor: nothing,
      setOverlaysWebView: nothing,
      setStyle: nothing,
      show: nothing,
    },
    WatchedWindow: { open: nothing, show: nothing, close: nothing, executeScript: nothing },
  };
  for (const [name, own] of Object.entries(answers)) plugins[name] = { ...plugins[name], ...own };

  const calls = [];
  const listeners = new Map();
  let lastId = 0;
  // What the guest has tapped outside the app. The phone keeps it until somebody listens.
  const keptEvents = ['appUrlOpen', 'pushNotificationActionPerformed'];
  let kept = [];

  function emit(plugin, event, data) {
    const heard = [...listeners.values()].filter((l) => l.plugin === plugin && l.event === event);
    heard.forEach(({ callback }) => callback(data));
    if (!heard.length && keptEvents.includes(event)) kept.push([plugin, event, data]);
  }

  function call(plugin, method, options, callback) {
    calls.push({ plugin, method, options });
    if (method === 'addListener') {
      const id = String(++lastId);
      listeners.set(id, { plugin, event: options.eventName, callback });
      const waiting = kept;
      kept = [];
      setTimeout(() => waiting.forEach((event) => emit(...event)));
      return id;
    }
    if (method === 'removeListener') return void listeners.delete(options.callbackId);
    if (method === 'removeAllListeners') {
      return listeners.forEach((listener, id) => listener.plugin === plugin && listeners.delete(id));
    }
    const answer = plugins[plugin][method];
    return typeof answer === 'function' ? answer(options) : answer;
  }

  const headers = Object.entries(plugins).map(([name, methods]) => ({
    name,
    methods: [
      ...[...Object.keys(methods), 'removeAllListeners'].map((method) => ({
        name: method,
        rtype: 'promise',
      })),
      { name: 'addListener' },
      { name: 'removeListener' },
    ],
  }));
  // What tells the platform on a phone. Named as a custom one, it would give absent plugins their web part.
  if (platform === 'android') window.androidBridge = {};
  else window.webkit = { messageHandlers: { bridge: {} } };
  window.Capacitor = {
    // The controls kit asks these two before the core module has loaded.
    isNativePlatform: () => true,
    isPluginAvailable: (name) => name in plugins,
    PluginHeaders: headers,
    nativePromise: async (...args) => call(...args),
    nativeCallback: call,
  };
  // On a phone the app takes the server's address from the build; here it has to take the page's.
  window.LIVERELOAD = true;
  window.fakeNative = {
    calls,
    answers: plugins,
    emit,
  };
}
