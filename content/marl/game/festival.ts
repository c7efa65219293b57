/*
 * Makes the pictures and clips of the heart festival: beating hearts in two colours with a glow
 * below, the bar that fills, and a clock. The clips name their pictures by the paths under which
 * the same list adds them, so both change together. Games whose festival trait is 'own' also get
 * the prompts.
 */
import { FESTIVAL_BAR, FESTIVAL_CLOCKS, FESTIVAL_PROMPT_5004 } from '../../../v2/src/mirror-marl/art/festival';
import { MARL_TRAITS } from '../../../v2/src/mirror-marl/traits';
import { glint } from '../../creatures/volume';
import { headline } from '../../hosted/art/big-win';
import { barFill, plate } from '../../hosted/art/boards';
import { caption, CAPTIONS, glow, type Box, type Pen } from '../../kit';
import { heart } from '../../look/icons';
import { named } from '../build/clips';
import { frame, pictures, type Drawn, type Row, inSheet } from '../build/rows';
import type { MarlLook } from '../look';

const SIDE = 88;
/**
 * Two beats, the second weaker, then a rest. It ends on the scale it starts with, so a repeat
 * doesn't jump, and its last key matches the clips' 1.2 seconds. At 0.5 the picture of 88 shows as
 * 44.
 */
const beating = { scale: { 0: 0.5, 0.18: 0.57, 0.34: 0.5, 0.5: 0.55, 0.8: 0.5, 1.2: 0.5 } };

const sized = (turn: number): Drawn => [
  SIDE,
  SIDE,
  (pen: Pen, { w, h }: Box) => {
    if (turn) pen.filter = `hue-rotate(${turn}deg)`;
    heart(pen, { x: 8, y: 8, w: w - 16, h: h - 16 });
    // The turn of hue must end before the glint, or the highlight would be tinted along with the
    // heart.
    pen.filter = 'none';
    glint(pen, w * 0.34, h * 0.3, 9);
  },
];

const clock: Drawn = [
  154,
  100,
  (pen, { w, h }) => {
    glow(pen, w / 2, h / 2, 50, '#ff7ac0', 0.8);
    // From here on coordinates are the heart's own, with 38, 38 as its middle; the glow had to
    // come first, as it is placed in the whole picture.
    pen.translate(w / 2 - 38, h / 2 - 38);
    heart(pen, { x: 0, y: 0, w: 76, h: 76 });
    pen.beginPath();
    pen.moveTo(38, 18);
    // Both hands are one line that bends at the middle.
    pen.lineTo(38, 38);
    pen.lineTo(50, 46);
    pen.lineWidth = 6;
    pen.strokeStyle = '#ffffff';
    pen.stroke();
  },
];

/** Fish with hearts fill a bar, and then the festival's own fish comes. */
export const festival = ({ sourceId, style }: MarlLook): Row[] => [
  ...pictures('festival', {
    red: sized(0),
    blue: sized(-140),
    glow: [150, 150, (pen) => glow(pen, 75, 75, 74, '#ff9ad0', 0.8)],
  }),
  named('fishLoveRed', { seconds: 1.2, pictures: ['festival/red'], moves: beating }),
  named('fishLoveBlue', { seconds: 1.2, pictures: ['festival/blue'], moves: beating }),
  named('fishLoveBottom', {
    seconds: 1.6,
    pictures: ['festival/glow'],
    moves: { scale: { 0: 0.7, 0.8: 0.95, 1.6: 0.7 }, opacity: { 0: 150, 0.8: 255, 1.6: 150 } },
  }),
  { ...frame(FESTIVAL_BAR.background, [96, 29, plate(style)], [20, 12, 20, 12]), sheet: 'festival' },
  { ...frame(FESTIVAL_BAR.fill, [40, 19, barFill], [9, 8, 9, 8]), sheet: 'festival' },
  inSheet('festival')(FESTIVAL_CLOCKS[sourceId]!, clock),
  ...(MARL_TRAITS[sourceId].festival === 'own' ? prompt() : []),
];

/**
 * Defined after festival, which works because it is called only when festival runs, not while the
 * module loads.
 */
const prompt = (): Row[] =>
  (
    [
      [FESTIVAL_PROMPT_5004.arrival, [560, 110, headline('七夕鱼来了', '#ff5ab0')]],
      [
        FESTIVAL_PROMPT_5004.subtitle,
        [460, 44, (pen: Pen) => caption(pen, '只有你能看见它，快去捕捉', 230, 22, { size: 28, ...CAPTIONS.white })],
      ],
      [FESTIVAL_PROMPT_5004.departure, [560, 110, headline('七夕鱼即将离开', '#7a6aff')]],
    ] as readonly (readonly [string, Drawn])[]
  ).map(([path, drawn]) => inSheet('festival/prompt')(path, drawn));
