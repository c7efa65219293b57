import { Component } from '../../../hosted/engine';

const running = new Map<unknown, Manager>();

/** A component that the game has once. Nodes may be copied with theirs: the first one stays the game's own. */
export abstract class Manager extends Component {
  static getInstance<Type extends Manager>(this: abstract new () => Type): Type {
    const instance = running.get(this);
    if (!instance) throw new Error(`GAME_NOT_STARTED: ${this.name}`);
    return instance as Type;
  }

  override onLoad(): void {
    for (const type of typesOf(this)) if (!running.has(type)) running.set(type, this);
  }

  override onDestroy(): void {
    for (const type of typesOf(this)) if (running.get(type) === this) running.delete(type);
  }
}

/** A game may have one of a more special class in the place of another. */
function typesOf(manager: Manager): unknown[] {
  const types: unknown[] = [];
  for (let type: unknown = manager.constructor; type !== Manager; type = Object.getPrototypeOf(type)) types.push(type);
  return types;
}
