/*
 * Draws the lettering of the bowl bonus: three headlines and the large multiplier signs. Each sign
 * is layered from back to front as a soft glow, the text with a coloured halo, the same text with
 * a dark shadow, and two glints.
 */
import { caption, glow, picture, shadowed, type Canvas, type Colour, type Stops } from '../../kit';
import { glint } from '../../creatures/volume';
import { headline } from '../shapes';

export const bowlWords = () => headline('聚宝连连', 76);
export const ingotWords = () => headline('元宝三选一', 40);
export const multiplierWords = () => headline('幸运倍数', 36);

const LOOKS: Readonly<Record<number, readonly [fill: Stops, line: Colour, light: Colour]>> = {
  3: [['#f2fcff', '#7fd4ff', '#2a86e0', '#a0e4ff'], '#06264d', '#3ab0ff'],
  7: [['#fffbe0', '#ffe27a', '#f5a623', '#ffd76a'], '#5a2600', '#ffb52a'],
  10: [['#fff0ff', '#ff9ae8', '#c42ae0', '#ffb0f0'], '#3a0650', '#e04aff'],
};

/** What rolls by in the window, and stays. */
export function multiplier(times: number): Canvas {
  // Works for 3, 7 and 10; another number has no look, and taking undefined apart throws.
  const [fill, outline, light] = LOOKS[times]!;
  return picture(400, 280, (pen) => {
    glow(pen, 200, 140, 116, light, 0.7);
    const style = { size: 164, weight: 900, fill, outline, outlineWidth: 12, maxWidth: 370 } as const;
    // A text carries one shadow at a time, so it is painted twice, with the same style to make
    // both lie exactly on each other.
    shadowed(pen, { colour: light, blur: 22 }, () => caption(pen, `×${times}`, 200, 140, style));
    caption(pen, `×${times}`, 200, 140, { ...style, shadow: { colour: '#000000b0', blur: 8, y: 6 } });
    glint(pen, 92, 70, 20);
    glint(pen, 318, 196, 15);
  });
}
