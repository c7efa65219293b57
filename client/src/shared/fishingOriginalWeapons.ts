import { clipMap } from './build/nodes';
import { spriteMap } from './build/sprites';
import type { OriginalLookTable } from './records/look';
import { CLIPS } from './weapons/clips';
import { DIALOG } from './weapons/dialog';
import { BUTTON_SKIN, FRAME, WEAPONS } from './weapons/pictures';
import { SKIN } from './weapons/skin';

/** The weapon dialog. Its equip button's picture is the background of every standard button. */
export const FISHING_ORIGINAL_WEAPONS: OriginalLookTable<'dialog' | 'skin'> = {
  trees: { dialog: DIALOG, skin: SKIN },
  sprites: spriteMap({ BUTTON_SKIN }, FRAME, WEAPONS),
  bindings: {},
  animations: clipMap(CLIPS),
};
