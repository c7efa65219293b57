/*
 * Lists the parts of two round menu buttons as flat rows instead of nested trees; a row finds its
 * parent by number, and -1 marks the top.
 */
import type { OriginalMenuNode } from '../records/panel';
import type { RecoveredSpriteFrame } from '../records/sprite';
import { PLAYER } from './playerPictures';

/**
 * Centres the part on its place and scales both axes alike: an icon of 96 by 100 at 0.8 shows as
 * 76.8 by 80 and so fits the plate of 88.
 */
const entry = (
  id: number,
  name: string,
  parent: number,
  [x, y]: readonly [number, number],
  [w, h]: readonly [number, number],
  picture: RecoveredSpriteFrame,
  scale = 1,
): OriginalMenuNode => ({ id, name, parent, x, y, w, h, ax: 0.5, ay: 0.5, sx: scale, sy: scale, frame: picture.uuid });

/** The room's round menu buttons: a plate, an icon and a marker for news. */
export const MENUS = {
  tskEnter: [
    entry(172, 'tskEnter', -1, [0, 0], [88, 88], PLAYER.zdjmicongrounding),
    entry(173, 'renwu', 172, [0, 2], [96, 100], PLAYER.renwu, 0.8),
    entry(176, 'mission', 172, [30, -30], [29, 29], PLAYER.tishidian),
  ],
  wpEnter: [
    entry(233, 'wpEnter', -1, [0, 0], [88, 88], PLAYER.zdjmicongrounding),
    entry(242, 'pro', 233, [0, 0], [80, 80], PLAYER.jjjindutiao_4),
    entry(245, 'title', 233, [0, 3], [96, 100], PLAYER.wuqi, 0.8),
    entry(248, 'tishidian', 233, [30, -30], [29, 29], PLAYER.tishidian),
  ],
} satisfies Record<string, readonly OriginalMenuNode[]>;
