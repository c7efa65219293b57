// A plain script, for it has to stand where modules haven't come. The page names it twice: the second time is its own second try.
'use strict';

/** Has a page whose own scripts or styles broke off begin anew, as soon as all of them can be had. */
(() => {
  const page = globalThis;
  if (page.beginsAgain) return;
  page.beginsAgain = true;
  const { document } = page;
  const pausesMs = [300, 1000, 2000, 4000, 8000, 8000];
  /** Between two new beginnings: scripts that come and can't run aren't helped by one. */
  const restMs = 60_000;
  let isLost = false;

  const sleep = (ms) => new Promise((resolve) => setTimeout(resolve, ms));

  const fetchWhole = async (element) => {
    const reply = await page.fetch(element.src || element.href);
    if (!reply.ok) throw new Error(`HTTP ${reply.status}`);
    await reply.arrayBuffer();
  };

  const beginAgain = async () => {
    for (const ms of pausesMs) {
      await sleep(ms);
      try {
        await Promise.all(Array.from(document.querySelectorAll('script[src], link[rel=stylesheet]'), fetchWhole));
        // The new page finds there when it began. The device's clock may have been set back since.
        await sleep(Math.min(restMs, Math.max(0, Number(page.history.state) + restMs - Date.now())));
        page.history.replaceState(Date.now(), '');
        return page.location.reload();
      } catch {
        // The line is still away.
      }
    }
  };

  const listen = ({ target }) => {
    const isOurs = target instanceof page.HTMLScriptElement || target instanceof page.HTMLLinkElement;
    if (!isOurs || isLost) return;
    isLost = true;
    void beginAgain();
  };
  page.addEventListener('error', listen, true);
  // What comes later is no part of the page's beginning.
  page.addEventListener('load', () => page.removeEventListener('error', listen, true));
})();
