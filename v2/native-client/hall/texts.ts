/** What the app's hall says of its own. What the browser says too: `v2/client/hall/texts.ts`. */

import { READING_ROOM } from '../../client/hall/texts';

export const READING_ROOMS = `${READING_ROOM.title}…`;
export const NO_ROOMS = '该游戏暂无开放场次';
export const LOGGING_OUT = '正在退出登录…';
export const IN_BROWSER_ALONE = '该游戏只在浏览器中开放，请先玩其他游戏。';
/** For a game that the server doesn't name. */
export const SOME_GAME = '捕鱼';
