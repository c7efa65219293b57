/*
 * Shows at each cannon with free shots a bar that shrinks until they end. Every report of sessions
 * decides which seats have a bar, and builds, prolongs or removes it; between reports each tick
 * only works out from `endsAt` how much is left. Both go through one map by seat, so a seat has at
 * most one bar.
 */
import type { SceneNode } from '../../../../../engine/index';
import { drawTrack, type VoskClip, type VoskTrack } from '../../art';
import { effectNode } from '../../art/effects/room-effect';
import { clamp } from '../../art/stage';
import type { ServerMs } from '../../../../src/records/authority';
import { LONGEST_FREE_MS } from '../../../../src/vosk/page/free-time';
import type { VoskSceneFeature, VoskSceneSession } from '../../../../src/vosk/records';
import { drawClip } from '../../../kit/picture/draw-clip';
import type { VoskPart } from '../joins';
import type { VoskPond } from '../VoskPond';
import { openFeature } from './open-feature';

interface Bar {
  readonly grade: number;
  readonly node: SceneNode;
  readonly fill: SceneNode;
  /** The end that stays in place while the bar shrinks. */
  readonly left: number;
  readonly glow: SceneNode;
  readonly glowClip: VoskClip;
  endsAt: ServerMs;
}

const BAR = 'loadingBar';
const GROUND = 'timelinebg';

/** How long a player's free shots last, at his cannon. In games 38001 and 38002. */
export class FreeShotBars implements VoskPart {
  private readonly bars = new Map<number, Bar>();

  constructor(
    private readonly room: VoskPond,
    /** By grade. */
    private readonly clips: ReadonlyMap<number, VoskClip>,
    /** From a weapon's level to the grade of its bar. */
    private readonly firstGrade: number,
  ) {}

  sessions(rows: readonly VoskSceneSession[]): void {
    const active = new Set<number>();
    for (const row of rows) {
      const state = openFeature(row, 'FreeBullets');
      if (!state || state.expiresAt <= this.room.time.serverAt) continue;
      active.add(row.seat);
      this.show(row.seat, state);
    }
    // Seats without running free shots in this report lose their bar, also those whose player has
    // gone. Deleting from a Map while walking its keys is allowed.
    for (const seat of this.bars.keys()) if (!active.has(seat)) this.end(seat);
  }

  tick(): void {
    const { at } = this.room.time.animation;
    for (const { node, fill, left, glow, glowClip, endsAt } of this.bars.values()) {
      // More time than LONGEST_FREE_MS leaves the bar full, and time that is over gives 0, which
      // hides it until the next report removes it.
      const remaining = clamp(endsAt - at, 0, LONGEST_FREE_MS);
      const share = remaining / LONGEST_FREE_MS;
      node.visible = remaining > 0;
      fill.scaleX = share;
      // Scaling pulls the fill towards its origin, and this shift holds its left end. With left =
      // -60 and a share of 0.25 the end shrinks to -15, and x = -45 brings it back to -60.
      fill.x = left * (1 - share);
      drawClip(glow, glowClip, LONGEST_FREE_MS - remaining, true);
    }
  }

  private show(seat: number, { weaponId, expiresAt }: VoskSceneFeature): void {
    const { layers, view } = this.room;
    const cannon = view.cannonAt(seat);
    if (!cannon || weaponId === undefined) return;
    const grade = weaponId + this.firstGrade;
    const shown = this.bars.get(seat);
    // The same grade only gets its new end, without drawing again. Another grade needs other art
    // and so a new bar.
    if (shown?.grade === grade) {
      shown.endsAt = expiresAt;
      return;
    }
    const clip = this.clips.get(grade);
    const track = (name: string) => clip?.tracks.find(({ layer }) => layer === name);
    const [bar, ground] = [track(BAR), track(GROUND)];
    if (!clip || !bar || !ground) return;
    // Comes after the checks: where art is missing for the new grade, the bar already shown stays.
    this.end(seat);
    const node = view.placeFx(effectNode(layers.fx, 'free-shots'), cannon);
    node.rotation = seat < 2 ? 0 : 180;
    drawTrack(effectNode(node), clip, ground, 0);
    const glow = effectNode(node);
    const fill = effectNode(node);
    drawTrack(fill, clip, bar, 0);
    const isGlow = (each: VoskTrack) => each !== bar && each !== ground;
    const glowClip = { ...clip, tracks: clip.tracks.filter(isGlow) };
    // Can only be measured once the fill has been drawn.
    const left = fill.drawingBounds().x;
    this.bars.set(seat, { grade, node, fill, left, glow, glowClip, endsAt: expiresAt });
  }

  private end(seat: number): void {
    this.bars.get(seat)?.node.destroy();
    this.bars.delete(seat);
  }
}
