import type { LobbyEngine } from './engine';

/** The class that the game's package knows by that name, where the engine tells. */
export const classNamed = (engine: LobbyEngine, name: string): unknown =>
  engine.js?.getClassByName(name) ?? engine.classNamed?.(name);

/** The name that the package knows an object's class by. What an engine tells nothing of is known by its place in it. */
export function classNameOf(engine: LobbyEngine, value: object): string {
  const known = engine.classNameOf?.(value);
  if (known) return known;
  const { constructor } = value;
  const nameIn = (space: object) => Object.entries(space).find(([, each]) => each === constructor)?.[0];
  const [own, skeleton] = [nameIn(engine), nameIn(engine.sp ?? {})];
  return own ? `cc.${own}` : skeleton ? `sp.${skeleton}` : constructor.name;
}
