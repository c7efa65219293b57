/*
 * Keeps the player's props, asks for their use, and shows what any seat has used. A use goes out
 * as a numbered request; its effects come back separately, as an event for follow and as session
 * rows for sessions. Both can start a raging cannon's ring, which tick draws until its time is up.
 * The rings are kept by seat, and all of them are removed through calm, so that no node is left
 * behind.
 */
import type { SceneNode } from '../../../../../engine/index';
import type { ServerMs } from '../../../../src/records/authority';
import { isRefusedForGood } from '../../../../src/records/operation';
import { isFiniteNumber } from '../../../../src/vosk/numbers';
import { isPropType, type VoskProp, type VoskPropType } from '../../../../src/vosk/props';
import type { VoskRoomEvent, VoskSceneSession } from '../../../../src/vosk/records';
import { effectNode } from '../../art/effects/room-effect';
import { drawClip } from '../../../kit/picture/draw-clip';
import type { VoskPart } from '../../room/joins';
import type { VoskPond } from '../../room/VoskPond';

const SUMMON = 1;
const FREEZE = 2;
const RAGE = 3;

/**
 * Both times are the server's, so that a ring can be started from an event or from a session row.
 */
interface Ring {
  readonly node: SceneNode;
  readonly since: ServerMs;
  readonly until: ServerMs;
}

type Used = (type: VoskPropType, at: ServerMs, cooldownMs: number) => void;

/** What players use in game 38003 besides their cannons: they summon a fish, freeze the pond, or let the cannon rage. */
export class Props implements VoskPart {
  /** The player's own. */
  rows: readonly VoskProp[] = [];
  /** The player has used one. */
  onUse: Used = () => {};
  /**
   * By seat, at most one for each.
   */
  private readonly rings = new Map<number, Ring>();
  /**
   * The last number given out. It goes on from where the server says this player stopped, so a new
   * visit doesn't repeat old numbers.
   */
  private sequence: number;
  /** A use of which nobody knows whether it was carried out. */
  private open: { readonly type: VoskPropType; readonly sequence: number } | undefined;
  /** The row of one that was used just now. The next state brings another, with what is left. */
  private used: VoskProp | undefined;

  constructor(private readonly room: VoskPond) {
    this.sequence = room.init.resumeSequences.propSequence;
  }

  /**
   * The used row is told by identity, not by its type: a prop stays blocked, even with some left,
   * until rows holds a new object for it.
   */
  canUse(type: VoskPropType): boolean {
    const { link, time } = this.room;
    const row = this.rowOf(type);
    return link.canRequest && !!row && row !== this.used && row.count > 0 && row.cooldownUntil <= time.animation.at;
  }

  private rowOf(type: VoskPropType): VoskProp | undefined {
    return this.rows.find((each) => each.type === type);
  }

  /** Each use has a number of its own. Only one whose outcome isn't known is asked for by the same number again. */
  async use(type: VoskPropType): Promise<void> {
    if (!this.canUse(type)) return;
    // Say number 3 was lost: the same type asks with 3 again, while another type takes 4 and the
    // open 3 is forgotten.
    const sequence = this.open?.type === type ? this.open.sequence : (this.sequence += 1);
    // Noted before the request, so that a failure in between leaves the number to be asked for
    // again.
    this.open = { type, sequence };
    try {
      await this.room.link.request('room.vosk.prop', { sequence, propType: type });
      this.open = undefined;
      this.used = this.rowOf(type);
    } catch (error) {
      // A final refusal has settled the number, and the next use takes a new one. After other
      // errors it stays open.
      if (isRefusedForGood(error)) this.open = undefined;
      throw error;
    }
  }

  /**
   * Brings the rings in line with the full state of the room, also for cannons whose event was
   * missed, and takes over the player's own rows.
   */
  sessions(rows: readonly VoskSceneSession[]): void {
    const { seats, time } = this.room;
    const raging = new Set<number>();
    for (const { seat, props } of rows) {
      // Without a rage row the time is 0, which has long passed, so the seat is skipped.
      const until = props.find(({ type }) => type === RAGE)?.activeUntil ?? 0;
      if (until <= time.serverAt) continue;
      raging.add(seat);
      this.rage(seat, time.serverAt, until);
    }
    // Deleting from a Map while going through its keys is allowed and skips none of the others.
    for (const seat of this.rings.keys()) if (!raging.has(seat)) this.calm(seat);
    this.rows = rows.find(({ seat }) => seats.isOwn(seat))?.props ?? [];
  }

  /**
   * Shows a use that the server reports, of any seat. Events with an error, or without a known
   * type, a time or a seat, are ignored. When resuming, the sounds are left out, but a summon is
   * still drawn.
   */
  follow({ seat, at, presentation }: VoskRoomEvent, resume: boolean): void {
    const { propType, cooldownMs, activeUntil, error } = (presentation ?? {}) as Record<string, unknown>;
    if (error || !isPropType(propType) || !isFiniteNumber(at) || typeof seat !== 'number') return;
    const { art, effects, view, seats, play } = this.room;
    if (seats.isOwn(seat) && isFiniteNumber(cooldownMs)) this.onUse(propType, at, cooldownMs);
    const cannon = view.cannonAt(seat);
    const summons = art.effects.get('pelkoSummon');
    if (propType === SUMMON && cannon && summons) effects.animate(effects.layer, summons, view.viewPoint(cannon));
    if (!resume && propType === SUMMON) play(art.pelkoAudio?.summon);
    if (!resume && propType === FREEZE) play(art.pelkoAudio?.freeze);
    if (propType === RAGE && isFiniteNumber(activeUntil)) this.rage(seat, at, activeUntil);
    this.room.paintControls();
  }

  tick(): void {
    const { art, time } = this.room;
    const clip = art.effects.get('pelkoRage');
    const { at } = time.animation;
    for (const [seat, { node, since, until }] of this.rings) {
      if (at >= until) this.calm(seat);
      else if (clip) drawClip(node, clip, at - since, true);
    }
  }

  private rage(seat: number, since: ServerMs, until: ServerMs): void {
    const { view, layers, time } = this.room;
    const cannon = view.cannonAt(seat);
    // A state that repeats the same end leaves the ring alone, so its clip doesn't start over. A
    // different end replaces it.
    if (!cannon || until <= time.serverAt || this.rings.get(seat)?.until === until) return;
    this.calm(seat);
    this.rings.set(seat, { node: view.placeFx(effectNode(layers.fx, 'rage'), cannon), since, until });
  }

  /**
   * Does nothing for a seat without a ring, so it can be called before setting one.
   */
  private calm(seat: number): void {
    this.rings.get(seat)?.node.destroy();
    this.rings.delete(seat);
  }
}
