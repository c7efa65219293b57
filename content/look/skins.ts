/*
 * Paints the backgrounds of dialogs, buttons and plates in layers: a filled shape first, then
 * gloss or shade, and the rim at the end so that it covers the edges below. Shapes are laid down
 * as the pen's current path, so a style and a fill, stroke or clip must follow before the next
 * path begins. Most edge widths and radii are fixed numbers and do not grow with the box.
 */
import {
  apart,
  bevel,
  button,
  downwards,
  fade,
  glow,
  inset,
  linear,
  roundBox,
  shadowed,
  type Box,
  type Colour,
  type Pen,
} from '../kit';

const GOLD: Colour = '#f2b63a';
/**
 * Shared by the panel and the upper corners of its title. Both are inset by 1, so their outlines
 * match when the title lies along the panel's top.
 */
const FRAME_RADIUS = 26;

/** The light board of every dialog: a gold rim, a deep blue frame, and a pale surface for dark text. */
export function dialogPanel(pen: Pen, box: Box): void {
  const frame = inset(box, 1);
  roundBox(pen, frame, FRAME_RADIUS);
  pen.fillStyle = downwards(pen, frame, ['#2b7fd0', [0.5, '#14549c'], '#0a2f66']);
  pen.fill();
  bevel(pen, frame, FRAME_RADIUS, 5, GOLD);
  const surface = inset(frame, 17);
  shadowed(pen, { colour: '#00102ecc', blur: 5 }, () => {
    roundBox(pen, surface, 12);
    pen.fillStyle = '#bfe3f7';
    pen.fill();
  });
  // Covers the flat shape just painted, which was there to cast the shadow; what remains of it is
  // the dark blur around the edge.
  roundBox(pen, surface, 12);
  pen.fillStyle = downwards(pen, surface, ['#f4fbff', [0.45, '#dcf1fc'], '#b3dcf3']);
  pen.fill();
  apart(pen, () => {
    pen.lineWidth = 1.5;
    pen.strokeStyle = '#ffffffd0';
    roundBox(pen, inset(surface, 1), 11);
    pen.stroke();
    pen.strokeStyle = fade(GOLD, 0.75);
    roundBox(pen, inset(surface, -1.5), 13);
    pen.stroke();
  });
}

/** The dialog's title strip, with a wave scroll at either end of the part that stretches. */
export function dialogTitle(pen: Pen, box: Box): void {
  const strip = inset(box, 1);
  apart(pen, () => {
    pen.beginPath();
    pen.roundRect(strip.x, strip.y, strip.w, strip.h, [FRAME_RADIUS, FRAME_RADIUS, 8, 8]);
    pen.clip();
    // The stops at 0.46 and 0.5 lie close together, which gives a visible break across the middle,
    // like polished glass.
    pen.fillStyle = downwards(pen, strip, ['#4bb4ff', [0.46, '#1a6fd0'], [0.5, '#0f58b4'], '#08336f']);
    pen.fillRect(strip.x, strip.y, strip.w, strip.h);
    const gloss = { x: strip.x, y: strip.y + 5, w: strip.w, h: strip.h * 0.36 };
    pen.fillStyle = downwards(pen, gloss, ['#ffffff8c', '#ffffff10']);
    pen.fillRect(gloss.x, gloss.y, gloss.w, gloss.h);
    for (const side of [1, -1]) {
      apart(pen, () => {
        // For side -1 the origin is the right edge and x runs leftwards, so the same call draws a
        // mirrored scroll. The innermost wave is centred 152 from its edge; in a box narrower than
        // 304 the two sets would cross.
        pen.translate(side > 0 ? box.x : box.x + box.w, box.y);
        pen.scale(side, 1);
        waveScroll(pen, 136, box.h * 0.55);
      });
    }
  });
  // The path lies 2.5 inside the strip, so a stroke 5 wide ends exactly on the strip's edge.
  pen.beginPath();
  pen.roundRect(strip.x + 2.5, strip.y + 2.5, strip.w - 5, strip.h - 5, [FRAME_RADIUS - 2, FRAME_RADIUS - 2, 7, 7]);
  pen.lineWidth = 5;
  pen.strokeStyle = downwards(pen, strip, ['#fff3b0', [0.3, '#f4bb45'], [0.6, '#a8650f'], '#ffd86e']);
  pen.stroke();
}

