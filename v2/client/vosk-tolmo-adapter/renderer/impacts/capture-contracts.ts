import { isInteger, isRecord, requireValue } from '../../../../src/primitives';
import { isFiniteNumber } from '../../../../src/vosk/numbers';
import type { TolmoGame } from '../../games';
import { ROULETTE, SECRET } from '../features/bonus-codes';

/*
 * What 14003 and 38001 can show of a caught fish that starts a bonus game. Their screens would stand still, or show another
 * win, if the numbers didn't fit together.
 */

const LAST_CODE = { 14003: 6, 38001: 7 } as const;

const hasContracts = (game: TolmoGame): game is keyof typeof LAST_CODE => game !== 38002;

export const isMultiples = (value: unknown, count: number): value is number[] =>
  Array.isArray(value) && value.length === count && value.every((multiple) => isFiniteNumber(multiple, 0));

export function validateQvBnBonusContract(game: TolmoGame, hit: unknown): void {
  if (!hasContracts(game)) return;
  requireValue(isRecord(hit), 'VOSK_QV_BN_BONUS_CONTRACT');
  const { b: code, r: rate, d: data } = hit;
  if (code === undefined || code === 0) return;
  requireValue(isInteger(code, 1, LAST_CODE[game]), 'VOSK_QV_BN_BONUS_CODE');
  requireValue(isFiniteNumber(rate, 0), 'VOSK_QV_BN_BONUS_RATE');
  if (code === SECRET) requireValue(isRecord(data) && isSecret(data.m, rate), 'VOSK_SECRET_SCORE_CONTRACT');
  if (code === ROULETTE) {
    requireValue(isRecord(data) && isRing(data.in) && isRing(data.out), 'VOSK_ROULETTE_SCORE_CONTRACT');
  }
}

/** Exactly one of the five choices is the one that wins. */
const isSecret = (multiples: unknown, won: number) =>
  isMultiples(multiples, 5) && multiples.filter((multiple) => multiple === won).length === 1;

const isRing = (ring: unknown) =>
  isRecord(ring) &&
  isMultiples(ring.m, 8) &&
  isInteger(ring.i, 0, 7) &&
  (ring.r === undefined || isFiniteNumber(ring.r, 0));

export function validateQvBnCaptureContracts(game: TolmoGame, payload: unknown): void {
  if (!hasContracts(game)) return;
  requireValue(isRecord(payload) && Array.isArray(payload.hs) && payload.hs.every(isRecord), 'VOSK_QV_BN_HITS');
  for (const hit of payload.hs) validateQvBnBonusContract(game, hit);
}
