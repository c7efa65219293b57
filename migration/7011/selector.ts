import { acceptPort } from '../../v2/client/parent-port';
import { listen } from './page/port';
import { isGuardedAs } from './page/mode';
import { textOf } from './page/error-text';

/** Waits for the client, and shows it the halls that it names. After a failure it may try again. */
export function installMirror7011Selector(page: Window): void {
  acceptPort(page, { type: 'mirror7011.selector.connect' }, (port) => {
    const start = async (cards: unknown) => {
      try {
        const { startMirror7011Selector } = await import('./hall/selector');
        await startMirror7011Selector(port, cards);
      } catch (error) {
        port.postMessage({
          type: 'mirror7011.hall.error',
          code: textOf(error),
        });
      }
    };
    listen(port, ({ type, cards }) => {
      if (type === 'mirror7011.hall.init') void start(cards);
    });
    port.postMessage({ type: 'mirror7011.hall.connected' });
  });
}

if (isGuardedAs('selector')) installMirror7011Selector(window);
