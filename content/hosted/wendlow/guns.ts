/*
 * Paints a picture of barrel and cap for each weapon and names it by the weapon's place in the
 * list, so reordering the list reassigns the pictures.
 */
import { cannonBarrel, cannonCap } from '../art/cannon';
import { pictures, type Paint, type Row } from '../bundle/rows';
import type { Weapon } from '../game/look';

/** Barrel and cap in one picture, turned about its middle. */
const gun =
  ({ look }: Weapon): Paint =>
  (pen, { w, h }) => {
    // Undoes the barrel's shift, since the cap is placed from the corner too. At 150 by 300 the
    // barrel spans y 4 to 130 and the cap starts at 94, covering its lower end.
    pen.save();
    pen.translate(w / 2 - 52, 4);
    cannonBarrel(look)(pen, { x: 0, y: 0, w: 104, h: 126 });
    pen.restore();
    pen.translate(w / 2 - 68, h / 2 - 56);
    cannonCap(look)(pen, { x: 0, y: 0, w: 136, h: 112 });
  };

export const guns = (weapons: readonly Weapon[]): Row[] =>
  pictures(
    'texture/WendlowUI',
    Object.fromEntries(weapons.map((weapon, i) => [`pic_fort_lv0${i + 1}_gun`, [150, 300, gun(weapon)]])),
  );
