import type { Node } from '../../../../../../hosted/engine';
import { catalogue } from '../../framework/mvc';

export const AttackModeEvent = catalogue('AttackModeEvent', {
  /** The player shoots in this mode from now on. */
  MODIFY_ATTACK_MODE: 'ModifyAttackMode',
  /** Back to the mode with which everybody begins. */
  REVERSE_DEFAULT: 'reverseDefault',
});

export const AttackButtonEvent = catalogue('AttackButtonEvent', {
  /** The buttons are to show what this cannon allows. */
  MODIFY_ATTACK_MODE_FORT: 'modifyAttackModeFort',
  MODIFY_ATTACK_MODE_RESET_INIT: 'modifyAttackModeResetInit',
});

/** A seat aims at this target, or at none. */
export interface AttackTargetObj {
  readonly seatId: number;
  readonly node: Node | undefined;
}

export const AttackTargetEvent = catalogue('AttackTargetEvent', {
  /** An `AttackTargetObj`. */
  SET_SYMBOL_TARGET: 'SetSymbolTarget',
  /** The same: the aim has gone over to another target by itself. */
  MODIFY_MOVE_LOCK_SYMBOL_COMPLETE: 'MoveSymbolTargetComplete',
  /** A place in the sea: the player's cannon is to aim there, if it aims at places now. */
  SET_POINT_TARGET: 'SetPointTarget',
  /** The player's cannon is to let go of what it aims at. */
  SET_RELEASE_LOCK_TARGET: 'SetReleaseLockTarget',
});

export const AttackLockSignEvent = catalogue('AttackLockSignEvent', {
  /** An `AttackTargetObj` with a target. */
  SET_TARGET: 'setTarget',
  /** The number of the seat. */
  DELETE_TARGET: 'deleteTarget',
});

export const AttackFireSignEvent = catalogue('AttackFireSignEvent', {
  /** A place in the sea, or nothing. */
  SET_TARGET_POSITION: 'setTargetPosition',
  /** The node of a target whose place is meant. */
  SET_SYMBOL_POSITION: 'setSymbolPosition',
  /** The sign can be shown from now on. */
  READY: 'Ready',
});

export const AIMenuEvent = catalogue('AIMenuEvent', {
  /** Whether the menu of automatic fire is to be seen. */
  VISIBLE: 'visible',
  ON_CLICK_CANCEL_BUTTON: 'OnClickCancelButton',
  /** The chosen buttons, in the order in which they were chosen. */
  ON_CLICK_CONFIRM_BUTTON: 'OnClickConfirmButton',
  /** Whether the menu shows single targets now. */
  ON_CLICK_SWITCH_BUTTON: 'OnClickSwitchButton',
  /** The button of automatic fire goes on or off, as if the player had tapped it. */
  ON_AI_BUTTON: 'OnAiButton',
  OFF_AI_BUTTON: 'OffAiButton',
  /** Without an end. */
  SET_AI_FIRE: 'SetFire',
  /** So many shots. */
  SET_AI_FIRE_COUNT: 'SetFireCount',
  /** Whether the shots are counted. */
  IS_USE_AI_FIRE_COUNT: 'IsUseAiFire',
  /** Automatic fire ends once the player has so much, or wins so many bets at once; 0 for never. */
  SET_CREDIT: 'SetCredit',
  SET_ODDS: 'SetOdds',
});

export const AiAttackModeEvent = catalogue('AiAttackModeEvent', {
  /** Whether the cannon fires by itself. */
  ON_ENABLE: 'OnEnable',
  /** The shots that are left; 0 for no end. */
  UPDATE_COUNT: 'UpdateCount',
});
