import { clipMap } from '../build/nodes';
import { spriteMap } from '../build/sprites';
import type { OriginalLookTable } from '../records/look';
import { CLIPS } from './clips';
import { DIALOG } from './dialog';
import { BUTTON_SKIN, FRAME, WEAPONS } from './pictures';
import { SKIN } from './skin';

/** The weapon dialog. Its equip button's picture is the background of every standard button. */
export const FISHING_ORIGINAL_WEAPONS: OriginalLookTable<'dialog' | 'skin'> = {
  trees: { dialog: DIALOG, skin: SKIN },
  sprites: spriteMap({ BUTTON_SKIN }, FRAME, WEAPONS),
  bindings: {},
  animations: clipMap(CLIPS),
};
