/*
 * Flies lightning balls through the pond and draws the chain between the fish they strike. Flights
 * come from bonus news and from the room's states, and both go through `fly`, which keeps one ball
 * for each session and event. `tick` works out where each ball is from its latest flight and drops
 * it when it expires. `end` removes the ball, draws the chain if the hits fit it, and shows prizes
 * in games with bonus rules.
 */
import type { SceneNode } from '../../../../../engine/index';
import { moveVoskLightning } from '../../../../src/vosk/lightning-motion';
import { isFiniteNumber, isPoint, toDegrees } from '../../../../src/vosk/numbers';
import type { VoskFeatureEvent, VoskLightningFlight, VoskScene } from '../../../../src/vosk/records';
import { effectNode } from '../../art/effects/room-effect';
import { drawClip } from '../../../kit/picture/draw-clip';
import { place, PondView } from '../../room/stage/PondView';
import type { VoskPond } from '../../room/VoskPond';
import type { Awards } from '../awards/Awards';
import type { BonusKind, BonusNews } from '../bonus/bonus-kind';
import { chainLinks, chainPoints } from './lightning-chain';

const CHAIN_MS = 1000;
/** The column's clip is so long that this makes it as long as its link. */
const COLUMN_SCALE = 0.0005;

interface Ball {
  readonly node: SceneNode;
  readonly flight: VoskLightningFlight;
  /** When that was told, on the device's steady clock. */
  readonly seenAt: number;
}

/** A ball that bounces through the pond, and strikes its fish one after the other. */
export class Lightning implements BonusKind {
  private readonly balls = new Map<string, Ball>();

  constructor(
    private readonly room: VoskPond,
    private readonly awards: Awards,
  ) {}

  follow({ event }: BonusNews): void {
    const { flight } = (event.lightning ?? {}) as { flight?: VoskLightningFlight };
    if (flight) this.fly(flight);
  }

  /** The room's states hold the balls that fly. */
  scene({ specialProjectiles }: VoskScene): void {
    // Only adds or renews balls. One that is absent from a state flies on until it expires or its
    // event ends.
    for (const flight of specialProjectiles) this.fly(flight);
  }

  /**
   * Gives how long the chain is seen, 1000 ms, or 0 if none was drawn. Prizes don't depend on the
   * chain: they are shown even where it doesn't fit.
   */
  end({ event }: BonusNews): number {
    const { state, sessionId, hits, seat } = event;
    this.land(keyOf({ sessionId, eventId: state.eventId }));
    const isStruck = this.strike(event);
    if (this.room.game.bonus) {
      for (const { captured, fish, reward, rate } of hits) {
        const { position } = fish.vosk;
        if (captured && isPoint(position)) this.awards.show(position, reward, seat, { rate, special: true });
      }
    }
    return isStruck ? CHAIN_MS : 0;
  }

  /** A ball that flies already goes on with the latest news of it. */
  private fly(flight: VoskLightningFlight): void {
    const { position, direction, speed, at, expiresAt } = flight;
    const { art, layers, time } = this.room;
    const isSound =
      isPoint(position) &&
      isPoint(direction) &&
      isFiniteNumber(speed, Number.MIN_VALUE) &&
      isFiniteNumber(at) &&
      isFiniteNumber(expiresAt);
    // Bad news is dropped before the map is touched, so a ball that flies already keeps its last
    // good flight.
    if (!isSound || !art.effects.has('lightning-flight')) return;
    const key = keyOf(flight);
    const node = this.balls.get(key)?.node ?? effectNode(layers.shots, 'lightning');
    this.balls.set(key, { node, flight, seenAt: time.now() });
  }

  tick(now: number): void {
    const clip = this.room.art.effects.get('lightning-flight');
    for (const [key, { node, flight, seenAt }] of this.balls) {
      const { position, direction, speed, at, bornAt, expiresAt } = flight;
      const elapsed = now - seenAt;
      // `at` and `expiresAt` share one clock, and only the time since the news is measured on the
      // device. Told at 1000 with expiry at 4000, a ball goes 3000 ms after it was told. Taking
      // entries out of a Map during its own loop is allowed.
      if (!clip || at + elapsed >= expiresAt) {
        this.land(key);
        continue;
      }
      // Counts from the told position, not from the last frame, so errors don't add up. A speed of
      // 600 moves the ball 300 in 500 ms.
      const moved = moveVoskLightning(position, direction, (speed * elapsed) / 1000);
      place(node, moved.position).rotation = PondView.heading(moved.direction);
      // The clip's age counts from the ball's birth, so fresh news doesn't start it anew: told at
      // 1000, born at 400 and 50 ms later, it is at 650.
      drawClip(node, clip, at - bornAt + elapsed, true);
    }
  }

  /**
   * A key without a ball does nothing, so `end` may come after the ball has expired.
   */
  private land(key: string): void {
    this.balls.get(key)?.node.destroy();
    this.balls.delete(key);
  }

  /** False where the fish and their chain don't fit. */
  private strike(event: VoskFeatureEvent): boolean {
    const { art, effects, seats, play } = this.room;
    const column = art.effects.get('lightning-column');
    const mark = art.effects.get('lightning-point');
    const points = column && mark && chainPoints(event);
    if (!points) return false;
    for (const { from, to } of chainLinks(points)) {
      const [dx, dy] = [to.x - from.x, to.y - from.y];
      const length = Math.hypot(dx, dy);
      // Two fish at the same place have no direction between them, and the column would shrink to
      // nothing.
      if (length === 0) continue;
      const node = effects.animate(effects.layer, column, from, CHAIN_MS);
      // The y difference changes its sign for the rotation: a link straight towards greater y
      // gives -90. A link of 400 is scaled to 0.2.
      node.rotation = toDegrees(Math.atan2(-dy, dx));
      node.scale(length * COLUMN_SCALE);
    }
    // A lone point has neither column nor mark, yet it counts as struck and the player's own still
    // sounds.
    if (points.length > 1) for (const point of points) effects.animate(effects.layer, mark, point, CHAIN_MS);
    if (seats.isOwn(event.seat)) play(art.featureAudio?.get('lightning-contact'));
    return true;
  }
}

const keyOf = ({ sessionId, eventId }: { readonly sessionId: string; readonly eventId: number }): string =>
  `${sessionId}:${eventId}`;
