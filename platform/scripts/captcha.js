// Plays the invisible captcha: everybody passes after a moment.
(() => {
  const PASS_MS = 200;
  const widgets = [];

  window.smartCaptcha = {
    render: () => widgets.push({ success: [] }) - 1,
    subscribe(id, event, handler) {
      const handlers = (widgets[id][event] ??= []);
      handlers.push(handler);
      return () => handlers.splice(handlers.indexOf(handler), 1);
    },
    execute(id = 0) {
      setTimeout(() => widgets[id].success.forEach((handler) => handler('demo-captcha-token')), PASS_MS);
    },
    reset: () => undefined,
    destroy: () => undefined,
  };
})();
