import { spriteMap } from '../build/sprites';
import { AWARD_CLIPS, AWARD_PANEL } from './award';
import { MENUS } from './menus';
import { PLAYER_PANEL } from './player';
import { PLAYER } from './playerPictures';
import type { OriginalPanelTable } from '../records/panel';

/** The player's panels and the menu entries of a room. */
export const FISHING_PLAYER_UI = {
  panels: { player: PLAYER_PANEL, award: AWARD_PANEL },
  effects: AWARD_CLIPS,
  sprites: spriteMap(PLAYER),
  menu: MENUS,
} satisfies OriginalPanelTable & { menu: unknown };
