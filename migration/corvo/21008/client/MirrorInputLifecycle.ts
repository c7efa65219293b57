import { isRecord } from '../../../../v2/src/primitives';
import type { EngineNode } from './engine';
import type { ShootComponent } from './modules';
import { HostedGame, type CorvoPage } from './page';

const MOST_NODES = 10_000;

/** Stops the player's fire whenever he can't see the game. Gives what ends that. */
export function installMirrorInputStopEvents(page: Window, stop: () => void): () => void {
  const { document } = page;
  const life = new AbortController();
  const { signal } = life;
  page.addEventListener('blur', () => (document.hidden || !document.hasFocus()) && stop(), { signal });
  document.addEventListener('visibilitychange', () => document.hidden && stop(), { signal });
  return () => life.abort();
}

/** The cannons of the running scene. */
function cannonsOf(page: CorvoPage): ShootComponent[] {
  const scene = page.cc?.director.getScene();
  const type = new HostedGame(page).mod('ShootComponent');
  const waiting: EngineNode[] = scene ? [scene] : [];
  const found: ShootComponent[] = [];
  for (let visited = 0; visited < MOST_NODES && waiting.length > 0; visited++) {
    const node = waiting.pop()!;
    // Nodes may have no list of them.
    const components = node.components ?? [type && node.getComponent(type)];
    found.push(...components.filter(isShooting));
    waiting.push(...(node.children ?? []));
  }
  return found;
}

const isShooting = (component: unknown): component is ShootComponent =>
  isRecord(component) && 'onFortFire' in component && 'stopShooting' in component;

export function stopMirrorCorvoInput(page: CorvoPage): void {
  attempt(() => {
    for (const component of cannonsOf(page)) {
      attempt(() => Object.assign(component._gameDataProxy, { autoMode: false, lockMode: false }));
      attempt(() => component.stopShooting());
    }
  });
}

export function pauseMirrorPresentation(page: CorvoPage): void {
  attempt(() => page.cc?.game?.pause());
  attempt(() => page.cc?.AudioSource?.stopAll());
  attempt(() => new HostedGame(page).single('AudioProxy')?.stopAll?.());
}

/** The game is about to be left, in whatever state it is. */
function attempt(step: () => unknown): void {
  try {
    step();
  } catch {
    // Nothing is lost by it.
  }
}
