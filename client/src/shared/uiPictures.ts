import { picture, type Trim } from './build/sprites';
import type { RecoveredSpriteFrame } from './records/sprite';

/** A picture with an image of its own, named after it, in a folder of the panels' art. */
export function panelPicture(
  folder: string,
  name: string,
  size: readonly [width: number, height: number],
  trim: Trim = {},
): RecoveredSpriteFrame {
  const url = `fishing/host-original/${folder}/${name}.png`;
  return picture({ set: 'ui', name, url, size, origin: 'original-host-prefab', ...trim });
}

const COMMON = 'res/images/common/ui';

/** The pictures that hall, dialogs and panels have in common. */
export const UI = {
  close3: panelPicture(COMMON, 'close3', [65, 65]),
  shangchenggrounding: panelPicture(COMMON, 'shangchenggrounding', [61, 587]),
  btdk_2: panelPicture(COMMON, 'btdk_2', [522, 74]),
  grounding29: panelPicture(COMMON, 'grounding29', [170, 74]),
  grounding43: panelPicture(COMMON, 'grounding43', [118, 118], { at: [1, 2], raw: [121, 122], offset: [-0.5, 0] }),
  yu0: panelPicture(COMMON, 'yu0', [81, 86]),
  tydk1: panelPicture(COMMON, 'tydk1', [78, 70]),
};
