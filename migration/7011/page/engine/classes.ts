import { cc } from './cc';
import type { Component } from './members';

/** Parts of the engine with classes of their own. */
const PARTS: readonly string[] = ['sp', 'dragonBones'];

let names: ReadonlyMap<unknown, string> | undefined;

function readNames(): ReadonlyMap<unknown, string> {
  const entries = Object.entries(cc).flatMap(([name, value]) =>
    PARTS.includes(name) && value ? Object.entries(value as object) : [[name, value] as const],
  );
  return new Map(entries.map(([name, value]) => [value, name]));
}

/** What the engine's module calls the class of a component; nothing for scripts of the game. */
export const engineClassOf = (component: Component): string | undefined =>
  (names ??= readNames()).get(component.constructor);

/** Takes a component off its node for good. It does nothing until then. */
export function remove(component: Component): void {
  component.enabled = false;
  component.node.removeComponent(component);
  component.destroy();
}
