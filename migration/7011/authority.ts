/*
 * Accepts a port into the page and runs the game against whoever holds its other end. The first
 * message must be an init, which builds the runtime; later ones go to the runtime's controller,
 * until a dispose message stops the game and closes the port. Failures go back over the port as
 * codes.
 */
import { installMirror7011Runtime, type Mirror7011Runtime } from './bridge/runtime';
import { isGuardedAs } from './page/mode';
import { acceptPort } from '../../v2/client/parent-port';
import { listen, type Post } from './page/port';
import { textOf } from './page/error-text';

/** Lets the game's own client run here, with the port in the place of its server. */
export function installMirror7011Port(page: Window): void {
  acceptPort(page, { type: 'mirror7011.connect', protocol: 1 }, (port) => {
    const emit: Post = (message) => port.postMessage(message);
    let runtime: Mirror7011Runtime | undefined;
    let isOver = false;
    const halt = () => (page as { cc?: { game: { pause(): void } } }).cc?.game.pause();
    const take = async (message: Record<string, unknown>) => {
      if (runtime) return void runtime.controller.receive(message);
      if (message.mode === 'preview') throw new Error('MIRROR7011_USE_READONLY_PREVIEW_ENTRY');
      // Set before the first await, so a message that arrives while the game loads goes to the
      // controller and isn't taken for another init.
      runtime = installMirror7011Runtime(page, message, emit);
      const { startGame } = await import('./bridge/start-game');
      await startGame(page);
      // It may have been called off meanwhile.
      if (isOver) halt();
    };
    listen(port, (message) => {
      if (message.type === 'mirror7011.dispose') {
        // The game may still be starting, with nothing to pause yet. The flag makes take() pause
        // it once the start is done.
        isOver = true;
        runtime?.dispose();
        halt();
        return port.close();
      }
      take(message).catch((error: unknown) => {
        emit({ type: 'mirror7011.bridge.error', code: textOf(error) });
      });
    });
    emit({ type: 'mirror7011.connected', protocol: 1 });
  });
}

if (isGuardedAs('authority')) installMirror7011Port(window);
