// A plain script, as are the guards beside it: they have done their work before the page's modules are even fetched.
// A page loads this one first, then the guard of its mode.
'use strict';

/**
 * Keeps the hosted game on its page: it may read the files of the page's own folder, and nothing else. The first call takes
 * the function away, so that no later script finds it.
 */
globalThis.guardMirror7011Page = (mode) => {
  const page = globalThis;
  delete page.guardMirror7011Page;
  const folder = new URL('.', page.location.href);
  const files = /\.(?:js|json|wasm|cconb|webp|png|jpg|bin|plist|mp3)$/;

  // All is named: a property that exists keeps what isn't.
  const fix = (owner, name, value) =>
    Object.defineProperty(owner, name, { value, enumerable: true, writable: false, configurable: false });
  const refuse = () => {
    throw new Error('MIRROR7011_ORIGINAL_NETWORK_DISABLED');
  };

  /** The full address of a file that may be read. */
  const allow = (method, address) => {
    const url = new URL(address, folder);
    const isNear = url.origin === folder.origin && url.pathname.startsWith(folder.pathname);
    const isRead = String(method).toUpperCase() === 'GET' && files.test(url.pathname);
    return isNear && isRead && !url.username && !url.password ? url.href : refuse();
  };

  fix(page, 'MIRROR7011_PACKAGE', Object.freeze({ mode, sourceId: 7011, engine: '3.8.2', gameplayEnabled: false }));

  for (const name of ['WebSocket', 'EventSource', 'RTCPeerConnection', 'webkitRTCPeerConnection']) {
    if (!page[name]) continue;
    fix(page, name, function Disabled() {
      refuse();
    });
  }
  if (page.navigator?.sendBeacon) fix(page.navigator, 'sendBeacon', () => false);

  const { fetch, XMLHttpRequest } = page;
  if (fetch) {
    page.fetch = (request, options) => {
      const address = typeof request === 'string' ? request : request?.url;
      if (typeof address !== 'string') refuse();
      const { method = 'GET' } = options ?? {};
      return fetch.call(page, allow(method, address), { ...options, credentials: 'omit' });
    };
  }
  if (XMLHttpRequest) {
    const { open, send } = XMLHttpRequest.prototype;
    XMLHttpRequest.prototype.open = function openAllowed(method, address, ...rest) {
      return open.call(this, method, allow(method, address), ...rest);
    };
    XMLHttpRequest.prototype.send = function sendWithoutCredentials(...body) {
      this.withCredentials = false;
      return send.apply(this, body);
    };
  }

  // Only some of the pages keep a record of their errors.
  const note = (message) => page.__mirror7011Preview?.errors.push(message);
  page.addEventListener('error', ({ message }) => note(message));
  page.addEventListener('unhandledrejection', ({ reason }) => note(reason?.message ?? String(reason)));
};
