import { catalogue } from '../../framework/mvc';

export const SeatEvent = catalogue('SeatEvent', {
  /** [player, win, history id]: the win is being shown. */
  PUSH_HOLD_WIN_CENT: 'PushHoldWinCent',
  /** The same: it has been shown. */
  POP_HOLD_WIN_CENT: 'PopHoldWinCent',
  ON_SET_BET_ADD: 'onSetBetAdd',
  ON_SET_BET_SUBTRACT: 'onSetBetSubtract',
  ON_SET_ATTACK_MODE: 'onSetAttackMode',
  SET_SELF_IS_LOCK_BET: 'SetSelfIsLockBet',
  /** Each with the seat, at the login into the room. */
  INIT_SELF_SEAT_DATA_DONE: 'initSelfSeatDataDone',
  INIT_OTHER_SEAT_DATA_DONE: 'initOtherSeatDataDone',
  /** The number of a seat where nobody sits. */
  INIT_EMPTY_SEAT_DATA_DONE: 'initEmptySeatDataDone',
  INIT_ALL_SEAT_DATA_DONE: 'initAllSeatDataDone',
  /** Each with the seat of somebody who comes or goes later. */
  ADD_OTHER_SEAT_DATA_DONE: 'addOtherSeatDataDone',
  DELETE_OTHER_SEAT_DATA_DONE: 'deleteOtherSeatDataDone',
  /** How many amounts the own seat holds. */
  ON_HOLD_COST_MAP_CHANGED: 'onHoldCostMapChanged',
  ON_HOLD_WIN_MAP_CHANGED: 'onHoldWinMapChanged',
  ON_HOLD_ACC_WIN_MAP_CHANGED: 'onHoledAccWinMapChanged',
  ON_SET_SELF_BONUS_QUEUE_DONE: 'onSetSelfBonusQueueDone',
  ON_BET_CHANGED: 'onSelfBetChanged',
  ON_BET_DIRECT_CHANGED: 'onSelfBetDirectChanged',
  /** The number of the seat. */
  ON_ATTACK_MODE_CHANGED: 'onAttackModeChanged',
  ON_FORT_ID_CHANGED: 'onFortIDChanged',
  ON_SELF_IDLE_CHANGED: 'onSelfIdleChanged',
  ON_CLIENT_CREDIT_CHANGED: 'onClientCreditChanged',
  ON_SET_SELF_IN_BONUS_GAME_DONE: 'onSetSelfInBonusDone',
  /** Each with the own seat. */
  ON_SET_SELF_IS_NO_QUEUE_BET_AND_WIN_CHANGE_DONE: 'onSetSelfIsNoQueueBetAndWinChangeDone',
  ON_SET_SELF_IS_NO_QUEUE_BULLET_AND_BONUS_CHANGE_DONE: 'onSetSelfIsNoQueueBulletAndBonusChangeDone',
  ON_SET_SELF_IS_IDLE_CHANGE_DONE: 'onSetSelfIsIdleChangeDone',
});
