import { spriteMap } from '../build/sprites';
import { BOX_CLIPS, BOX_PANEL } from './box';
import { FORGE_CLIPS, FORGE_PANEL } from './forge';
import { HOST } from './hostPictures';
import { PIRATE_CLIPS, PIRATE_PANEL } from './pirate';
import type { OriginalPanelTable } from '../records/panel';

/** The chest, pirate and forge panels. */
export const FISHING_HOST_ART = {
  panels: { box: BOX_PANEL, pirate: PIRATE_PANEL, forge: FORGE_PANEL },
  effects: { ...BOX_CLIPS, ...PIRATE_CLIPS, ...FORGE_CLIPS },
  sprites: spriteMap(HOST),
} satisfies OriginalPanelTable;
