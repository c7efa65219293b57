/*
 * Shows other players' wheel games as a small clip before their cannons. News of a game starts or
 * ends the wheel of its seat, while the session rows remove those whose players have gone. The map
 * remembers which game a seat's wheel belongs to.
 */
import type { SceneNode } from '../../../../../engine/index';
import { clipMs } from '../../art';
import { effectNode } from '../../art/effects/room-effect';
import { drawClip } from '../../../kit/picture/draw-clip';
import type { VoskSceneSession } from '../../../../src/vosk/records';
import type { VoskPond } from '../../room/VoskPond';
import { beforeCannon } from '../before-cannon';
import type { BonusNews } from '../bonus/bonus-kind';
import { flewIn, MARK_DISTANCE, MARK_STANDS_MS } from '../bonus/peer-mark';

interface PeerWheel {
  readonly sessionId: string;
  readonly eventId: number;
  readonly node: SceneNode;
}

/** A small wheel at the cannons of other players who play one. */
export class PeerWheels {
  private readonly wheels = new Map<number, PeerWheel>();

  constructor(private readonly room: VoskPond) {}

  follow({ event: { seat, sessionId, state }, resume, origin }: BonusNews): void {
    const { art, effects, view } = this.room;
    const { eventId, phase } = state;
    const known = this.wheels.get(seat);
    // Later steps of the same game leave its wheel alone, or the clip would start over with every
    // one.
    if (known?.eventId === eventId && phase !== 'ended') return;
    // Another game at this seat, or the end of this one, first clears what was there, even if
    // nothing new can be drawn.
    this.end(seat);
    const clip = art.roulette?.peer;
    const cannon = view.cannonAt(seat);
    if (!clip || !cannon || phase === 'ended') return;
    const to = beforeCannon(cannon, MARK_DISTANCE);
    // When resuming, or without an origin, start and goal are the same and the wheel doesn't fly
    // in.
    const from = (!resume && origin) || to;
    const node = effectNode(effects.layer, 'wheel');
    this.wheels.set(seat, { sessionId, eventId, node });
    const draw = (age: number) => {
      view.placeFx(node, flewIn(from, to, age));
      drawClip(node, clip, age);
    };
    effects.animateRoomEffect({ node, duration: clipMs(clip), draw }, resume ? MARK_STANDS_MS : 0);
  }

  /** Players who leave take theirs along. */
  sessions(rows: readonly VoskSceneSession[]): void {
    for (const [seat, wheel] of this.wheels) {
      // Compared by session and not by seat, since somebody else may have taken the seat.
      if (!rows.some(({ sessionId }) => sessionId === wheel.sessionId)) this.end(seat);
    }
  }

  /**
   * Harmless for a seat that has no wheel.
   */
  private end(seat: number): void {
    this.wheels.get(seat)?.node.destroy();
    this.wheels.delete(seat);
  }
}
