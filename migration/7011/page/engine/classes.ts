import { cc } from './cc';
import type { Component } from './members';

/** Parts of the engine with classes of their own. */
const PARTS: readonly string[] = ['sp', 'dragonBones'];

let names: ReadonlyMap<unknown, readonly string[]> | undefined;

function readNames(): ReadonlyMap<unknown, readonly string[]> {
  const entries = Object.entries(cc).flatMap(([name, value]) =>
    PARTS.includes(name) && value ? Object.entries(value as object) : [[name, value] as const],
  );
  const found = new Map<unknown, string[]>();
  for (const [name, value] of entries) found.set(value, [...(found.get(value) ?? []), name]);
  return found;
}

/** What the engine's module calls the class of a component, older names too. None for scripts of the game. */
export const engineNamesOf = (component: Component): readonly string[] =>
  (names ??= readNames()).get(component.constructor) ?? [];

/** Takes a component off its node for good. It does nothing until then. */
export function remove(component: Component): void {
  component.enabled = false;
  component.node.removeComponent(component);
  component.destroy();
}
