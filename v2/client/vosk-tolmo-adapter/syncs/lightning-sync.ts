/*
 * Keeps lightning balls where the authority's flights put them, whatever the hosted game's own
 * movement does. `sync` checks a list of flights and stores the accepted ones by seat with the
 * local time of receipt. `apply` works out each pose from the stored flight and writes it to the
 * seat's node and script, at once after a `sync` and around each hosted position update. Which
 * node belongs to a seat is left to a `Balls` object, since some games have a ball for each seat
 * and others only one. `end` and `remove` take balls away, and `dispose` gives the manager its own
 * method back.
 */
import { requireValue } from '../../../src/primitives';
import { RecentMap } from '../../../src/projection/recent';
import { finite, identity, integer } from '../../../src/vosk/bridge';
import { moveVoskLightning, POND } from '../../../src/vosk/lightning-motion';
import { toDegrees } from '../../../src/vosk/numbers';
import type { VoskLightningFlight } from '../../../src/vosk/records';
import { replaceMember, withMember } from '../../vosk-page/replace';
import type { Constructor, EngineNode } from '../../vosk-page/game-engine';
import type { BulletManager, BulletScript } from '../hosted/game';

export interface LightningPose {
  readonly x: number;
  readonly y: number;
  /** A unit vector. */
  readonly dx: number;
  readonly dy: number;
}

export interface LightningSync {
  /** Runs a handler of the hosted game against the seat's own ball. */
  withSeat<Result>(seat: number, work: () => Result): Result;
  /** With `replace`, the list holds every ball that flies. */
  sync(flights: readonly VoskLightningFlight[], replace?: boolean): void;
  end(seat: number, eventId: number): void;
  dispose(): void;
}

/** A ball is moved ahead of the authority's last word by no more than this. */
const MOST_AHEAD_MS = 100;
const SEATS = 4;
const ENDED_KEPT = 256;

/** Where a ball is so long after the authority told its place. */
export function sampleTolmoLightning(flight: VoskLightningFlight, elapsedMs: number): LightningPose {
  requireFlight(flight);
  return poseAfter(flight, elapsedMs);
}

function poseAfter({ position, direction, speed, at, expiresAt }: VoskLightningFlight, elapsedMs: number) {
  // The smallest of three limits counts, and a negative elapsed time counts as zero. With `at`
  // 1000, `expiresAt` 1010 and 100 ms elapsed, the ball moves for 10 ms, which at speed 500 is 5
  // units.
  const ahead = Math.min(MOST_AHEAD_MS, Math.max(0, elapsedMs), expiresAt - at);
  const moved = moveVoskLightning(position, direction, (speed * ahead) / 1000);
  return { ...moved.position, dx: moved.direction.x, dy: moved.direction.y };
}

function requireFlight(flight: VoskLightningFlight): void {
  // A missing flight reaches the checks below as undefined fields instead of failing here.
  const { eventId, sessionId, seat, weaponLevel, stage, at, bornAt, expiresAt, position, direction, speed } =
    flight ?? {};
  integer(eventId, 1);
  identity(sessionId);
  integer(seat, 0, SEATS - 1);
  integer(weaponLevel, -1, 4);
  integer(stage, 1);
  for (const time of [at, bornAt, expiresAt]) finite(time);
  // `poseAfter` relies on this order: with `expiresAt` before `at`, the time ahead would be
  // negative and the ball would fly backwards.
  requireValue(bornAt <= at && at <= expiresAt, 'VOSK_LIGHTNING_TIME');
  requireValue(position && direction, 'VOSK_LIGHTNING_POINT');
  finite(position.x, 0, POND.width);
  finite(position.y, 0, POND.height);
  finite(direction.x, -1, 1);
  finite(direction.y, -1, 1);
  // The distance and the velocity are both scaled by this vector, so another length would change
  // the speed. A direction of (1, 0.1) has a length of about 1.005 and is refused.
  requireValue(Math.abs(Math.hypot(direction.x, direction.y) - 1) < 0.00001, 'VOSK_LIGHTNING_DIRECTION');
  finite(speed, 1, 10_000);
}

/** Keeps the hosted game's lightning balls on the authority's track. `multiSeat`: the game has a ball for every seat. */
export function installTolmoLightningSync(
  bulletManager: BulletManager,
  bulletComponent: Constructor<BulletScript>,
  multiSeat: boolean,
  clock: () => number,
  cloneNode?: (node: EngineNode) => EngineNode,
): LightningSync {
  const balls = multiSeat ? new BallPerSeat(bulletManager) : new ClonedBalls(bulletManager, cloneNode);
  return new LightningDriver(bulletManager, bulletComponent, balls, clock);
}

interface Balls {
  node(seat: number): EngineNode;
  withSeat<Result>(seat: number, work: () => Result): Result;
  dispose(): void;
}

class BallPerSeat implements Balls {
  constructor(private readonly manager: BulletManager) {}

  node(seat: number): EngineNode {
    const node = this.manager.lightBulletNodeArr?.[seat];
    requireValue(node, 'VOSK_LIGHTNING_RENDERER');
    return node;
  }

  withSeat<Result>(_seat: number, work: () => Result): Result {
    return work();
  }

  /**
   * The nodes belong to the game, so none is destroyed here. The driver has hidden those that were
   * flying.
   */
  dispose(): void {}
}

/** The game has one ball. The first seat takes it, the others get copies. */
class ClonedBalls implements Balls {
  private readonly nodes = new Map<number, EngineNode>();
  private readonly original: EngineNode | undefined;

