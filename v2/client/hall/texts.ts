/** What the hall says, in the browser and wherever the app says the same. What a failure's code means: `main/player-texts.ts`. */

export const CHOOSE_GAME = '选 择 捕 鱼';
export const SWITCH_ACCOUNT = '切换账号';
export const BACK_TO_HALL = '返回大厅';
export const PREVIOUS_PAGE = '上一页';
export const NEXT_PAGE = '下一页';
export const NOT_OPEN = '暂未开放';
/** On the card of a game that a browser can't show. */
export const IN_APP_ALONE = '仅限手机应用';
/** A button's name for whoever can't see what it lies on. */
export const captionOf = (name: string, words: string): string => `${name} · ${words}`;

// Profile
export const PROFILE = '个人信息';
export const playerId = (id: string): string => `玩家 ID：${id}`;
export const purse = (coins: string): string => `捕鱼金币：${coins}`;

// Choice of a room
export const CHOOSE_TIER = '选择场次';
export const ENTER = '进入';
export const MINIMUM = '入场金币';
export const betRange = (bets: string): string => `炮倍 ${bets}`;
export const seats = (players: number): string => `最多 ${players} 人同桌`;
/** The fifth family's halls, where the server doesn't name them. */
export const HALL_NAMES = ['欢乐厅', '富豪厅', 'VIP厅'];
export const READING_TIERS = { title: '正在读取最新场次', line: '正在读取入场金币和可选炮倍…' };
export const READING_ROOM = { title: '正在读取最新鱼场', line: '正在读取入场金币和可用炮台…' };

// Why a room can't be entered
export const PLAYER_CHANGED = '大厅账号状态已变化';
export const LOGIN_ANEW = `${PLAYER_CHANGED}，请重新登录`;
export const NOT_PUBLISHED = '该游戏尚未完成发布';
export const tiersNotPublished = (game: string): string => `${game}场次尚未发布完成`;
export const gameNotOpen = (game: string): string => `${game}${NOT_OPEN}`;
export const noSingleRoom = (game: string): string => `${gameNotOpen(game)}（尚未配置单场）`;
export const NO_ROOMS = '当前鱼场尚未配置可进入的场次';
export const ROOM_CLOSED = '当前鱼场已关闭';
export const TIER_NOT_OPEN = `场次${NOT_OPEN}`;
export const TIER_CHANGED = '场次参数已变化，请返回重新选择';
export const NO_CANNON = '没有可用于该鱼场的炮台';
export const CANNON_MISFIT = '当前炮台不适用于该鱼场';
export const tooFewCoins = (minimum: string): string => `入场金币不足，需要至少 ${minimum} 金币`;
