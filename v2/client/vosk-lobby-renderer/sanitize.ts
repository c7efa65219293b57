import { classNameOf } from './class-names';
import type { ButtonComponent, Component, LobbyEngine, LobbyNode } from './engine';
import { walkLobby } from './tree';

/** Scripts of the games that only look well. */
const PRESENTATION_SCRIPTS: readonly string[] = [
  'LocalizedUI',
  'LocalizedSprite',
  'BtnFuntion',
  'PlayAnimation',
  'BNRoomBtn',
  'WDRoomBtn',
];

const HOOKS = ['onLoad', 'onEnable', 'start', 'update', 'lateUpdate', 'onDisable', 'onDestroy'] as const;

/** The classes of a tree's components, each once. */
export interface LobbyScripts {
  readonly removed: readonly string[];
  readonly kept: readonly string[];
}

const isPresentation = (name: string) => /^(?:cc|sp)\./.test(name) || PRESENTATION_SCRIPTS.includes(name);

/** Leaves of a tree what is to be seen: the game's own logic would enter its rooms, or ask its own servers. */
export function sanitizeLobbyTree(engine: LobbyEngine, root: LobbyNode): LobbyScripts {
  const removed = new Set<string>();
  const kept = new Set<string>();
  const { TOUCH_START, TOUCH_END } = engine.Node.EventType;
  for (const node of walkLobby(root)) {
    for (const component of node.components) {
      const name = classNameOf(engine, component, PRESENTATION_SCRIPTS);
      if (isPresentation(name)) kept.add(name);
      else {
        removed.add(name);
        silence(component);
      }
    }
    for (const button of node.getComponents(engine.Button)) forgetClicks(button);
    for (const event of [TOUCH_END, TOUCH_START]) node.off(event);
  }
  return { removed: [...removed].sort(), kept: [...kept].sort() };
}

/** The game's own methods that a click calls are the only list that a button has, whatever its engine calls it. */
export function forgetClicks(button: ButtonComponent): void {
  for (const list of Object.values(button)) if (Array.isArray(list)) list.length = 0;
}

function silence(component: Component): void {
  component.enabled = false;
  Object.assign(component, Object.fromEntries(HOOKS.map((hook) => [hook, () => {}])));
  component.destroy();
}
