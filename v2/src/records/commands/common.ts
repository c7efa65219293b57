import type { PymMode } from '../pym';
import { field, isCount, isName, isNumber, isString, optional } from './fields';

const FAR = 1e6;

export const isCoordinate = (value: unknown): value is number => isNumber(value) && Math.abs(value) < FAR;
const isPymMode = (value: unknown): value is PymMode => value === 'normal' || value === 'auto' || value === 'lock';
const isFinish = (value: unknown): value is 'finish' => value === 'finish';

// What commands say all the way from the page to the authority: a field in one of these tables goes there by itself.

/** A repeated operation has the same id, and counts once. */
export const OPERATION = { operationId: field(isString, 'INVALID_OPERATION_ID') };

/** What a shot is fired at, and how. */
export const SHOT = {
  aimX: field(isCoordinate, 'AIM_INVALID'),
  aimY: field(isCoordinate, 'AIM_INVALID'),
  targetFishId: optional(field(isName, 'TARGET_INVALID')),
  targetGeneration: optional(field(isCount, 'TARGET_INVALID')),
  pymMode: optional(field(isPymMode, 'FIRE_MODE_INVALID')),
};

/** The player's choice in a bonus game of 7011. */
export const CHOICE_7011 = {
  specialId: field(isString, 'MIRROR_SPECIAL_OWNER'),
  /** The revision that the player saw. */
  expectedRevision: field(isCount, 'MIRROR_SPECIAL_REVISION'),
  choice: field(isCount, 'MIRROR_SPECIAL_CHOICE'),
};

/** A step of a bonus game of the second family. */
export const PYM_STEP = {
  ...OPERATION,
  featureId: field(isString, 'PYM_VIEW_NOT_ACTIVE'),
  stage: field(isCount, 'PYM_VIEW_STAGE_CONFLICT'),
  choice: optional(field(isCount, 'SOURCE_BONUS_CHOICE_INVALID')),
  /** Ends the showing at once. */
  action: optional(field(isFinish, 'SOURCE_BONUS_ACTION_INVALID')),
};
