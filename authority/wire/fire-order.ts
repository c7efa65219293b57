import { sourceCredits } from '../../v2/src/numeric/money';
import { isInteger, requireValue, type Fields } from '../../v2/src/primitives';
import type { FireOrder } from '../rooms/room';

const FAR = 1e6;
const MODES = new Set<unknown>(['normal', 'auto', 'lock']);

/** A "fire" request's body, read from outside. */
export function readFireOrder(body: Fields): FireOrder {
  const {
    seq,
    betUnits,
    aimX,
    aimY,
    weapon,
    pymMode = 'normal',
    targetFishId,
    targetGeneration,
    corvoExtraBetMode,
  } = body;
  requireValue(isInteger(seq, 1), 'INVALID_SEQUENCE');
  const power = sourceCredits(betUnits);
  requireValue(isCoordinate(aimX) && isCoordinate(aimY), 'AIM_INVALID');
  requireValue(weapon === undefined || isInteger(weapon, 0, 1000) || isShortText(weapon), 'WEAPON_INVALID');
  requireValue(MODES.has(pymMode), 'FIRE_MODE_INVALID');
  requireValue(targetFishId === undefined || isShortText(targetFishId), 'TARGET_INVALID');
  requireValue(targetGeneration === undefined || isInteger(targetGeneration), 'TARGET_INVALID');
  requireValue(corvoExtraBetMode === undefined || typeof corvoExtraBetMode === 'number', 'MIRROR_CORVO_EXTRA_BET_MODE');
  const mode = pymMode as FireOrder['mode'];
  return { seq, power, aim: { x: aimX, y: aimY }, mode, weapon, targetFishId, targetGeneration, corvoExtraBetMode };
}

const isCoordinate = (value: unknown): value is number => typeof value === 'number' && Math.abs(value) < FAR;

const isShortText = (value: unknown): value is string => typeof value === 'string' && value.length <= 80;
