import { catalogue, eventNames } from '../framework/mvc';

/** What the page around the game is asked for, and has told. */
export const WebEvent = {
  ...catalogue('WebEvent', {
    SHOW_WEB_REPORT: 'showWebReport',
    GO_WEB_GAME_HOME: 'goWebGameHome',
    RECONNECT: 'reconnect',
    OPEN_FRAME: 'openFrame',
    GET_RANK: 'getRank',
    GO_WEB_ACHIEVEMENT: 'goWebAchievement',
    RESET_WEB_ERROR_MESSAGE: 'resetWebErrorMessage',
    SET_FULL_SCREEN: 'setFullScreen',
    RESET_CLIENT_CONTENT_SIZE: 'resetClientContentSize',

    ON_GET_INIT_TICKET_DONE: 'onGetInitTicketDone',
    ON_GET_USER_INFO_DONE: 'onGetUserInfoDone',
    ON_GET_SERVER_INFO_DONE: 'onGetServerInfoDone',
    ON_GET_GAME_DATA_DONE: 'onGetGameDataDone',
    ON_GET_VERSION_DONE: 'onGetVersionDone',
    /** All five are there. */
    ON_INIT_DONE: 'onInitDone',
    ON_SET_SOUND_ENABLE: 'onSetSoundEnable',
    ON_GET_DRAWER_DATA_DONE: 'onGetDrawerDataDone',
    ON_GET_NEW_TICKET_DONE: 'onGetUpdateTicketDone',
    ON_GET_RANK_DONE: 'onGetRankDone',
    ON_GET_TRANSFER_AMOUNT_DATA_DONE: 'OnGetTransferAmountDataDone',
    ON_GET_TRANSFER_AMOUNT_COMPLETED_DONE: 'OnGetTransferAmountCompletedDone',
    ON_GET_FULL_SCREEN_CHANGE_DONE: 'OnGetFullScreenChangeDone',
  }),
  // Known under these names, without a point.
  ...eventNames({
    SET_TRANSFER_AMOUNT_DATA: 'WebEventsetTransferAmountData',
    SET_AMOUNT_TRANSFER_COMPLETE_DONE_DATA: 'WebEventsetAmountTransferCompletedData',
  }),
};
