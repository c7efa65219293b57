import { keys, spin } from '../rig/motion';
import type { Rig } from '../rig/rig';
import { BONUS, PHASES, WHOLE } from './clips';
import { SIGN_PARTS } from './sign';

const RATE = 30;

const grow = (scale: number) => ({ scaleX: scale, scaleY: scale });
const light = SIGN_PARTS.filter(({ name }) => name === 'Rays' || name === 'Halo').map(({ parent: _, ...part }) => part);
const blast = SIGN_PARTS.filter(({ name }) => name === 'Flash' || name === 'Ring').map(
  ({ parent: _, ...part }) => part,
);

/** Coin and amount lie about the middle: at the lowest place for it, the amount stays clear of the seat's buttons. */
const raised = SIGN_PARTS.map((part) => (part.name === 'Sign' ? { ...part, at: [0, -34] as const } : part));

/** The coin that shows by how much a win is multiplied, and the lights that go with it. */
export const timesBlast = (): Rig[] => [
  { name: 'Times_Coin', frameRate: RATE, parts: raised, clips: { ...PHASES, ...WHOLE } },
  { name: 'Times_Coin_Bonus', frameRate: RATE, parts: SIGN_PARTS, clips: BONUS },
  {
    name: 'FX_Times_In_Bonus',
    frameRate: RATE,
    parts: light.map((part) => ({ ...part, scale: (part.scale ?? 1) * 1.7 })),
    clips: {
      In: {
        frames: 50,
        moves: {
          Rays: keys([0, { ...grow(0.1), alpha: 0 }], [0.4, grow(1.1)], [1, { turn: 30 }]),
          Halo: keys([0, { ...grow(0.2), alpha: 0 }], [0.3, {}], [1, {}]),
        },
      },
      Idle: { frames: 360, moves: { Rays: spin(1) } },
    },
  },
  {
    name: 'FX_Hit',
    frameRate: RATE,
    parts: blast,
    clips: {
      newAnimation: {
        frames: 16,
        moves: {
          Flash: keys([0, grow(0.5)], [0.2, grow(1.4)], [1, { ...grow(1.7), alpha: 0 }]),
          Ring: keys([0, grow(0.3)], [1, { ...grow(2), alpha: 0 }]),
        },
      },
    },
  },
];
