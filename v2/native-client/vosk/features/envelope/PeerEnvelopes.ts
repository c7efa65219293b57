/*
 * Keeps at most one envelope for each seat. `follow` creates it hidden with a time to start, and
 * `tick` shows and draws it from then on. It is destroyed when its game ends, when another game
 * takes the seat, or when the sessions no longer hold it.
 */
import type { SceneNode } from '../../../../../engine/index';
import type { VoskSceneSession } from '../../../../src/vosk/records';
import { createVoskWendEnvelopePeer } from '../../art/effects/envelope/flight';
import type { VoskRoomEffect } from '../../art/effects/room-effect';
import type { VoskPond } from '../../room/VoskPond';
import type { BonusNews } from '../bonus/bonus-kind';

interface PeerEnvelope {
  readonly eventId: number;
  readonly effect: VoskRoomEffect;
  readonly startsAt: number;
}

/** An envelope beside the cannons of other players who are choosing. */
export class PeerEnvelopes {
  private readonly shown = new Map<number, PeerEnvelope>();

  constructor(
    private readonly room: VoskPond,
    private readonly layer: SceneNode,
  ) {}

  /** `arrivesIn`: so many ms until it has flown to the cannon. */
  follow({ event }: BonusNews, arrivesIn: number): void {
    const { seat, state } = event;
    const { eventId, phase } = state;
    // Further news of the same game must not start the envelope over.
    if (this.shown.get(seat)?.eventId === eventId && phase !== 'ended') return;
    this.end(seat);
    const { art, view, time } = this.room;
    const cannon = view.cannonAt(seat);
    if (phase === 'ended' || !cannon) return;
    const effect = createVoskWendEnvelopePeer(this.layer, art.wendEnvelope!, cannon);
    // Stays hidden while the flying envelope is on its way, or two would be seen at once.
    effect.node.visible = false;
    this.shown.set(seat, { eventId, effect, startsAt: time.now() + arrivesIn });
  }

  /** Players who leave take theirs along. */
  sessions(rows: readonly VoskSceneSession[]): void {
    // Entries may be deleted from a Map while it is being walked through. A seat without a row
    // yields no states, so its envelope goes as well.
    for (const [seat, { eventId }] of this.shown) {
      const states = rows.filter((row) => row.seat === seat).flatMap(({ featureStates }) => featureStates);
      if (!states.some((state) => state.eventId === eventId && state.phase !== 'ended')) this.end(seat);
    }
  }

  tick(now: number): void {
    for (const { effect, startsAt } of this.shown.values()) {
      if (now < startsAt) continue;
      effect.node.visible = true;
      effect.draw(now - startsAt);
    }
  }

  private end(seat: number): void {
    this.shown.get(seat)?.effect.node.destroy();
    this.shown.delete(seat);
  }
}
