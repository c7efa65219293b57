/*
 * Builds two lucky creatures, a clam and a toad, each as a list of parts from back to front plus
 * the motions of its idle clip. Both work in design units and derive one scale from the wanted
 * width, which also has to go into any distance in the motions. A motion finds its part by name,
 * and a part without one, such as the clam's lower half or the toad's gold, stands still.
 */
import { glow, type Pen } from '../../kit';
import { both, breathe, drift, keys, swing } from '../../rig/motion';
import { at, scaledArt, type Creature } from '../creature';
import { flip, trace, type Spot } from '../curve';
import { paintEye } from '../fish/fish-paint';
import { coin, gold } from '../gold';
import { glint, oval, stroke, tube, volume } from '../volume';

/** A giant clam whose pearl hatches a dragon's glow. */
export function clam(width: number): Creature {
  // The design is about 130 wide, so a width of 260 gives a scale of 2.
  const scale = width / 130;
  const draw = scaledArt(scale);
  // Draws either half from one outline: 1 gives the upper shell and -1 turns all heights over for
  // the lower one.
  const half = (up: number) => (pen: Pen) => {
    // Eleven points from -58 to 58 make the wavy lip: odd ones reach 6 towards the other half,
    // even ones draw back by 3.
    const rim: Spot[] = Array.from({ length: 11 }, (_, i) => [-58 + i * 11.6, i % 2 ? 6 * up : -3 * up]);
    // Runs from right to left, taking over where the rim ends, so that the two lists joined form
    // one loop that does not cross itself.
    const back: Spot[] = [
      [57, -17 * up],
      [38, -35 * up],
      [0, -43 * up],
      [-38, -35 * up],
      [-57, -17 * up],
    ];
    volume(pen, [...rim, ...back], '#7b5bd6', {
      marks: (inner) => {
        // Nine ribs fan out from a single point beyond the hinge, at 64 where the shell ends at
        // 43, and land 13 apart along the lip.
        for (let i = 0; i < 9; i++) {
          const x = -52 + i * 13;
          stroke(
            inner,
            [
              [0, -64 * up],
              [x * 0.7, -34 * up],
              [x, 6 * up],
            ],
            3,
            i % 2 ? '#c9b6ff90' : '#3f2a8fb0',
          );
        }
      },
    });
  };
  // Opens until 0.3, holds until 0.7 and closes by the end of the clip. The lift of 8 goes along
  // with the turn, so that the shell rises off the pearl instead of only tipping.
  const open: (lean: number) => ReturnType<typeof keys> = (lean) =>
    keys([0, {}], [0.3, { turn: lean, y: -8 * scale }], [0.7, { turn: lean, y: -8 * scale }], [1, {}]);
  // The upper shell comes last because it has to cover the top of the pearl; the glow sits behind
  // the pearl and shares its place.
  return {
    parts: [
      { name: 'Lower', at: at(scale, 0, 19), art: draw(-66, -14, 132, 80, half(-1)) },
      {
        name: 'Flesh',
        at: at(scale, 0, 17),
        art: draw(-54, -14, 108, 28, (pen) =>
          volume(pen, trace('-50,0 -30,-9 0,-7 30,-9 50,0 30,9 0,11 -30,9'), '#ff9db8'),
        ),
      },
      {
        name: 'Glow',
        at: at(scale, 0, -4),
        add: true,
        art: draw(-62, -62, 124, 124, (pen) => glow(pen, 0, 0, 60, '#5fe0ff', 0.8)),
      },
      {
        name: 'Pearl',
        at: at(scale, 0, -4),
        art: draw(-28, -28, 56, 56, (pen) => {
          volume(pen, oval(0, 0, 24, 24), '#d9f4ff', { gloss: 1, line: '#234a7a' });
          // The coil ends up on the pearl's face, and the small eye after it sits on the coil's
          // upper bend.
          tube(pen, trace('-13,6 -8,-9 5,-11 9,-1 0,4 -3,11 9,13'), 4.6, '#2fa8e0');
          paintEye(pen, { at: [5, -12], size: 2, iris: '#ff3a2a' }, { line: '#0c3a5a' });
          glint(pen, -9, -12, 8);
        }),
      },
      { name: 'Upper', at: at(scale, 0, -22), art: draw(-66, -66, 132, 80, half(1)) },
    ],
    swim: {
      Upper: open(-9),
      Glow: breathe(0.18),
      Pearl: both(breathe(0.03, { times: 2 }), drift(0, 1.5 * scale)),
      Flesh: breathe(0.04),
    },
  };
}

