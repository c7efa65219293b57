/*
 * Names the notifications for start, player data, lifecycle and battle background. The catalogue
 * puts its own name before each text, so that equal texts in two catalogues stay apart:
 * ON_GAME_READY becomes "DataEvent.onGameReady".
 */
import { catalogue } from './mvc';

export const AppFacadeEvent = catalogue('AppFacadeEvent', {
  /** All parts of the game can be found from now on. */
  REGISTER_DONE: 'registerDone',
  INIT: 'init',
  SET_ROOT_SCENE: 'setRootScene',
});

export const DataEvent = catalogue('DataEvent', {
  ON_INIT_DONE: 'onInitDone',
  ON_SET_VERSION_DONE: 'onSetVersionDone',
  ON_SET_PATH_DONE: 'onSetPathDone',
  ON_SET_SELF_PLAYER_ID_DONE: 'onSetSelfPlayerIDDone',
  ON_DEVICE_SHOW: 'onDeviceShow',
  ON_DEVICE_HIDE: 'onDeviceHide',
  ON_LOADING_BATCH1_READY: 'onLoadingBatch1Ready',
  ON_LOADING_BATCH2_READY: 'onLoadingBatch2Ready',
  ON_GAME_LOGIN_DONE: 'onGameLoginDone',
  ON_GAME_READY: 'onGameReady',
  ON_ROOM_LOGIN_DONE: 'onRoomLoginDone',
  ON_ROOM_BET_CHANGED: 'onBetChanged',
});

/**
 * Sent by followLifecycle without a body. ON_BEFORE_UPDATE goes out in every frame, so whatever
 * listens to it has to be quick.
 */
export const LifecycleEvent = catalogue('LifecycleEvent', {
  ON_SHOW: 'onShow',
  ON_HIDE: 'onHide',
  ON_BEFORE_UPDATE: 'onBeforeUpdate',
});

export const BattleEvent = catalogue('BattleEvent', {
  CHANGE_BACKGROUND: 'changeBackground',
  BACKGROUND_CHANGED: 'backgroundChanged',
  SYNC_BACKGROUND_SETTING: 'syncBackgroundSetting',
  BACKGROUND_TOUCH_BEGIN: 'backgroundTouchBegin',
  BACKGROUND_TOUCH_MOVE: 'backgroundTouchMove',
  BACKGROUND_TOUCH_END: 'backgroundTouchEnd',
});
