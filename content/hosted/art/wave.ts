/*
 * Paints two kinds of moving water as still pictures: a curling wave and a wall of foam. Both lay
 * translucent gradients of the given colour first and scatter soft round puffs along the leading
 * edge afterwards, so the foam lies on top. The random source is made anew from a fixed word at
 * each painting.
 */
import { apart, darker, fade, glow, lighter, linear, radial, random, type Colour, type Pen } from '../../kit';
import type { Paint } from '../bundle/rows';

/** Soft foam. */
function puff(pen: Pen, x: number, y: number, size: number): void {
  pen.fillStyle = radial(pen, x, y, size, ['#ffffff', [0.6, '#eafbffd0'], '#c8f0ff00']);
  pen.fillRect(x - size, y - size, size * 2, size * 2);
}

/** A wall of water that rolls to the left, its crest full of foam. Nothing of it reaches the picture's sides. */
export const rollingWave =
  (colour: Colour): Paint =>
  (pen, { w, h }) => {
    const chance = random('wave');
    apart(pen, () => {
      // Squeezes the drawing to the right: x 0 lands at 0.05 of the width while the right end
      // stays, which leaves room for the foam at the front.
      pen.translate(w * 0.05, 0);
      pen.scale(0.95, 1);
      // Traces the outline from the foot up to the curling tip, over the top and down the back.
      // Shift moves the front only, so all layers meet in the lower right corner; lean lowers the
      // tip.
      const crest = (shift: number, lean: number) => {
        pen.beginPath();
        pen.moveTo(w * (0.26 + shift), h);
        pen.bezierCurveTo(w * (0.3 + shift), h * 0.7, w * (0.2 + shift), h * 0.5, w * (0.04 + shift), h * (0.4 + lean));
        pen.bezierCurveTo(w * (0.16 + shift), h * 0.12, w * (0.4 + shift), h * 0.04, w * (0.62 + shift), h * 0.16);
        pen.bezierCurveTo(w * 0.86, h * 0.3, w * 0.96, h * 0.66, w, h);
        pen.closePath();
      };
      for (const [shift, tone, alpha] of [
        [0.07, darker(colour, 0.35), 0.75],
        [0.03, colour, 0.8],
        [0, lighter(colour, 0.35), 0.62],
      ] as const) {
        crest(shift, shift);
        pen.fillStyle = linear(pen, 0, 0, w, h * 0.7, [
          fade(lighter(tone, 0.6), alpha),
          [0.45, fade(tone, alpha)],
          fade(tone, 0),
        ]);
        pen.fill();
      }
      apart(pen, () => {
        // The front layer's outline is traced again as a clip for the streaks. The inner apart
        // ends that clip before the foam, which has to spill over the edge.
        crest(0, 0);
        pen.clip();
        for (let i = 0; i < 12; i++) {
          pen.beginPath();
          pen.arc(w * 0.52, h * 0.76, h * (0.2 + i * 0.046), Math.PI * 1.02, Math.PI * 1.62);
          pen.lineWidth = 3 + (i % 3) * 2;
          pen.strokeStyle = fade('#ffffff', 0.14 + (i % 2) * 0.14);
          pen.stroke();
        }
      });
      // Foam breaks along the edge.
      for (let i = 0; i < 90; i++) {
        // Share 0 is at the tip and 1 lies past the top, and puffs shrink along the way from 1.2
        // to 0.6 of their drawn size.
        const share = chance.next();
        const angle = Math.PI * (1.04 + share * 0.62);
        const x = w * 0.45 + Math.cos(angle) * w * (0.4 + chance.between(-0.03, 0.05));
        const y = h * 0.52 + Math.sin(angle) * h * (0.42 + chance.between(-0.04, 0.05));
        puff(pen, x, y, chance.between(6, 24) * (1.2 - share * 0.6));
      }
      glow(pen, w * 0.3, h * 0.36, h * 0.3, '#ffffff', 0.3);
    });
    // Its back thins out into the sea.
    pen.globalCompositeOperation = 'destination-out';
    // Only the gradient's alpha counts here: nothing is erased at half the width, and everything
    // from 0.97 of it onwards.
    pen.fillStyle = linear(pen, w * 0.5, 0, w * 0.97, 0, ['#00000000', [0.5, '#00000060'], '#000000']);
    pen.fillRect(w * 0.5, 0, w * 0.5, h);
  };

/** A wall of foam and water that a new sea pushes before it, from the upper edge to the lower one. It moves to the left. */
export const foamWall =
  (colour: Colour): Paint =>
  (pen, { w, h }) => {
    const chance = random('foam wall');
    // The edge wanders between 0.16 and 0.44 of the width.
    const front = (y: number) => w * (0.3 + 0.09 * Math.sin(y / 74) + 0.05 * Math.sin(y / 31 + 1));
    // Strips of 3 let each gradient start at the edge's own x, so the bright foam follows its
    // curves.
    for (let y = 0; y < h; y += 3) {
      const x = front(y);
      pen.fillStyle = linear(pen, x, 0, w, 0, [
        fade(lighter(colour, 0.7), 0.95),
        [0.35, fade(colour, 0.7)],
        fade(colour, 0),
      ]);
      pen.fillRect(x, y, w - x, 3);
    }
    for (let i = 0; i < 420; i++) {
      const y = chance.between(0, h);
      const x = front(y) + chance.between(-0.12, 0.26) * w;
      // Spray thrown ahead of the edge is smaller than the foam behind it.
      const size = chance.between(6, 30) * (x < front(y) ? 0.6 : 1);
      puff(pen, x, y, size);
    }
  };
