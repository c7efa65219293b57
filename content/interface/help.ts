/*
 * Paints the help pages: the board with its tabs, arrows and dots, the table of what fish pay, and
 * framed views of creatures, weapons and buttons. Creatures go through portrait, which fits them
 * into a given box around the pen's origin, so callers move the pen to the box's middle first. It
 * leaves the pen scaled and shifted, and whoever draws on afterwards has to shield the pen.
 */
import { apart, button, caption, CAPTIONS, glow, panel, picture, SKINS, type Canvas, type Pen } from '../kit';
import type { SourcePackSymbol } from '../../v2/src/records/source-pack';
import { creature } from '../creatures/catalogue';
import { boundsOf, trimmed } from '../rig/bounds';
import { drawPosed } from '../rig/posed';
import type { Art } from '../rig/rig';
import type { GunLook } from '../weapons/gun-look';
import { paintBarrel, paintHouse } from '../weapons/gun-paint';
import { arched, DRAGON_SIZE, isDragon } from './dragon';
import { ICONS, type IconName } from './icons';
import type { Theme } from './theme';

export const helpBoard = (theme: Theme, w: number, h: number) =>
  picture(w, h, (pen) => {
    panel(pen, { x: 2, y: 2, w: w - 4, h: h - 4 }, { skin: theme.panel, radius: 34, rim: 9 });
    // Leaves a strip of 206 on the left, enough for a tab of 190, and a margin of 16 on the other
    // three sides.
    panel(pen, { x: 206, y: 16, w: w - 222, h: h - 32 }, { skin: theme.deep, radius: 24, rim: 4 });
  });

export const helpTab = (theme: Theme, chosen: boolean) =>
  picture(190, 60, (pen) =>
    button(pen, { x: 6, y: 5, w: 178, h: 50 }, { skin: chosen ? theme.on : theme.panel, radius: 18, rim: 4 }),
  );

export const helpArrow = (theme: Theme) =>
  picture(54, 96, (pen) => {
    button(pen, { x: 27, y: 20, w: 26, h: 56 }, { skin: theme.on, radius: 11, rim: 3 });
    pen.translate(39, 48);
    // The negative width mirrors the back icon, so that this arrow points the other way.
    pen.scale(-0.55, 0.6);
    ICONS.back(pen);
  });

export const pageDot = (theme: Theme, chosen: boolean) =>
  picture(24, 24, (pen) => {
    // The glow is as wide as the whole picture and has to come before the button, which would
    // otherwise be washed over.
    if (chosen) glow(pen, 12, 12, 12, theme.light, 0.7);
    button(pen, { x: 4, y: 4, w: 16, h: 16 }, { skin: chosen ? theme.on : SKINS.grey, radius: 8, rim: 2 });
  });

/** A resting creature, as large as the box around the pen's origin allows. */
const portrait = (pen: Pen, name: string, w: number, h: number) => {
  // Dragons take another way: their size is a fixed one for the arched pose, and arched centres
  // them itself, so there is nothing to measure.
  if (isDragon(name)) {
    // The smaller ratio wins, so neither side overflows. In a box of 170 by 92 a dragon gets
    // 0.2875 from its height, not 0.32 from its width.
    const size = Math.min(w / DRAGON_SIZE.width, h / DRAGON_SIZE.height);
    pen.scale(size, size);
    return arched(pen, name);
  }
  // No clips are given, as the creature is only measured and drawn at rest.
  const rig = trimmed({ name, frameRate: 24, parts: creature(name, 100).parts, clips: {} });
  const { x, y, width, height } = boundsOf(rig);
  const size = Math.min(w / width, h / height);
  pen.scale(size, size);
  // Brings the middle of the bounds to the origin. It follows the scaling, so the shift counts in
  // the creature's own units.
  pen.translate(-x - width / 2, -y - height / 2);
  drawPosed(pen, rig, undefined);
};

/** Weapon fish pay no coins. */
const prize = ({ kind, payout }: SourcePackSymbol) => {
  // Asked before the payout, so a weapon fish shows these words whatever its payout says. For the
  // rest, a fixed multiple of 50 reads ×50, and a range from 100 to 300 reads ×100-300.
  if (kind === 'weapon') return '免费武器';
  return payout.kind === 'fixed' ? `×${payout.multiple}` : `×${payout.min}-${payout.max}`;
};