  constructor(
    private readonly manager: BulletManager,
    private readonly cloneNode?: (node: EngineNode) => EngineNode,
  ) {
    // Read once, because `withSeat` puts other nodes in this field for a while. A game without a
    // ball fails only when a node is first asked for.
    this.original = manager.lightBulletNode;
  }

  node(seat: number): EngineNode {
    const known = this.nodes.get(seat);
    if (known) return known;
    const { original } = this;
    requireValue(original, 'VOSK_LIGHTNING_RENDERER');
    // The original goes to whichever seat asks first, not to seat 0 as such: if seat 2 comes
    // first, seat 0 gets a copy.
    const node = this.nodes.size === 0 ? original : this.copy(original, seat);
    this.nodes.set(seat, node);
    return node;
  }

  private copy(original: EngineNode, seat: number): EngineNode {
    requireValue(this.cloneNode, 'VOSK_LIGHTNING_NODE_FACTORY');
    const node = this.cloneNode(original);
    node.name = `${original.name}-vosk-seat-${seat}`;
    node.active = false;
    original.parent?.addChild(node);
    return node;
  }

  withSeat<Result>(seat: number, work: () => Result): Result {
    // The swap lasts only as long as `work`, so a handler that reads the field later finds the
    // manager's usual ball.
    return withMember(this.manager, 'lightBulletNode', this.node(seat), work);
  }

  dispose(): void {
    for (const node of this.nodes.values()) {
      node.active = false;
      if (node !== this.original) node.destroy();
    }
    this.nodes.clear();
    this.manager.lightBulletNode = this.original;
  }
}

class LightningDriver implements LightningSync {
  /**
   * `received` is this page's clock, not the authority's. The time elapsed is taken between two
   * readings of the same clock, so `flight.at` is never compared with it.
   */
  private readonly flights = new Map<number, { flight: VoskLightningFlight; received: number }>();
  /** Late news of a ball that is over mustn't show it again. */
  private readonly ended = new RecentMap<string, true>(ENDED_KEPT);
  private readonly restore: () => void;

  constructor(
    manager: BulletManager,
    private readonly component: Constructor<BulletScript>,
    private readonly balls: Balls,
    private readonly clock: () => number,
  ) {
    const update = manager.updateBulletsPosition;
    // The game moves a ball by itself, so that it has to be put right before and after.
    this.restore = replaceMember(manager, 'updateBulletsPosition', (...parameters) => {
      this.apply();
      const result = update.apply(manager, parameters);
      this.apply();
      return result;
    });
  }

  withSeat<Result>(seat: number, work: () => Result): Result {
    integer(seat, 0, SEATS - 1);
    return this.balls.withSeat(seat, work);
  }

  sync(flights: readonly VoskLightningFlight[], replace = false): void {
    requireValue(Array.isArray(flights) && flights.length <= SEATS, 'VOSK_LIGHTNING_FLIGHTS');
    flights.forEach(requireFlight);
    const seats = new Set(flights.map(({ seat }) => seat));
    requireValue(seats.size === flights.length, 'VOSK_LIGHTNING_SEATS');
    // Asks for the nodes before any flight is removed or stored. If one can't be had, the error
    // leaves the flights that are known as they were.
    for (const seat of seats) this.balls.node(seat);
    if (replace) for (const seat of this.flights.keys()) if (!seats.has(seat)) this.remove(seat);
    for (const flight of flights) {
      const stored = this.flights.get(flight.seat)?.flight;
      // News with the same time as the stored flight is accepted, and only older news is skipped.
      if (this.ended.has(keyOf(flight)) || (stored && stored.at > flight.at)) continue;
      this.flights.set(flight.seat, { flight: structuredClone(flight), received: this.clock() });
    }
    this.apply();
  }

  end(seat: number, eventId: number): void {
    // Noted even when no such ball is flying, since its flight may still arrive after its end.
    this.ended.set(keyOf({ seat, eventId }), true);
    if (this.flights.get(seat)?.flight.eventId === eventId) this.remove(seat);
  }

  dispose(): void {
    // The balls must be removed before `balls.dispose`: `remove` asks for the seat's node, and a
    // cleared `ClonedBalls` would start handing out nodes again.
    for (const seat of this.flights.keys()) this.remove(seat);
    this.balls.dispose();
    this.restore();
  }

  private remove(seat: number): void {
    this.balls.node(seat).active = false;
    this.flights.delete(seat);
  }

  private apply(): void {
    for (const [seat, { flight, received }] of this.flights) {
      const node = this.balls.node(seat);
      const script = node.getComponent(this.component);
      requireValue(script, 'VOSK_LIGHTNING_RENDERER');
      const { x, y, dx, dy } = poseAfter(flight, this.clock() - received);
      // Measured from the y axis towards x: (0, 1) gives 0 and (1, 0) gives 90. The node takes the
      // same angle with the opposite sign.
      const rotation = toDegrees(Math.atan2(dx, dy));
      const velocityX = dx * flight.speed;
      const velocityY = dy * flight.speed;
      // Neither hits nor follows a fish by itself.
      Object.assign(script, { isAllowCollision: false, lockFishID: undefined, x, y, velocityX, velocityY, rotation });
      node.active = true;
      node.setPosition(x, y);
      node.angle = -rotation;
    }
  }
}

/**
 * The seat is part of the key, so the same event id at two seats stands for two balls.
 */
const keyOf = ({ seat, eventId }: { seat: number; eventId: number }) => `${seat}:${eventId}`;
