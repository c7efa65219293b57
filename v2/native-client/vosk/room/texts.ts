import { VOSK_PROP_TEXTS } from '../../../src/vosk/props';

/** What the player reads for the refusals of this room. The app has words for the others. */
export const ROOM_TEXTS: Readonly<Record<string, string>> = {
  ...VOSK_PROP_TEXTS,
  SERVER_DRAINING: '鱼场维护中',
  INSUFFICIENT_COINS: '余额不足',
  FREE_BET_LOCKED: '当前武器被奖励锁定',
  VOSK_LOCK_UNAVAILABLE: '目标已离场',
  VOSK_LOCK_TARGET_UNAVAILABLE: '目标已离场',
  REQUEST_TIMEOUT: '连接已断开，请等待结算确认',
  NOT_IN_ROOM: '鱼场已离开',
  ROOM_CLOSED: '该场次已关闭',
};
