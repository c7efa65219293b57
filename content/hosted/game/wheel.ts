import { apart } from '../../kit';
import { curve } from '../../../v2/src/packages/write';
import { sunburst } from '../art/big-win';
import { wheelDigits } from '../art/digits';
import { wheelFrame, wheelHub, wheelRing } from '../art/wheel';
import { grown } from '../bundle/curves';
import { font } from '../bundle/fonts';
import { clip, pictures, prefab, type Paint, type Row } from '../bundle/rows';
import { motions, node, sprite } from '../bundle/tree';

const FOLDER = 'texture/bonus/wheel';
const OWN = 'animation/bonus/Roulete/rouleteBonus';
const PEER = 'animation/bonus/Roulete/unCustomRouleteBonus';

/** The game writes its numbers at 286 and 152 from the middle. */
const OUTER = [216, 352] as const;
const INNER = [96, 212] as const;

/** The frame's outer edge. */
const RIM = 402;
/** Small enough for its place between a cannon and the screen's edge. */
const SHOWN = 0.9;
const RAYS = { size: 500, scale: 2.6 };

/** Light around the wheel. Some views draw it over the rings, so it has none in its middle. */
const rays: Paint = (pen, box) => {
  apart(pen, () => sunburst('#bff0ff', '#3a8aff')(pen, box));
  pen.globalCompositeOperation = 'destination-out';
  pen.arc(box.w / 2, box.h / 2, RIM / RAYS.scale - 2, 0, 7);
  pen.fill();
};

/** Two rings that the game turns; another player's turn by themselves, small, above his cannon. */
export const wheel = (): Row[] => [
  ...pictures(FOLDER, {
    outer: [724, 724, wheelRing(...OUTER, ['#c4202c', '#f0942a', '#0f8f6a', '#2a62d0'])],
    inner: [440, 440, wheelRing(...INNER, ['#7a2fd0', '#18a8c8'])],
    frame: [840, 880, wheelFrame(356, '#0f4f8a')],
    hub: [196, 196, wheelHub('#0a2f62')],
    rays: [RAYS.size, RAYS.size, rays],
  }),
  ...font('font/outer', wheelDigits(72, ['#ffffff', '#fff2c0', '#ffd24a']), '8eqp9uv0tANqK+2FRe7tUf'),
  ...font('font/inner', wheelDigits(54, ['#ffffff', '#d8f6ff', '#7ad8ff']), '1cdGZX+cJEtapja6PCsIus'),

  clip(OWN, {
    duration: 8,
    curves: {
      Node_1: [...grown({ 0: 0.8 * SHOWN, 0.2: 1.04 * SHOWN, 0.34: SHOWN }), curve('opacity', { 0: 255 })],
      'Node_1/Rays': [curve('angle', { 0: 0, 8: -240 })],
      'Node_1/SCORE_NUM': [curve('opacity', { 0: 255 })],
    },
  }),
  clip(PEER, {
    duration: 16,
    curves: {
      Node_1: [
        ...grown({ 0: 0.05, 0.3: 0.42, 0.45: 0.36, 3: 0.36, 3.3: 0.3, 15.6: 0.3, 16: 0.1 }),
        curve('opacity', { 0: 255, 15.6: 255, 16: 0 }),
      ],
      'Node_1/Rays': [curve('angle', { 0: 0, 16: -480 })],
      'Node_1/BigCircle': [curve('angle', { 0: 0, 4: 0, 8: 1440, 16: 1440 }, 'smooth')],
      'Node_1/SmallCircle': [curve('angle', { 0: 0, 4: 0, 8: -1800, 16: -1800 }, 'smooth')],
    },
  }),
  prefab(
    'prefab/bonus/Roulete/RouleteBonus',
    node('RouleteBonus', motions(OWN, PEER), [
      node('Node_1', [
        node('Rays', { scale: RAYS.scale }, sprite(`${FOLDER}/rays`, { glow: true })),
        node('BigCircle', sprite(`${FOLDER}/outer`)),
        node('SmallCircle', sprite(`${FOLDER}/inner`)),
        node('Frame', sprite(`${FOLDER}/frame`)),
        node('Hub', sprite(`${FOLDER}/hub`)),
        node('SCORE_NUM'),
      ]),
    ]),
  ),
];
