import type { Component, Node } from '../../../../hosted/engine';
import type { ShootComponent } from '../game/fire/ShootComponent';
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

/** All components of the running scene for which that holds. */
export function components(page: CorvoPage, holds: (component: Component) => boolean): Component[] {
  const scene = page.cc?.director.getScene();
  const waiting: Node[] = scene ? [scene] : [];
  const found: Component[] = [];
  for (let visited = 0; visited < MOST_NODES && waiting.length > 0; visited++) {
    const node = waiting.pop()!;
    found.push(...node.components.filter(holds));
    waiting.push(...node.children);
  }
  return found;
}

const isShooting = (component: Component): component is ShootComponent =>
  'onFortFire' in component && 'stopShooting' in component;

export function stopMirrorCorvoInput(page: CorvoPage): void {
  for (const component of components(page, isShooting) as ShootComponent[]) {
    attempt(() => Object.assign(component._gameDataProxy, { autoMode: false, lockMode: false }));
    attempt(() => component.stopShooting());
  }
}

export function pauseMirrorPresentation(page: CorvoPage): void {
  attempt(() => page.cc?.game.pause());
  attempt(() => page.cc?.AudioSource.stopAll());
  attempt(() => new HostedGame(page).proxy('AudioProxy')?.stopAll());
}

/** The game is about to be left, in whatever state it is. */
function attempt(step: () => unknown): void {
  try {
    step();
  } catch {
    // Nothing is lost by it.
  }
}
