import { vi } from 'vitest';
import { SceneNode } from '../../../../engine/index';
import type { PymCannonState } from '../../pym/cannons/PymNativeCannonRules';

/** Those that nobody has disposed of. */
export const alive = new Set<object>();

/** What the packs draw in the battle view, without their art: it stands in the tree and takes what it is told. */
class Piece {
  readonly root = new SceneNode();
  constructor(parent: SceneNode) {
    parent.add(this.root);
    alive.add(this);
  }
  update() {}
  tick() {}
  evidence() {}
  dispose() {
    alive.delete(this);
    this.root.destroy();
  }
}

export class PymNativeCannon extends Piece {
  static changing = false;
  readonly muzzleLocal = { x: 0, y: -66 };
  readonly attack = vi.fn();
  constructor(
    _pack: number,
    parent: SceneNode,
    public state: PymCannonState,
  ) {
    super(parent);
  }
  get changing() {
    return PymNativeCannon.changing;
  }
  configure(state: PymCannonState) {
    this.state = state;
  }
  setHeat() {}
}

export class PymNativeBetDisplay extends Piece {
  text = '';
  setPower(value: number) {
    if (value === 13) throw new Error('PYM_BET_GLYPH_MISSING');
    this.text = String(value);
  }
}

export class Dragon7001Magazine extends Piece {}

export const dragonSound = vi.fn();
export const drawPymNativeSeat = () => {};
export const skinPymNativeBetButton = () => () => {};
export const skinPymNativeModeButton = () => ({ setSelected() {}, setLocked() {}, dispose() {} });

/** One for the whole life of the view. */
class Fixture {
  readonly visible = false;
  setPack() {}
  setViewport() {}
  setTexture() {}
  setPose() {}
  update() {}
  show() {}
  showSignal() {}
  tick() {}
  clear() {}
  evidence() {}
}
export { Fixture as OmbrelRoomHud, Fixture as PymBackgroundLayer, Fixture as PymMoneyHud };
