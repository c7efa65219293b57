import type { Pen } from '../../kit';
import type { Motion } from '../../rig/rig';

/** The fortune wheel, in units of the game's 960x540 stage. The winning field stands at the top, under the pointer. */
export const RATE = 30;
export const RIM = { inner: 170, outer: 208 } as const;
/** Half of a field's angle, of nine. */
export const HALF_FIELD = Math.PI / 9;

export const disc = (pen: Pen, radius: number) => {
  pen.beginPath();
  pen.arc(0, 0, radius, 0, 7);
};

/** How many frames a clip of that length has. */
export const frames = (ms: number) => Math.round((ms / 1000) * RATE);

export const gone: Motion = () => ({ scaleX: 0.001, scaleY: 0.001, alpha: 0 });
