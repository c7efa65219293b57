/*
 * Names the notifications about targets and finds those that belong to a change of state.
 * SymbolComponent.setStatus asks for the complete event of the state it leaves and then for the
 * start event of the one it enters, and sends whichever exists.
 */
import { catalogue, type EventName } from '../../framework/mvc';
import { SymbolStateTableEnum, type SymbolState } from '../../tables/records';

export const SymbolEvent = catalogue('SymbolEvent', {
  ENABLE_COMPLETE: 'EnableComplete',
  DISABLE_COMPLETE: 'DisableComplete',
  /** A `SymbolData`: a target is to come. */
  PLAY: 'play',
  /** The node of a target whose life is over. */
  ON_PLAY_DONE: 'onPlayDone',
  CLEAN_ALL: 'cleanAll',
  /** [idle, used] */
  ON_UPDATE_MAP_DONE: 'onUpdateMapDone',
  MODIFY_GO_OUT_SYMBOL_COMPLETE: 'ModifyGoOutSymbolComplete',
  MODIFY_GO_IN_SYMBOL_COMPLETE: 'ModifyGoInSymbolComplete',
  MODIFY_MOVE_SYMBOL_COMPLETE: 'ModifyMoveSymbolComplete',
  /** The node of a target that is about to come, still hidden. */
  MODIFY_READY_GO_IN_SYMBOL: 'ModifyReadyGoInSymbol',
  CHANGE_STATE_NULL_START: 'ChangeStateNullStart',
  CHANGE_STATE_NULL_COMPLETE: 'ChangeStateNullComplete',
  CHANGE_STATE_NONE_START: 'ChangeStateNoneStart',
  CHANGE_STATE_NONE_COMPLETE: 'ChangeStateNoneComplete',
  CHANGE_STATE_INIT_START: 'ChangeStateInitStart',
  CHANGE_STATE_INIT_COMPLETE: 'ChangeStateInitComplete',
  CHANGE_STATE_IDLE_START: 'ChangeStateIdleStart',
  CHANGE_STATE_IDLE_COMPLETE: 'ChangeStateIdleComplete',
  CHANGE_STATE_MOVE_START: 'ChangeStateMoveStart',
  CHANGE_STATE_MOVE_COMPLETE: 'ChangeStateMoveComplete',
  CHANGE_STATE_HIT_START: 'ChangeStateHitStart',
  CHANGE_STATE_HIT_COMPLETE: 'ChangeStateHitComplete',
  CHANGE_STATE_DIE_START: 'ChangeStateDieStart',
  CHANGE_STATE_DIE_COMPLETE: 'ChangeStateDieComplete',
});

/**
 * Hurt is left out because the catalogue has no events for it; the template key below would not
 * type-check otherwise.
 */
type Told = Exclude<keyof typeof SymbolStateTableEnum, 'Hurt'>;

/**
 * Goes from the state's value back to its name and builds the key from that: Move with START gives
 * CHANGE_STATE_MOVE_START. Hurt is still found at run time despite the cast, but its key is not in
 * the catalogue, so the result is undefined. A value outside the enum would find no name and
 * throw.
 */
const named = (state: SymbolState, end: 'START' | 'COMPLETE') => {
  const name = (Object.keys(SymbolStateTableEnum) as Told[]).find((each) => SymbolStateTableEnum[each] === state);
  return SymbolEvent[`CHANGE_STATE_${name!.toUpperCase() as Uppercase<Told>}_${end}`] as EventName | undefined;
};

/** Nothing is told of a hurt one. */
export const startEventOf = (state: SymbolState): EventName | undefined => named(state, 'START');
export const completeEventOf = (state: SymbolState): EventName | undefined => named(state, 'COMPLETE');
