/** What the page tells the player on his way through it. The words for failures stand in `player-texts.ts`. */

export const LOADING = '正在加载…';
export const OPENING_HALL = '正在进入大厅…';
export const RETURNING = '正在返回大厅…';
export const hallOf = (nickname: string, coins: string): string => `大厅 · ${nickname} · 金币 ${coins}`;
export const RELOAD_PAGE = '重新加载';
export const RELOAD_HALL = '重新加载大厅';

// Leaving a room
export const SETTLING = '正在结算，请稍候…';
export const LEAVING_ROOM = '正在离桌结算';
export const cashbackEarned = (coins: string): string => `本次累计返水 ${coins} 金币，可到大厅提取。`;
export const IDLE_TOO_LONG = '长时间未操作，已返回大厅';
/** Why the room ends the player's stay, while it does so and afterwards. */
export const DEPARTURES: Readonly<Record<string, { departing: string; left: string }>> = {
  room_closed: { departing: '该场次已关闭，正在结算并返回大厅…', left: '该场次已关闭，已结算并返回大厅' },
  idle: { departing: '长时间未操作，正在结算并返回大厅…', left: IDLE_TOO_LONG },
  manual: { departing: '正在结算并返回大厅…', left: '' },
};

// A new version
export const UPDATE_WAITS = '有新版本，离桌后自动更新';
export const UPDATED = '游戏已更新，请重新登录。';
export const LEFT_AND_UPDATED = `已结算离桌。${UPDATED}`;

/** For test accounts whose shots always catch. */
export const CAPTURE_TEST = '效果测试 · 命中必捕 · 不代表正常概率';
