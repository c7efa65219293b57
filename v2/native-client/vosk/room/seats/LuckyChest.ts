/*
 * Fills a chest beside the player's own plate and opens it when told to. Session rows bring the
 * meter; the first sound one places the chest, and until then open and tick do nothing. The share
 * is only stored on arrival, and tick draws it together with the lid, which idles or opens by the
 * time since `openedAt`.
 */
import type { Point, SceneNode } from '../../../../../engine/index';
import { isInteger, isRecord } from '../../../../src/primitives';
import type { VoskSceneSession } from '../../../../src/vosk/records';
import { clipMs } from '../../art';
import { effectNode } from '../../art/effects/room-effect';
import { drawVoskLuckyProgress, type VoskLuckyTreasureArt } from '../../hud/treasure/lucky-treasure';
import { drawClip } from '../../../kit/picture/draw-clip';
import { isRight, isTop } from '../../art/stage';
import type { VoskPart } from '../joins';
import type { VoskPond } from '../VoskPond';

interface Chest {
  readonly lid: SceneNode;
  readonly fill: SceneNode;
  readonly light: SceneNode;
  readonly startedAt: number;
}

/** Where something stands that belongs to the player's own plate, wherever he sits. */
export interface Corners {
  readonly left: number;
  readonly right: number;
  readonly bottom: number;
  readonly top: number;
}

export const cornerOf = ({ left, right, bottom, top }: Corners, cannon: Point): Point => ({
  x: isRight(cannon) ? right : left,
  y: isTop(cannon) ? top : bottom,
});

export interface ChestPlace extends Corners {
  readonly art: 'quill' | 'brann';
}

/** How full the player's chest is, from 0 to 1; nothing where the meter says nothing sound. */
export function luckyShare(meter: unknown): number | undefined {
  if (!isRecord(meter) || meter.schema !== 1) return undefined;
  const { progress, threshold } = meter;
  // A threshold of at least 1 rules out division by zero. 30 of 120 gives 0.25; 130 of 120 is out
  // of range and gives nothing.
  return isInteger(threshold, 1) && isInteger(progress, 0, threshold) ? progress / threshold : undefined;
}

/** The chest that fills up as the player fires. It is only seen in rooms that have one. */
export class LuckyChest implements VoskPart {
  private chest: Chest | undefined;
  private share = 0;
  /**
   * No share is negative, so the first tick draws the filling even when it is 0.
   */
  private drawn = -1;
  /**
   * Makes the age endless before the first opening, so that the lid starts out idle.
   */
  private openedAt = -Infinity;

  constructor(
    private readonly room: VoskPond,
    private readonly art: VoskLuckyTreasureArt,
    private readonly at: ChestPlace,
  ) {}

  sessions(rows: readonly VoskSceneSession[]): void {
    this.update(rows.find(({ seat }) => this.room.seats.isOwn(seat))?.lucky);
  }

  update(meter: unknown): void {
    const share = luckyShare(meter);
    // A missing or broken meter leaves the chest and its last share as they were.
    if (share === undefined) return;
    this.chest ??= this.place();
    this.share = share;
  }

  open(): void {
    if (!this.chest) return;
    this.openedAt = this.room.time.now();
    this.room.play(this.art.sound);
  }

  tick(now: number): void {
    if (!this.chest) return;
    const { lid, fill, light, startedAt } = this.chest;
    const age = now - this.openedAt;
    const isOpening = age < clipMs(this.art.open);
    if (isOpening) drawClip(lid, this.art.open, age);
    else drawClip(lid, this.art.idle, now - startedAt, true);
    // While the lid opens the chest looks empty, whatever the meter says. News that come meanwhile
    // are kept in `share` and show as soon as the clip is over.
    const share = isOpening ? 0 : this.share;
    if (share === this.drawn) return;
    this.drawn = share;
    drawVoskLuckyProgress(fill, light, this.art, this.at.art === 'quill', share);
  }

  private place(): Chest {
    // Read once, when the chest is made: it doesn't move if the player's cannon is elsewhere
    // later.
    const { ownCannon, layers, time } = this.room;
    const { x, y } = cornerOf(this.at, ownCannon);
    const node = effectNode(layers.seats, 'treasure').at(x, y);
    const [lid, fill, light] = [effectNode(node), effectNode(node), effectNode(node)];
    return { lid, fill, light, startedAt: time.now() };
  }
}
