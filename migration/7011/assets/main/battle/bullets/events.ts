import { catalogue, type EventName } from '../../framework/mvc';
import { BulletStateTableEnum, type BulletState } from '../../tables/records/bullets';
import { memberName } from '../../tables/records/table';

export const BulletEvent = catalogue('BulletEvent', {
  /** A `BulletData`: a bullet sets out. */
  PLAY: 'play',
  /** The node of a bullet that is needed no more. */
  ON_PLAY_DONE: 'PlayDone',
  CLEAN_ALL: 'cleanAll',
  /** The node of a bullet that has flown out and hit nothing. */
  ON_BULLET_MOVE_END: 'onBulletMoveEnd',
  /** [idle, used] */
  ON_UPDATE_MAP_DONE: 'onUpdateMapDone',
  /** The id of a player whose free bullets are others now, or more or less. */
  MODIFY_MAGAZINE_MAP_COMPLETE: 'ModifyMagazineMapComplete',
  /** A `BulletRecycleData`: one of the player's bullets of a special kind is over, without a hit or without having been fired. */
  ON_SELF_BULLET_RECYCLE: 'OnSelfBulletRecycle',
});

/** What is told when a bullet enters or leaves a phase of its life: "BulletEvent.ChangeStateDieStart", with its `BulletData`. */
export const phaseEvent = (state: BulletState, end: 'Start' | 'Complete') =>
  `BulletEvent.ChangeState${memberName(BulletStateTableEnum, state)}${end}` as EventName;

export const BulletTipEvent = catalogue('BulletTipEvent', {
  /** A `BulletTipData` */
  PLAY: 'Play',
  ON_PLAY_DONE: 'PlayDone',
  STOP_ALL: 'cleanAll',
  ON_PLAY_START: 'onPlayStart',
  ON_UPDATE_MAP_DONE: 'onUpdateMapDone',
});
