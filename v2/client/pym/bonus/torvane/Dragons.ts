/*
 * Draws the dragons at their seats and keeps each one's ball count, from which its idle animation,
 * its catching hand and the showing of its prize follow. A catch raises the count and plays once;
 * `tick` then brings the dragon back to the idle animation that fits the new count.
 */
import type { SceneNode } from '../../../../../engine/index';
import type { ServerMs } from '../../../../src/records/authority';
import type { Point } from '../../../../src/records/geometry';
import { dragonMoney, dragonSlotDisplay } from '../../art';
import { labelLength } from '../../staging/label-length';
import type { Cast } from '../stage/Cast';
import type { Figure } from '../stage/Figure';
import { centred } from '../stage/pictures';
import { SKELETON } from './credit-board';
import { TORVANE_SEATS, type DragonSeat } from './table';
import { wear } from './variants';

const DRAGON_FONT = 'Bonus_Symbol_103_DragonSet_FNT';
const COLOURED = ['BlackDragon', 'Dragon_Shine', 'BlackDragon_Left', 'BlackDragon_Right'] as const;
/** Without a hand to catch it, a ball flies to the dragon's head. */
const HEAD = 60;

/** One of the five dragons that collect balls. */
export class Dragon {
  readonly figure: Figure;
  /**
   * Set while a catch plays: when it ends, and the idle animation that follows.
   */
  private rests: { readonly at: ServerMs; readonly clip: string } | undefined;

  constructor(
    art: SceneNode,
    cast: Cast,
    readonly seat: DragonSeat,
    public balls: number,
    private readonly prize: number,
    since: ServerMs,
  ) {
    this.figure = cast.figure(art, SKELETON, 'Dragons');
    this.node.at(seat.x, seat.y);
    const { armature } = this.figure;
    for (const part of COLOURED) {
      // The art's parts are named after the black dragon; a side in the name is kept without its
      // underscore. For a seat of colour Black, `BlackDragon_Left` wears
      // `TorvaneTreasure_BlackDragonLeft`, while `Dragon_Shine` has no side and wears
      // `TorvaneTreasure_BlackDragon`.
      const side = /_(Left|Right)$/.exec(part)?.[0] ?? '';
      wear(armature, `TorvaneTreasure_${part}`, `TorvaneTreasure_${seat.colour}Dragon${side}`);
    }
    this.showPrize();
    this.figure.play(this.idle, 0, since);
  }

  get node(): SceneNode {
    return this.figure.node;
  }

  /** Only dragons that win have a prize in the plan, so it stays a secret until this one has won. */
  private showPrize(): void {
    // Needs the second ball as well as a prize, so the constructor's call shows it at once for a
    // dragon that had won before.
    if (this.balls < 2 || this.prize === 0) return;
    const amount = centred(dragonMoney(this.prize, DRAGON_FONT), { widest: 150 });
    dragonSlotDisplay(this.figure.armature.getSlot('TorvaneTreasure_Credit'), amount);
  }

  private get idle(): string {
    // Two balls or more share one animation.
    if (this.balls === 0) return 'Idle';
    return `Idle_${this.balls === 1 ? 'One' : 'Two'}Ball_${this.seat.form}`;
  }

  /** Where a bone of it lies on the stage. */
  bone(name: string): Point | undefined {
    const bone = this.figure.armature.getBone(name);
    if (!bone) return undefined;
    // The bone's matrix is relative to the figure, which stands at the seat, so the seat's place
    // is added.
    const { tx, ty } = bone.globalTransformMatrix;
    return { x: this.seat.x + tx, y: this.seat.y + ty };
  }

  /** The hand that catches the next ball: the left one first. */
  get hand(): Point {
    // Depends on the count before the catch: ask for it before `catchBall`, or a first ball would
    // be sent to the right hand.
    const { left, right, x, y } = this.seat;
    const [side, [dx, dy]] = this.balls === 0 ? ['Fire_Left', left] : ['Fire_Right', right];
    const bone = this.bone(side);
    return bone ? { x: bone.x + dx, y: bone.y + dy } : { x, y: y - HEAD };
  }

  catchBall(at: ServerMs): void {
    // The count goes up first, because the prize, the clip's side and the idle animation below all
    // read it.
    this.balls += 1;
    this.showPrize();
    const clip = `Tack_${this.balls === 1 ? 'Left' : 'Right'}_${this.seat.form}`;
    this.figure.play(clip, 1, at);
    this.rests = { at: at + labelLength(this.figure.armature, clip), clip: this.idle };
  }

  leave(at: ServerMs): void {
    this.figure.play(`Dragon_Leave_${this.seat.form}`, 1, at);
  }

  tick(now: ServerMs): void {
    const { rests } = this;
    if (!rests || now < rests.at) return;
    this.rests = undefined;
    // Starts from the planned end of the catch, not from `now`, so a late frame doesn't shift the
    // idle animation.
    this.figure.play(rests.clip, 0, rests.at);
  }
}

/**
 * `balls` and `prizes` go by seat, in the order of TORVANE_SEATS, and need an entry for each of
 * them.
 */
export const makeDragons = (
  art: SceneNode,
  cast: Cast,
  balls: readonly number[],
  prizes: readonly number[],
  since: ServerMs,
): Dragon[] => TORVANE_SEATS.map((seat, i) => new Dragon(art, cast, seat, balls[i]!, prizes[i]!, since));