/** Three curling waves that grow smaller towards the middle. */
function waveScroll(pen: Pen, x: number, y: number): void {
  // Alpha, cap and colour are changed here and not put back, which is why the caller wraps this in
  // `apart`.
  pen.strokeStyle = '#ffe9a0';
  pen.lineCap = 'round';
  [1, 0.72, 0.5].forEach((size, index) => {
    const centre = x - 34 + [0, 30, 50][index]!;
    pen.globalAlpha = 0.9 - index * 0.22;
    pen.lineWidth = 4.2 * size;
    pen.beginPath();
    // Traces a spiral of about one and a quarter turns whose radius shrinks to 28%. On an empty
    // path the first `lineTo` only sets the starting point.
    for (let turn = 0; turn <= 1; turn += 0.04) {
      const angle = Math.PI * (1.02 - turn * 2.55);
      const radius = 15 * size * (1 - turn * 0.72);
      pen.lineTo(centre + Math.cos(angle) * radius, y - Math.sin(angle) * radius);
    }
    pen.stroke();
  });
}

/** A round red button with a white cross. */
export function closeButton(pen: Pen, box: Box): void {
  const disc = inset(box, 2);
  button(pen, disc, { skin: { top: '#ff8a66', bottom: '#b3121f', frame: '#ffcf5e' }, rim: 5 });
  // The centre comes from width and height alone, so the box has to start at the origin.
  const [x, y, arm] = [box.w / 2, box.h / 2, box.w * 0.15];
  const cross = (colour: Colour, width: number, drop: number) => {
    pen.strokeStyle = colour;
    pen.lineWidth = width;
    pen.beginPath();
    pen.moveTo(x - arm, y - arm + drop);
    pen.lineTo(x + arm, y + arm + drop);
    pen.moveTo(x + arm, y - arm + drop);
    pen.lineTo(x - arm, y + arm + drop);
    pen.stroke();
  };
  // The wider, darker cross goes first and 2 lower, to show as a shadow beneath the white one.
  cross('#6d0712b0', 10, 2);
  cross('#ffffff', 7, 0);
}

/** The light gold background of every standard button. Its corners keep their shape in any size. */
export function buttonSkin(pen: Pen, box: Box): void {
  const radius = 17;
  const face = inset(box, 4);
  roundBox(pen, inset(box, 1), radius);
  pen.fillStyle = downwards(pen, face, ['#fff4c2', [0.3, '#ffe07a'], [0.62, '#fcbf3d'], '#e88c14']);
  pen.fill();
  apart(pen, () => {
    roundBox(pen, face, radius - 3);
    pen.clip();
    const gloss = { x: face.x + 5, y: face.y + 3, w: face.w - 10, h: 13 };
    pen.fillStyle = downwards(pen, gloss, ['#ffffffe6', '#ffffff30']);
    roundBox(pen, gloss, 8);
    pen.fill();
    // The shade is 18 high and stops 4 above the bottom, level with the lower edge of `face`. Like
    // the gloss, it keeps its height when the button is stretched.
    pen.fillStyle = downwards(pen, { y: box.h - 22, h: 18 }, ['#c25e0000', '#a9480055']);
    pen.fillRect(0, box.h - 22, box.w, 18);
  });
  bevel(pen, inset(box, 0.5), radius, 3.5, '#e08a1c');
}

/** A dark glass plate for amounts and names, rounded at its ends. */
export function glassPlate(pen: Pen, box: Box, rim = 2.5): void {
  const radius = box.h / 2;
  const plate = inset(box, 1);
  roundBox(pen, plate, radius);
  pen.fillStyle = downwards(pen, plate, ['#02142ff0', [0.5, '#08305ce8'], '#0e4a86f0']);
  pen.fill();
  apart(pen, () => {
    roundBox(pen, plate, radius);
    pen.clip();
    // Above 62% of the height the gradient stays at its transparent first colour, so filling the
    // whole plate lightens just the lower part.
    pen.fillStyle = linear(pen, 0, box.h * 0.62, 0, box.h, ['#4fc3ff00', '#6fd6ff5c']);
    pen.fillRect(0, 0, box.w, box.h);
  });
  bevel(pen, plate, radius, rim, '#e9ad3c');
}

/** A round light behind something that matters. */
export const halo = (pen: Pen, box: Box, colour: Colour = '#ffe9a0'): void =>
  glow(pen, box.x + box.w / 2, box.y + box.h / 2, Math.min(box.w, box.h) / 2, colour, 0.9);
