import { curve } from '../../../v2/src/packages/write';
import { clip, type Row } from '../bundle/rows';

const SECONDS = 0.3;
/** From the stage's middle: behind its left edge, and out. */
const [HIDDEN, SHOWN] = [-930, -780];

/** The menu slides in from the left edge, and its arrow turns round. */
const slide = (name: string, from: number, to: number, [before, after]: readonly [number, number]): Row =>
  clip(`animation/fishSetting/${name}`, {
    duration: SECONDS,
    curves: {
      '': [curve('position.x', { 0: from, [SECONDS]: to }, 'smooth')],
      Arrow: [curve('position.x', { 0: 15, [SECONDS]: 15 }), curve('scale.x', { 0: before, [SECONDS]: after })],
    },
  });

export const SIDE_MENU: readonly Row[] = [
  slide('fishSettingOpen', HIDDEN, SHOWN, [1, -1]),
  slide('fishSettingClose', SHOWN, HIDDEN, [-1, 1]),
  // Turns the light around a mode that is on.
  clip('animation/light', { duration: 3, loop: true, curves: { '': [curve('angle', { 0: 0, 3: -360 })] } }),
];
