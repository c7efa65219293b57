// A plain script: it has done its work before the page's modules are even fetched.
'use strict';

/** Keeps the hosted game on its page: it may read the files of the game's package, and nothing else. */
(() => {
  const page = globalThis;
  const folder = new URL('../', page.location.href);
  const files = /\.(?:js|json|png|jpg|jpeg|webp|mp3|ogg|wav|zip|bin|atlas|ttf|fnt|css|ico)$/;
  const refuse = () => {
    throw new Error('MIRROR_CORVO_ORIGINAL_NETWORK_DISABLED');
  };

  /** The full address of a file that may be read. */
  const allow = (address) => {
    const url = new URL(address, page.location.href);
    const isNear = url.origin === folder.origin && url.pathname.startsWith(folder.pathname);
    return isNear && !url.username && !url.password && files.test(url.pathname) ? url.href : refuse();
  };
  const requireRead = (method) => String(method).toUpperCase() === 'GET' || refuse();

  for (const name of ['WebSocket', 'EventSource', 'RTCPeerConnection', 'webkitRTCPeerConnection']) {
    const value = function Disabled() {
      refuse();
    };
    Object.defineProperty(page, name, { value, enumerable: true, writable: false, configurable: false });
  }
  if (page.navigator.sendBeacon) Object.defineProperty(page.navigator, 'sendBeacon', { value: () => false });
  page.open = () => null;

  const { fetch, XMLHttpRequest } = page;
  if (fetch) {
    page.fetch = (request, options = {}) => {
      const isText = typeof request === 'string' || request instanceof URL;
      requireRead(options.method ?? (isText ? 'GET' : request.method));
      return fetch.call(page, allow(isText ? request : request.url), { ...options, credentials: 'omit' });
    };
  }
  if (XMLHttpRequest) {
    const { open, send } = XMLHttpRequest.prototype;
    XMLHttpRequest.prototype.open = function openAllowed(method, address, ...rest) {
      requireRead(method);
      return open.call(this, method, allow(address), ...rest);
    };
    XMLHttpRequest.prototype.send = function sendWithoutCredentials(...body) {
      this.withCredentials = false;
      return send.apply(this, body);
    };
  }
})();
