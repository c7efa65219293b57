import { apart, fade, glow, linear, picture, radial, random, type Colour, type Pen } from '../kit';
import { painted } from '../rig/painted';
import type { Rig } from '../rig/rig';

/** One bubble. It is shown small: its rim and its light are broad. */
export const bubblePicture = () =>
  picture(64, 64, (pen) => {
    pen.fillStyle = radial(pen, 32, 34, 30, ['#ffffff14', [0.6, '#dff8ff30'], [0.88, '#e8fbffb8'], [1, '#ffffff00']]);
    pen.fillRect(0, 0, 64, 64);
    pen.beginPath();
    pen.arc(32, 32, 26, 0, 7);
    pen.lineWidth = 4.5;
    pen.strokeStyle = '#f4fdffd8';
    pen.stroke();
    for (const [x, y, w, h, turn, colour] of [
      [23, 21, 10, 6.5, -0.7, '#ffffff'],
      [42, 45, 5, 3, -0.7, '#ffffffb0'],
    ] as const) {
      pen.beginPath();
      pen.ellipse(x, y, w, h, turn, 0, 7);
      pen.fillStyle = colour;
      pen.fill();
    }
  });

interface Ray {
  /** Where it enters the picture, and how much further to the right it ends. */
  readonly x: number;
  readonly lean: number;
  readonly width: number;
  /** By how many widths its foot reaches to the right. */
  readonly spread: number;
  readonly foot: number;
}

/** One ray of the sun, which fades on its way down. */
export function sunRay(pen: Pen, { x, lean, width, spread, foot }: Ray, light: Colour, bright: number): void {
  pen.beginPath();
  pen.moveTo(x, -40);
  pen.lineTo(x + width * 0.5, -40);
  pen.lineTo(x + lean + width * spread, foot);
  pen.lineTo(x + lean - width, foot);
  pen.closePath();
  pen.fillStyle = linear(pen, 0, 0, 0, foot, [fade(light, bright), [0.5, fade(light, bright * 0.5)], fade(light, 0)]);
  pen.fill();
}

function star(pen: Pen, x: number, y: number, size: number, colour: Colour, alpha: number): void {
  if (alpha <= 0.02) return;
  apart(pen, () => {
    pen.globalAlpha = alpha;
    glow(pen, x, y, size * 1.3, colour, 0.4);
    pen.beginPath();
    for (let i = 0; i < 8; i++) {
      const far = i % 2 ? size * 0.13 : size * (i % 4 ? 0.62 : 1);
      pen.lineTo(x + Math.sin((i * Math.PI) / 4) * far, y - Math.cos((i * Math.PI) / 4) * far);
    }
    pen.closePath();
    pen.fillStyle = '#ffffff';
    pen.fill();
  });
}

/** Ice dust that catches the light: a glimmer wanders through it and goes out. */
export function glimmer(colours: readonly Colour[]): Rig {
  return painted('Glimmer', [-92, -92, 184, 184], {
    shine: {
      frames: 22,
      paint(pen, share) {
        const chance = random('glimmer');
        const swell = Math.sin(share * Math.PI);
        glow(pen, (share - 0.5) * 40, 0, 86, colours[0]!, 0.2 * swell);
        for (let i = 0; i < 17; i++) {
          const angle = chance.between(0, 7);
          const far = 76 * Math.sqrt(chance.next());
          const [x, y] = [Math.cos(angle) * far, Math.sin(angle) * far];
          // Each lights up when the glimmer passes it, from the left to the right.
          const at = 0.14 + 0.6 * ((x + 76) / 152) + chance.between(-0.08, 0.08);
          const near = Math.max(0, 1 - Math.abs(share - at) / 0.2);
          star(pen, x, y - 12 * share, chance.between(6, 17), chance.pick(colours), near * near * (3 - 2 * near));
        }
      },
    },
  });
}