/** The three-legged toad that brings money, a coin in its mouth. */
export function toad(width: number): Creature {
  // The gold underneath sets the measure here: it is 146 wide in a design of 150.
  const scale = width / 150;
  const draw = scaledArt(scale);
  // One drawing for both legs, mirrored by the side.
  const leg = (side: number) =>
    draw(-44, -34, 88, 68, (pen) => {
      volume(pen, flip(side, '2,-22 26,-24 34,-4 22,14 4,12'), '#f2a51a');
      // The foot comes second, so that it lies in front of the thigh.
      volume(pen, flip(side, '8,8 24,10 40,16 38,25 22,22 6,24'), '#e08f0c');
    });
  // The legs stand behind the body and the head in front of it, so their joints stay hidden while
  // they swing. The legs swing by 4 and -4 with the same delay, which keeps them mirror images.
  return {
    parts: [
      { name: 'Gold', at: at(scale, 0, 62), art: draw(-84, -36, 168, 42, (pen) => gold(pen, 146, 30)) },
      { name: 'LeftLeg', at: at(scale, -30, 26), art: leg(-1) },
      { name: 'RightLeg', at: at(scale, 30, 26), art: leg(1) },
      {
        name: 'Body',
        at: at(scale, 0, 10),
        art: draw(-58, -34, 116, 82, (pen) =>
          volume(pen, trace('-46,-6 -30,-28 30,-28 46,-6 50,20 34,42 -34,42 -50,20'), '#f6ae22', {
            marks: (inner) => {
              // The pale belly goes in before the warts at the edges, so they stay on top where
              // the two meet.
              volume(inner, trace('-34,6 0,-6 34,6 30,44 -30,44'), '#fff0bd', { lineWidth: 1, gloss: 0.2 });
              for (const [x, y, size] of [
                [-42, 4, 4],
                [-38, 18, 5],
                [42, 4, 4],
                [38, 18, 5],
              ] as const)
                volume(inner, oval(x, y, size, size), '#ffd768', { lineWidth: 1.4 });
            },
          }),
        ),
      },
      {
        name: 'Head',
        at: at(scale, 0, -12),
        art: draw(-62, -56, 124, 84, (pen) => {
          // Bulges for the eyes, placed before the head so that it hides their lower parts.
          for (const side of [-1, 1]) volume(pen, oval(side * 30, -30, 17, 17), '#f6ae22');
          volume(pen, trace('-54,-4 -40,-28 0,-34 40,-28 54,-4 38,16 0,22 -38,16'), '#f9b62c', {
            marks: (inner) => {
              for (const [x, y, size] of [
                [-12, -24, 4],
                [8, -25, 5],
                [-2, -16, 3],
                [-44, -6, 4],
                [44, -6, 4],
              ] as const)
                volume(inner, oval(x, y, size, size * 0.8), '#ffdc7a', { lineWidth: 1.4 });
            },
          });
          // Needs to follow the head. The eyes have a size of 11 inside bulges of 17, which leaves
          // a rim of skin around them.
          for (const side of [-1, 1])
            paintEye(pen, { at: [side * 30, -31], size: 11, iris: '#e8301a' }, { line: '#5a2a00' });
          stroke(pen, trace('-46,-2 -24,9 0,11 24,9 46,-2'), 3.4, '#5a2a00');
          // Covers the middle of the mouth line, so the coin seems to be held there. It reaches
          // down to 27, just inside the box that ends at 28.
          coin(pen, 0, 14, 13);
          volume(pen, trace('-9,-40 0,-48 9,-40 0,-34'), '#ff3a4a', { line: '#5a0a10' });
        }),
      },
    ],
    swim: {
      Head: both(drift(0, 3 * scale), swing(2.4, { late: 0.25 })),
      Body: breathe(0.025, { late: 0.1 }),
      LeftLeg: swing(4, { late: 0.3 }),
      RightLeg: swing(-4, { late: 0.3 }),
    },
  };
}
