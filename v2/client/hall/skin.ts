import { recoveredTexture } from '../../../client/src/fishing/clips/RecoveredTextureCache';
import { FISHING_ORIGINAL_HALL } from '../../../client/src/shared/hall/fishingOriginalHall';
import type { SpriteMap } from '../../../client/src/shared/records/sprite';
import { SPRITE_IDS } from '../../../client/src/shared/spriteIds';
import { FISHING_ORIGINAL_WEAPONS } from '../../../client/src/shared/weapons/fishingOriginalWeapons';
import { fishingAudio } from '../../../client/src/sound/FishingOriginalAudio';
import { ActionButton } from '../../../client/src/ui/Theme';
import type { SceneNode } from '../../../engine/index';

/** Text on the dialogs' light board. */
export const DIALOG_INK = '#194b70';
const BUTTON_INK = '#5a2d06';

/** Draws a picture of the first-generation look; its border keeps its width. False while it isn't loaded. */
export function frame(
  node: SceneNode,
  key: string,
  x: number,
  y: number,
  width: number,
  height: number,
  library: { readonly sprites: SpriteMap } = FISHING_ORIGINAL_HALL,
): boolean {
  const sprite = library.sprites[key];
  const texture = sprite && recoveredTexture(sprite);
  if (!texture) return false;
  const { border, rotated } = sprite;
  if (border?.some((inset) => inset > 0) && !rotated) node.draw.nineSlice(texture, border, x, y, width, height);
  else node.draw.image(texture, x, y, width, height);
  return true;
}

/** A button in the first-generation look, with its sound. Without the art it is a plain one. */
export function originalButton(
  parent: SceneNode,
  caption: string,
  x: number,
  y: number,
  width: number,
  run: () => void,
  height = 56,
): ActionButton {
  const press = () => {
    fishingAudio.click();
    run();
  };
  const button = new ActionButton(parent, caption, x, y, width, press, true, height);
  const sprite = FISHING_ORIGINAL_WEAPONS.sprites[SPRITE_IDS.buttonSkin];
  if (sprite && recoveredTexture(sprite)) {
    button.node.draw.clear();
    frame(button.node, SPRITE_IDS.buttonSkin, 0, 0, width, height, FISHING_ORIGINAL_WEAPONS);
  }
  button.label.restyle({ bold: true, color: BUTTON_INK });
  return button;
}
