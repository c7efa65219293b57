/*
 * Gives FakeNode what the renderer needs of a solid node: a place on the stage, an order among
 * siblings, turns and touches. Its space differs from the stage only by the origin given on
 * construction, so toWorld and fromWorld add and subtract that and undo each other. The setters
 * just store what they are given, without working out a parent's share.
 */
import type { Point } from '../../../../src/records/geometry';
import { FakeNode } from '../../../vosk-page/testing/FakeNode';
import type { Point3, SolidNode, TouchEvent, Turn } from '../../hosted/engine';

type Callback = (event: TouchEvent) => void;

/** A node of the hosted engine that has a place on the stage and listens to touches. */
export class SpaceNode extends FakeNode implements SolidNode {
  /**
   * Only narrows the type. A declared field produces no code, so what FakeNode keeps there isn't
   * overwritten.
   */
  declare parent: SpaceNode | null;
  declare readonly children: SpaceNode[];
  readonly scale = { x: 1, y: 1 };
  worldPosition: Point3 = { x: 0, y: 0, z: 0 };
  /** As it was last turned, on the stage or within its parent. */
  turn: Turn | undefined;
  private listeners: { readonly type: string; readonly callback: Callback; readonly target: unknown }[] = [];

  constructor(
    name = '',
    private readonly origin: Point = { x: 0, y: 0 },
    scripts: readonly object[] = [],
  ) {
    super(name, () => scripts);
  }

  get siblingIndex(): number {
    // A node without a parent counts as the first.
    return this.parent?.children.indexOf(this) ?? 0;
  }
  set siblingIndex(index: number) {
    const siblings = this.parent?.children;
    // The inner splice runs first and takes the node out, then the outer one puts it back at the
    // index. Moving a to 2 in [a, b, c] gives [b, c] and then [b, c, a].
    siblings?.splice(index, 0, ...siblings.splice(siblings.indexOf(this), 1));
  }

  setScale(x: number, y: number): void {
    Object.assign(this.scale, { x, y });
  }

  removeFromParent(): void {
    // The index is found through the parent, so the parent may be cleared only afterwards.
    this.parent?.children.splice(this.siblingIndex, 1);
    this.parent = null;
  }

  toWorld<Place extends Point>(point: Place): Place {
    // Changes the point it was given and returns that same object, so a caller who still needs the
    // old values must pass a copy.
    return Object.assign(point, { x: point.x + this.origin.x, y: point.y + this.origin.y });
  }

  fromWorld<Place extends Point>(point: Place): Place {
    return Object.assign(point, { x: point.x - this.origin.x, y: point.y - this.origin.y });
  }

  setWorldPosition(point: Point3): void {
    this.worldPosition = point;
  }

  setWorldRotation(turn: Turn): void {
    // Shares its field with setRotation, so the last call of either is what a test sees.
    this.turn = turn;
  }

  setRotation(turn: Turn): void {
    this.turn = turn;
  }

  setWorldScale({ x, y }: Point3): void {
    this.setScale(x, y);
  }

  on(type: string, callback: Callback, target?: unknown): void {
    this.listeners.push({ type, callback, target });
  }

  off(type: string, callback?: Callback, target?: unknown): void {
    // Callback and target must both be the ones given to on. Left out, they match only a listener
    // that was added without them.
    this.listeners = this.listeners.filter(
      (each) => each.type !== type || each.callback !== callback || each.target !== target,
    );
  }

  touch(): void {
    // Calls the listeners of whatever type. As off puts a new list in place, a listener that
    // removes itself here doesn't make the loop skip the next one.
    for (const { callback, target } of this.listeners) callback.call(target, { currentTarget: this });
  }
}
