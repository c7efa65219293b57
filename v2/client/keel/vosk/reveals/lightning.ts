/*
 * Works out the ball of a lightning whose chain is already paid: where it starts, which way it
 * flies and when it lands. `lightningPresentation` runs at the capture and checks that shot, fish
 * and amounts agree. `beginLightning` later makes a flight of its result, and `lightningFlightAt`
 * derives any later position from that flight without changing it. Angles are mirrored by the
 * seat's side, so `rotationTo` and the direction in `beginLightning` must keep the same signs.
 */
import { AMOUNT_SCALE, sourceCredits } from '../../../../src/numeric/money';
import { fail, requireValue } from '../../../../src/primitives';
import type { ServerMs, UnitText } from '../../../../src/records/authority';
import type { Point } from '../../../../src/records/geometry';
import { VOSK_CARRIERS } from '../../../../src/vosk/carriers';
import type { VoskFeatureState } from '../../../../src/vosk/features/state';
import { moveVoskLightning, POND } from '../../../../src/vosk/lightning-motion';
import { isFiniteNumber, isPoint, toDegrees, toRadians } from '../../../../src/vosk/numbers';
import type { VoskHit, VoskLightningFlight } from '../../../../src/vosk/records';
import { seatSide } from '../../../../src/vosk/weapons';

/** The shot that released the lightning. */
export interface VoskLightningInput {
  cannonPosition: Point;
  /** Degrees. */
  rotation: number;
  speed: number;
  /** What the whole chain paid. */
  totalUnits: UnitText;
}

interface Shot {
  flight: VoskLightningFlight;
  rotation: number;
  /**
   * Set by the first request to resolve a ball that is still flying, so that a second one is
   * answered as a replay.
   */
  resolveHintReceived: boolean;
}

export interface VoskLightningReveal extends VoskLightningInput {
  contact: {
    firstFishId: string;
    position: Point;
    at: ServerMs;
    chainIds: string[];
    selection: 'native-settled-capture';
  };
  /** Set once the player has aimed. */
  shot?: Shot;
}

const [CARRIER] = VOSK_CARRIERS[38001].Lightning;
const COIN_TEXT = /^([0-9]+)(?:\.([0-9]{1,4}))?$/;
const SHORTEST_MS = 160;
const FAR = 4096;

/** A coin text as units. */
function unitsOf(text: string): number {
  const [, whole, decimals = ''] = COIN_TEXT.exec(text) ?? fail('KEEL_VOSK_LIGHTNING_TARGET');
  // The padding gives the decimals their place value: "12.5" adds 5000 to 12 * AMOUNT_SCALE, where
  // a bare 5 would count as 0.0005.
  return Number(whole) * AMOUNT_SCALE + Number(decimals.padEnd(4, '0'));
}

export function lightningPresentation(
  input: VoskLightningInput,
  hits: readonly VoskHit[],
  at: ServerMs,
): VoskLightningReveal {
  const { cannonPosition: cannon, rotation, speed } = input;
  const isShot =
    isFiniteNumber(cannon?.x, 0, POND.width) &&
    isFiniteNumber(cannon.y, 0, POND.height) &&
    isFiniteNumber(rotation) &&
    isFiniteNumber(speed, 1, 10_000);
  requireValue(isShot, 'KEEL_VOSK_LIGHTNING_SHOT');
  // The first hit must be the fish that released the lightning; an empty list is refused by the
  // check below.
  const root = hits[0]?.fish;
  const position = root?.vosk.position;
  requireValue(isPoint(position) && root?.vosk.sourceSymbolId === CARRIER, 'KEEL_VOSK_LIGHTNING_CONTACT');
  let total = 0;
  for (const { captured, fishId, fish, rate, reward } of hits) {
    const isTaken = captured && fish.id === fishId && isPoint(fish.vosk.position);
    // The smallest positive number as the lower bound refuses a rate of zero.
    requireValue(isTaken && isFiniteNumber(rate, Number.MIN_VALUE), 'KEEL_VOSK_LIGHTNING_TARGET');
    total += unitsOf(reward);
  }
  // The rewards of the chain must add up exactly to the total, as that total is what the end of
  // the feature shows.
  requireValue(sourceCredits(input.totalUnits) === total, 'KEEL_VOSK_LIGHTNING_TOTAL');
  return {
    ...input,
    cannonPosition: { x: cannon.x, y: cannon.y },
    contact: {
      firstFishId: root.id,
      position: { x: position.x, y: position.y },
      at,
      chainIds: hits.map(({ fishId }) => fishId),
      selection: 'native-settled-capture',
    },
  };
}

interface Aim {
  aimX?: unknown;
  aimY?: unknown;
}

/** Throws the ball. It flies where the player aims, for as long as it would take to the fish that released it. */
export function beginLightning(
  record: { session: string; seat: number; weapon: number },
  lightning: VoskLightningReveal,
  state: Pick<VoskFeatureState, 'eventId' | 'stage' | 'expiresAt'>,
  input: Aim,
  at: ServerMs,
): Shot {
  const { cannonPosition: origin, contact, speed } = lightning;
  const side = seatSide(record.seat);
  const rotation = rotationTo(origin, side, input) ?? lightning.rotation;
  const turn = toRadians(rotation);
  const distance = Math.hypot(contact.position.x - origin.x, contact.position.y - origin.y);
  // A throw that comes late is dated back to the end of the feature, so the flight can't start
  // after it expires.
  const bornAt = Math.min(at, state.expiresAt);
  // Speed is per second: 600 at a speed of 1200 takes 500 ms, while 60 would take 50 ms and is
  // raised to 160.
  const flightMs = Math.max(SHORTEST_MS, Math.ceil((distance / speed) * 1000));
  return {
    rotation,
    resolveHintReceived: false,
    flight: {
      eventId: state.eventId,
      sessionId: record.session,
      stage: state.stage + 1,
      seat: record.seat,
      weaponLevel: record.weapon,
      position: { x: origin.x, y: origin.y },
      direction: { x: -side * Math.cos(turn), y: side * Math.sin(turn) },
      speed,
      at: bornAt,
      bornAt,
      expiresAt: Math.min(state.expiresAt, bornAt + flightMs),
    },
  };
}

/** Nothing when the player gave no aim: then the ball follows the shot. */
function rotationTo(origin: Point, side: number, { aimX, aimY }: Aim): number | undefined {
  if (aimX === undefined && aimY === undefined) return undefined;
  // An aim with only one of its two coordinates is refused too.
  requireValue(isFiniteNumber(aimX, -FAR, FAR) && isFiniteNumber(aimY, -FAR, FAR), 'INVALID_AIM');
  const [dx, dy] = [aimX - origin.x, aimY - origin.y];
  // A point this close to the cannon gives no usable direction.
  requireValue(Math.hypot(dx, dy) > 1, 'VOSK_AIM_ZERO');
  // The inverse of the direction in `beginLightning`. For side 1, an aim 100 to the right gives
  // atan2(0, -100), which is 180 degrees, and -cos(180°) is 1: to the right again.
  return toDegrees(Math.atan2(side * dy, -side * dx));
}

export function lightningFlightAt(flight: VoskLightningFlight, now: ServerMs): VoskLightningFlight {
  // Held between start and landing, so an early or late clock can't put the ball behind the cannon
  // or past its end.
  const at = Math.min(Math.max(now, flight.at), flight.expiresAt);
  const moved = moveVoskLightning(flight.position, flight.direction, ((at - flight.at) * flight.speed) / 1000);
  // `at` moves along with the position, so the result can be advanced again without counting the
  // same time twice.
  return { ...flight, ...moved, at };
}
