import { catalogue } from '../../framework/mvc';

export const FlowControlEvent = catalogue('FlowControlEvent', {
  /** A row of the room's table: it comes at once. */
  PLAY_TEST: 'PlayTest',
  STOP_ALL: 'StopAll',
  SET_PATH_POINT: 'SetPathPoint',
  /** [wave, waves that change the sea] */
  MODIFY_FC_INDEX_COMPLETE: 'ModifyFCIndexComplete',
  /** [row, background, turn, wave, scene, teams] */
  MODIFY_FC_VALUE_COMPLETE: 'ModifyFCValueComplete',
  /** [first turn of the run, rows of all its waves] */
  MODIFY_FC_CREATE_COMPLETE: 'ModifyFCCreateComplete',
  MODIFY_FC_LOG_COMPLETE: 'ModifyFCLogComplete',
  /** The turn. */
  MODIFY_TURN_ID_BY_LOGIN_COMPLETE: 'ModifyTurnIDByLoinComplete',
  MODIFY_TURN_ID_BY_SYNC_COMPLETE: 'ModifyTurnIDBySyncComplete',
  /** All that swims when the player comes has been made. */
  CREATE_SYMBOL_TEAM_BY_LOGIN_COMPLETE: 'CreateSymbolTeamByLogin',
});
