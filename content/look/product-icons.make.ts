import { PRODUCTS, type Product } from '../../v2/config/products';
import { caption, downwards, glow, linear, picture, type Box, type Colour, type Output, type Pen } from '../kit';
import { ICON_SCENES, type IconScene } from './product-scenes';
import { sea } from './sea';

/** Icons are drawn this much larger and then reduced. */
const FINE = 4;

/** The hall cuts an icon to its card and draws this corner again whole, so a tab lies exactly here. */
const TAB: Box = { x: 0, y: 14, w: 56, h: 20 };

const TABS: Readonly<Record<Product['family'], readonly [text: string, top: Colour, bottom: Colour] | undefined>> = {
  vosk: ['经典', '#ff8d5c', '#c4261d'],
  pym: ['热门', '#ffb238', '#d4520a'],
  corvo: ['远征', '#58c8ff', '#1257b8'],
  marl: ['奇遇', '#c58bff', '#5a22b0'],
  m7011: undefined,
};

function tab(pen: Pen, family: Product['family']): void {
  const style = TABS[family];
  if (!style) return;
  const [text, top, bottom] = style;
  // Full to its corners: whatever showed through there would not match the card beneath.
  pen.fillStyle = downwards(pen, TAB, ['#fff0b4', '#f0a428']);
  pen.fillRect(TAB.x, TAB.y, TAB.w, TAB.h);
  pen.fillStyle = downwards(pen, TAB, [top, bottom]);
  pen.fillRect(TAB.x, TAB.y + 1.4, TAB.w - 1.6, TAB.h - 2.8);
  pen.fillStyle = '#ffffff38';
  pen.fillRect(TAB.x, TAB.y + 1.4, TAB.w - 1.6, TAB.h * 0.38);
  caption(pen, text, 27, 24, { size: 13.5, weight: 900, fill: ['#ffffff'], outline: '#3a0a00', outlineWidth: 0.9 });
}

function scene(pen: Pen, box: Box, { water, light, corals, hero, behind }: IconScene, seed: string): void {
  sea(pen, box, {
    seed,
    water,
    light,
    glare: 0.5,
    growth: 0.5,
    ridges: 2,
    bubbles: 7,
    ground: 0.26,
    ...(corals && { corals }),
  });
  behind?.(pen, box);
  glow(pen, box.w * 0.53, box.h * 0.45, box.h * 0.56, light, 0.4);
  hero(pen, box);
  pen.fillStyle = linear(pen, 0, box.h * 0.72, 0, box.h, ['#00102000', '#001020a0']);
  pen.fillRect(0, box.h * 0.72, box.w, box.h * 0.28);
}

/** The products' icons, 149 x 111; the last one is shown whole and is larger. */
export function make(output: Output): void {
  for (const { id, icon, family } of PRODUCTS) {
    const whole = family === 'm7011';
    const box = whole ? { x: 0, y: 0, w: 146, h: 136 } : { x: 0, y: 0, w: 149, h: 111 };
    const fine = picture(box.w * FINE, box.h * FINE, (pen) => {
      pen.scale(FINE, FINE);
      if (whole) {
        pen.beginPath();
        pen.roundRect(0, 0, box.w, box.h, 12);
        pen.clip();
      }
      scene(pen, box, ICON_SCENES[id], icon);
      tab(pen, family);
    });
    const small = picture(box.w, box.h, (pen) => {
      pen.imageSmoothingQuality = 'high';
      pen.drawImage(fine, 0, 0, box.w, box.h);
    });
    output.image(icon, small);
  }
}
