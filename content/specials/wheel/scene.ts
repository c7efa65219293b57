/*
 * Puts the whole stage of the wheel together: rays behind, the wheel with its chasing lamps, the
 * title above and the credit board over it. Start brings in rays and title, Loop keeps them alive
 * with the lamps, and End sinks the wheel while the board shows. Wheel and lamps share the joint
 * Hang, so one motion lowers both. wheelScene hands this rig out with the rigs of the wheel, the
 * button and the board.
 */
import { apart, caption, CAPTIONS } from '../../kit';
import { trace } from '../../creatures/curve';
import { volume } from '../../creatures/volume';
import { both, breathe, keys, spin } from '../../rig/motion';
import type { Motion, Rig } from '../../rig/rig';
import { rays } from '../light';
import { twice } from '../twice';
import { lamps } from './dress';
import { frames, gone, RATE } from './measures';
import { press, wheel } from './wheel';

/** Light, title and lamps around the wheel, and the prize that covers it in the end. */
const scene = (): Rig => {
  // Shared by all three clips. It follows the share of a clip and not its time, so the rays turn
  // faster in the 21 frames of Start than in the 120 of Loop.
  const turns = spin(0.25);
  // Rounding gives the steps 0 to 8, and the first and last are both even, so the loop closes
  // without a jump. At a share of 0.1 the step is 1: the late lamps are lit and the others dimmed
  // to 0.08. In Loop a full step lasts 15 frames.
  const chase =
    (late: number): Motion =>
    (share) => ({ alpha: Math.round(share * 8) % 2 === late ? 1 : 0.08 });
  // The lamps hang from Hang and not from the wheel's own Body, so they would not follow its
  // spring in Start; they stay out until Loop.
  const quiet = { Lamps_A: gone, Lamps_B: gone } satisfies Record<string, Motion>;
  // Over the 3000 ms of End the wheel swells until 300, shrinks by 600, waits behind the prize
  // until 2700 and then fades. The board comes in between 360 and 540, while the wheel is
  // shrinking.
  const sinks = keys(
    [0, {}],
    [0.1, { scaleX: 1.06, scaleY: 1.06 }],
    [0.2, { scaleX: 0.82, scaleY: 0.82 }],
    [0.9, { scaleX: 0.8, scaleY: 0.8 }],
    [1, { scaleX: 0.6, scaleY: 0.6, alpha: 0 }],
  );
  return {
    name: 'TST',
    frameRate: RATE,
    parts: [
      { name: 'Rays', at: [0, 34], scale: 4.4, add: true, art: rays(110, '#ffcf4a') },
      { name: 'Hang', bare: true, at: [0, 34] },
      { name: 'Wheel', parent: 'Hang', rig: 'Wheel' },
      { name: 'Lamps_A', parent: 'Hang', add: true, scale: 3, art: lamps(0) },
      { name: 'Lamps_B', parent: 'Hang', add: true, scale: 3, art: lamps(1) },
      { name: 'TST_LOGO', at: [0, -222], scale: 0.5 },
      { name: 'CreditEnd', rig: 'CreditEnd' },
    ],
    clips: {
      Start: {
        frames: frames(700),
        moves: {
          ...quiet,
          CreditEnd: gone,
          Rays: both(
            turns,
            keys([0, { scaleX: 0.05, scaleY: 0.05, alpha: 0 }], [0.8, { scaleX: 1.1, scaleY: 1.1 }], [1, {}]),
          ),
          TST_LOGO: keys([0, { y: -130 }], [0.45, { y: -130 }], [0.8, { y: 8 }], [1, {}]),
        },
      },
      Loop: {
        frames: 120,
        moves: {
          CreditEnd: gone,
          Rays: turns,
          Lamps_A: chase(0),
          Lamps_B: chase(1),
          TST_LOGO: breathe(0.025, { times: 2 }),
        },
      },
      End: {
        frames: frames(3000),
        moves: {
          ...quiet,
          Hang: sinks,
          Wheel: keys([0, {}], [0.9, {}], [1, { alpha: 0 }]),
          Rays: both(
            turns,
            keys(
              [0, {}],
              [0.2, { scaleX: 1.3, scaleY: 1.3 }],
              [0.9, { scaleX: 1.3, scaleY: 1.3 }],
              [1, { scaleX: 0.4, scaleY: 0.4, alpha: 0 }],
            ),
          ),
          TST_LOGO: keys([0, {}], [0.1, { y: 10 }], [0.2, { y: -130 }], [1, { y: -130 }]),
          CreditEnd: keys([0, { alpha: 0 }], [0.12, { alpha: 0 }], [0.18, {}], [0.92, {}], [1, { alpha: 0 }]),
        },
      },
    },
  };
};

/** The armature of the credit board is shared with the total that the client shows alone. */
export const wheelScene = (board: Rig): Rig[] => [scene(), wheel(), press(), board];

export const wheelLogo = () =>
  twice(420, 92, (pen) => {
    for (const side of [-1, 1]) {
      apart(pen, () => {
        // Sets one ornament at 38 and one at 382, evenly about the middle of 210. The x of each
        // point takes the same sign, so the two mirror each other.
        pen.translate(210 + side * 172, 48);
        volume(
          pen,
          trace('-26,4 -10,-16 12,-12 26,0 12,12 -10,16').map(([x, y]) => [side * x, y] as const),
          '#ffbe2b',
        );
      });
    }
    caption(pen, '财富转轮', 210, 46, {
      size: 66,
      ...CAPTIONS.gold,
      outlineWidth: 7,
      shadow: { colour: '#000a1ee0', blur: 10, y: 5 },
    });
  });