/** Four kinds of fish a page, each with its name and what it pays. They stand at the foot of the picture, in its middle. */
export const payTable = (theme: Theme, symbols: readonly SourcePackSymbol[], w: number, h: number): Canvas =>
  picture(w, h, (pen) => {
    // The table is 560 wide and 350 high. With w 690 it moves 65 to the right, and its foot meets
    // the picture's foot.
    pen.translate((w - 560) / 2, h - 350);
    symbols.forEach((symbol, i) => {
      // Two columns, filled row by row: the fourth symbol, i 3, stands at x 284, y 178. A fifth
      // would start at y 350, below the picture, so the caller must split the list into pages of
      // four.
      const box = { x: 6 + (i % 2) * 278, y: 6 + Math.floor(i / 2) * 172, w: 270, h: 164 };
      panel(pen, box, { skin: theme.panel, radius: 18, rim: 3 });
      // Keeps the portrait's scale and shift away from the captions, which are placed in the
      // table's units.
      apart(pen, () => {
        pen.translate(box.x + 135, box.y + 68);
        portrait(pen, symbol.name, 170, 92);
      });
      caption(pen, symbol.name, box.x + 16, box.y + 144, { size: 20, ...CAPTIONS.white, align: 'left' });
      caption(pen, prize(symbol), box.x + 256, box.y + 143, { size: 28, ...CAPTIONS.gold, align: 'right' });
    });
  });

/** A framed view of a creature, for the pages about features. */
export const featureCreature = (theme: Theme, name: string, w: number, h: number): Canvas =>
  picture(w, h, (pen) => {
    panel(pen, { x: 2, y: 2, w: w - 4, h: h - 4 }, { skin: theme.panel, radius: 20, rim: 4 });
    pen.translate(w / 2, h / 2);
    glow(pen, 0, 0, Math.min(w, h) * 0.48, theme.light, 0.5);
    portrait(pen, name, w * 0.78, h * 0.74);
  });

/**
 * Fits a thing made of several pictures into a frame by its height alone: 84 % of h, however wide
 * it is. It needs at least one part, since the extremes of an empty list are infinite and leave no
 * usable scale.
 */
export const featureThing = (theme: Theme, parts: readonly Art[], w: number, h: number): Canvas =>
  picture(w, h, (pen) => {
    panel(pen, { x: 2, y: 2, w: w - 4, h: h - 4 }, { skin: theme.panel, radius: 20, rim: 4 });
    const top = Math.min(...parts.map(({ y }) => y));
    const foot = Math.max(...parts.map((part) => part.y + part.h));
    const scale = (h * 0.84) / (foot - top);
    pen.translate(w / 2, h / 2);
    glow(pen, 0, 0, Math.min(w, h) * 0.48, theme.light, 0.5);
    pen.scale(scale, scale);
    // Only the height is centred. Across, the parts keep their own x around the frame's middle.
    pen.translate(0, -(top + foot) / 2);
    // List order is drawing order: later parts cover earlier ones.
    for (const part of parts) pen.drawImage(part.image, part.x, part.y, part.w, part.h);
  });

export const featureGun = (theme: Theme, look: GunLook, w: number, h: number): Canvas =>
  picture(w, h, (pen) => {
    panel(pen, { x: 2, y: 2, w: w - 4, h: h - 4 }, { skin: theme.panel, radius: 20, rim: 4 });
    pen.translate(w / 2, h * 0.66);
    // The gun is drawn in units of which 128 fill the height, so h 256 doubles it.
    pen.scale(h / 128, h / 128);
    glow(pen, 0, -20, 50, theme.light, 0.5);
    paintBarrel(pen, look);
    paintHouse(pen, look);
  });

/** Buttons at the places beside which the client writes their names. */
export const interfacePage = (
  theme: Theme,
  icons: readonly (readonly [icon: IconName | GunLook, x: number, y: number])[],
): Canvas =>
  picture(690, 490, (pen) => {
    // Positions are the middles of the buttons, in the pixels of the 690 by 490 page.
    for (const [icon, x, y] of icons) {
      apart(pen, () => {
        pen.translate(x, y);
        glow(pen, 0, 0, 36, theme.light, 0.4);
        button(pen, { x: -27, y: -27, w: 54, h: 54 }, { skin: theme.off, radius: 27, rim: 4 });
        // A string names an icon, anything else is the look of a gun, drawn in the icon's place.
        if (typeof icon === 'string') {
          pen.scale(0.62, 0.62);
          ICONS[icon](pen);
        } else {
          // Moved down before the scaling, so the 12 are full page pixels and not halved.
          pen.translate(0, 12);
          pen.scale(0.5, 0.5);
          paintBarrel(pen, icon);
          paintHouse(pen, icon);
        }
      });
    }
  });
