import type { LobbyEngine } from './engine';

/** The class that the game's package knows by that name, where the engine tells. */
export const classNamed = (engine: LobbyEngine, name: string): unknown =>
  engine.js?.getClassByName(name) ?? engine.classNamed?.(name);

/**
 * The name that the package knows an object's class by. Where the engine doesn't tell, the class is known by its place in it,
 * or is one of these scripts: the package's build may have shortened what their functions are called.
 */
export function classNameOf(engine: LobbyEngine, value: object, scripts: readonly string[]): string {
  const known = engine.classNameOf?.(value);
  if (known) return known;
  const { constructor } = value;
  const nameIn = (space: object) => Object.entries(space).find(([, each]) => each === constructor)?.[0];
  const [own, skeleton] = [nameIn(engine), nameIn(engine.sp ?? {})];
  if (own || skeleton) return own ? `cc.${own}` : `sp.${skeleton}`;
  return scripts.find((name) => classNamed(engine, name) === constructor) ?? constructor.name;
}
