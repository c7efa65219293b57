/*
 * Shows a cannon with its glow, turns it, and plays its shots. Its type picks the names of the
 * gun's animations, and its location decides which way up it stands. `location` must be set before
 * `onLoad`, which reads it for the scale. The bullets in flight are kept here by node name, and
 * PlayerComponent waits for that map to be empty before a gauss cannon goes.
 */
import { Component, type Node, type sp } from '../../../../../hosted/engine';
import type { ExtraBetMode } from '../../../../../v2/src/mirror-corvo/extra-bets';
import { corvoDirection } from '../../../../../v2/src/mirror-corvo/geometry';
import { corvoCannonGlow } from '../../../../../v2/src/mirror-corvo/shot-look';
import type { Point } from '../../../../../v2/src/records/geometry';
import { addSpine, playSpine, queueSpine } from '../art/spine';
import { FortType, type FortTypeValue } from '../data/types';

/** A shot in flight. */
export interface FlyingBullet {
  readonly id: string;
  readonly node: Node;
}

/** A player's cannon. */
export class FortComponent extends Component {
  location = 0;
  type: FortTypeValue = FortType.LEVEL_1;
  /** Degrees, as the server has them. */
  angle = 0;
  /** By the name of the bullet's node. */
  readonly bulletMap = new Map<string, FlyingBullet>();
  private gun!: sp.Skeleton;
  private pressure!: sp.Skeleton;

  override onLoad(): void {
    this.pressure = addSpine(this.node, 'pressure');
    this.pressure.node.active = false;
    this.gun = addSpine(this.node, 'fort');
    // Locations 0 and 1 stand upright, the others are flipped top to bottom.
    this.node.setScale(1, this.location < 2 ? 1 : -1);
    this.rest();
  }

  private rest(): void {
    playSpine(this.gun, [`Type0${this.type}_idle`, `Type0${this.type}_wait`], true);
  }

  /**
   * True for the cannons that follow the bet; a won weapon has a higher type and keeps its place
   * when the bet changes.
   */
  get isLevel(): boolean {
    return this.type <= FortType.LEVEL_3;
  }

  get direction(): Point {
    return corvoDirection(this.location, this.angle);
  }

  setType(type: FortTypeValue): void {
    // Without this, setting the same type again would restart the idle animation and cut off a
    // shot being played.
    if (type === this.type) return;
    this.type = type;
    this.rest();
  }

  /** The glow of an extra bet. */
  setMode(mode: ExtraBetMode): void {
    // A mode without a clip hides the glow.
    const clip = corvoCannonGlow(mode);
    this.pressure.node.active = clip !== undefined;
    if (clip) playSpine(this.pressure, clip, true);
  }

  turn(angle: number): void {
    // The unchanged angle is kept for `direction`, which gets the location too. The node of a
    // flipped cannon needs the opposite sign: 30 at location 3 becomes -30.
    this.angle = angle;
    this.node.angle = this.location < 2 ? angle : -angle;
  }

  recoil(): void {
    playSpine(this.gun, `Type0${this.type}_fire`);
    // The shot plays once and the idle loop waits behind it, so the gun doesn't freeze on the last
    // frame.
    queueSpine(this.gun, `Type0${this.type}_idle`, true);
  }

  /** The lightning cannon opens with its beam, and closes after it. */
  playStage(stage: 'open' | 'wait' | 'close'): void {
    // The waiting stage loops until another stage replaces it; opening leads into it by itself.
    playSpine(this.gun, `Type05_${stage}`, stage === 'wait');
    if (stage === 'open') queueSpine(this.gun, 'Type05_wait', true);
  }
}
