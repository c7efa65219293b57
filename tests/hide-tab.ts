import type { CDPSession, Page } from 'playwright-core';

/**
 * Has the player look at something else until the function given back is called: `document.hidden` is true, no frame is
 * drawn, and timers are slow. Playwright holds each page in focus, and the browser keeps what is in focus awake: only the
 * session that asked for it can take it back, and that lies within.
 */
export async function hideTab(page: Page): Promise<() => Promise<void>> {
  const within = page as unknown as { _connection: { toImpl(page: Page): Inner } };
  const focus = within._connection.toImpl(page).delegate._mainFrameSession._client;
  await focus.send('Emulation.setFocusEmulationEnabled', { enabled: false });
  const session = await page.context().newCDPSession(page);
  const { windowId } = await session.send('Browser.getWindowForTarget');
  const turn = (windowState: 'minimized' | 'normal') =>
    session.send('Browser.setWindowBounds', { windowId, bounds: { windowState } });
  await turn('minimized');
  await page.waitForFunction(() => document.hidden, undefined, { polling: 100 });
  return async () => {
    await turn('normal');
    await focus.send('Emulation.setFocusEmulationEnabled', { enabled: true });
    await session.detach();
  };
}

interface Inner {
  readonly delegate: { readonly _mainFrameSession: { readonly _client: Pick<CDPSession, 'send'> } };
}
