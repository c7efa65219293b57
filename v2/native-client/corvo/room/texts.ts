/** What the player reads for the game's own codes. */
export const ROOM_TEXTS: Readonly<Record<string, string>> = {
  MIRROR_CORVO_LOCK_TARGET_UNAVAILABLE: '锁定目标已离开，请重新选择。',
  INSUFFICIENT_COINS: '余额不足，操作失败',
  CORVO_FIRE_UNCONFIRMED: '发炮未确认',
  CORVO_NATIVE_EXIT_UNCONFIRMED: '离场未确认，请再试一次。',
};

export const NOT_CHARGED = '闪电炮充能未满';
/** How long the player reads what asks nothing of him. */
export const NOTICE_MS = 2500;
export const UNCONFIRMED = 'CORVO_FIRE_UNCONFIRMED';
