/*
 * Gathers what the show of one capture needs into a single award: the catch, its places as the
 * player sees them, the shooter and the keys that tell awards apart.
 */
import { pymCaptureOwner } from '../../../src/pym/capture/capture-owner';
import { speciesSymbol } from '../../../src/pym/capture/species';
import type { PymCapture } from '../../../src/records/pym';
import type { Award } from '../../battle-base/award';
import type { BattleFish } from '../../battle-base/fish';
import type { Shooter } from '../../battle-base/part';
import type { ImpactBody } from '../../battle-base/records';
import { operationOf } from '../../battle-base/shot-event';

/** Symbols from here on are tokens: their worth lies in what they bring. */
const TOKENS = 900;

export interface Catch {
  readonly capture: PymCapture;
  readonly fish: BattleFish | undefined;
  readonly pack: number;
  /** Fish that a chain of the same impact shows. */
  readonly chained: ReadonlySet<string>;
}

/**
 * The impact key holds the room's sequence number, while the award key holds the operation. Only
 * an ordinary capture that pays waits for the view, and only below the token symbols: 899 with a
 * reward of 300 waits, 900 doesn't.
 */
export function awardOf(body: ImpactBody, shooter: Shooter, { capture, fish, pack, chained }: Catch): Award {
  const { roomId, roomSeq, sessionId, at, combat } = body;
  const { cannon, shown, own, now } = shooter;
  const owner = pymCaptureOwner(capture, chained);
  const operationId = operationOf(body);
  return {
    capture,
    shown: { ...capture, ...shown(capture) },
    owner,
    pack,
    type: combat.mechanic.dragon7001?.type ?? 0,
    sessionId,
    own,
    seatPoint: cannon,
    shownSeatPoint: shown(cannon),
    now,
    at,
    impactKey: `${roomId}:${roomSeq}`,
    operationId,
    awardKey: `${roomId}:${operationId}`,
    fish,
    waitForView: owner === 'ordinary' && speciesSymbol(capture.species) < TOKENS && capture.reward > 0,
  };
}
