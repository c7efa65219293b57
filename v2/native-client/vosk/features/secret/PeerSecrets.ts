/*
 * Marks the cannons of other players who have a pack open with a small clip that flies in, stands
 * and fades. News adds a marker or starts its fading, and the session list starts the fading for
 * players who left. Each tick draws the markers and removes those whose end clip has run out.
 * Every way of ending goes through fadesAt, where the first time set stays.
 */
import type { Point, SceneNode } from '../../../../../engine/index';
import { clipMs } from '../../art';
import { effectNode } from '../../art/effects/room-effect';
import { drawClip, type ClipLook } from '../../../kit/picture/draw-clip';
import type { VoskSceneSession } from '../../../../src/vosk/records';
import type { VoskPond } from '../../room/VoskPond';
import { beforeCannon } from '../before-cannon';
import type { BonusNews } from '../bonus/bonus-kind';
import { flewIn, MARK_DISTANCE, MARK_STANDS_MS } from '../bonus/peer-mark';

interface Marker {
  readonly sessionId: string;
  readonly node: SceneNode;
  readonly from: Point;
  readonly to: Point;
  readonly born: number;
  readonly expires: number;
  fadesAt?: number;
  hasLanded: boolean;
}

/** A small pack at the cannons of other players who are choosing. */
export class PeerSecrets {
  private readonly markers = new Map<string, Marker>();
  private readonly look: ClipLook = {};

  constructor(private readonly room: VoskPond) {}

  follow({ event, resume, origin }: BonusNews): void {
    const { state, sessionId, seat, at } = event;
    const { effects, view, time, art } = this.room;
    const key = `${sessionId}:${state.eventId}`;
    const known = this.markers.get(key);
    if (state.phase === 'ended') {
      if (known) known.fadesAt ??= time.now();
      return;
    }
    const cannon = view.cannonAt(seat);
    // New markers come at stage 1, or at any stage for a resumed game; a known key is not started
    // over.
    if (!art.secretPack?.peer || known || !cannon || (state.stage !== 1 && !resume)) return;
    const to = beforeCannon(cannon, MARK_DISTANCE);
    const now = time.now();
    // The time left is taken as a span and put on the local clock: expiresAt 12000 with at 5000
    // gives 7000 ms from now. A span that is past or not a number counts as 0.
    this.markers.set(key, {
      sessionId,
      node: effectNode(effects.layer, 'secret'),
      from: (!resume && origin) || to,
      to,
      born: now - (resume ? MARK_STANDS_MS : 0),
      expires: now + Math.max(0, state.expiresAt - at || 0),
      hasLanded: resume,
    });
  }

  /** Players who leave take theirs along. */
  sessions(rows: readonly VoskSceneSession[]): void {
    for (const marker of this.markers.values()) {
      if (!rows.some(({ sessionId }) => sessionId === marker.sessionId)) marker.fadesAt ??= this.room.time.now();
    }
  }

  tick(now: number): void {
    for (const [key, marker] of this.markers) {
      // The fading counts from the expiry, not from this tick: a tick 100 ms late begins 100 ms
      // into the end clip.
      if (now >= marker.expires) marker.fadesAt ??= marker.expires;
      if (this.draw(marker, now)) continue;
      marker.node.destroy();
      this.markers.delete(key);
    }
  }

  /** False when it has gone. */
  private draw(marker: Marker, now: number): boolean {
    // Both are there, because follow adds no marker without this art.
    const { start, keep, end } = this.room.art.secretPack!.peer!;
    const { node, from, to, born, fadesAt } = marker;
    if (fadesAt !== undefined) {
      drawClip(node, end, now - fadesAt);
      return now - fadesAt < clipMs(end);
    }
    const age = now - born;
    this.room.view.placeFx(node, flewIn(from, to, age));
    if (age < clipMs(start)) {
      drawClip(node, start, age);
      return true;
    }
    // A resumed marker starts as landed and so makes no sound.
    if (!marker.hasLanded) this.room.play(this.room.art.featureAudio?.get('EffectFly'));
    marker.hasLanded = true;
    this.look.continuous = age;
    drawClip(node, keep, 0, false, this.look);
    return true;
  }
}
