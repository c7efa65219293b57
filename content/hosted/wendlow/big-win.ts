/*
 * Makes two shows: a medal with a title and an amount, and a wheel that stops at a ratio. Each has
 * its pictures, its clips and a prefab that ties them together, and the clips reach the nodes by
 * path, so names must agree on both sides. On the wheel, fields and numbers hang under Ring and
 * turn together, while frame and hub stand still. A ratio's position in the list decides both
 * where its number sits and how far the ring turns.
 */
import { curve } from '../../../v2/src/packages/write';
import { headline, medal, ribbon, sunburst } from '../art/big-win';
import { goldAmounts } from '../art/digits';
import { around } from '../art/auras';
import { grown } from '../bundle/curves';
import { font } from '../bundle/fonts';
import { clip, pictures, prefab, type Row } from '../bundle/rows';
import { label, motions, node, sprite } from '../bundle/tree';
import { caption, CAPTIONS } from '../../kit';
import { wheelFrame, wheelHub, wheelRing } from '../art/wheel';
import { SPARKS } from './bubbles';

const WIN = 'texture/win';
/**
 * Length of the medal's clip. Its last fixed keys are at 1.5, and the time from there to the end
 * is the fading out.
 */
const SECONDS = 1.8;
/**
 * The order numbers the pictures title1 to title4 and the nodes Text_LV1 to Text_LV4. Only the
 * first node starts active.
 */
const TITLES = ['大奖', '超级大奖', '巨额大奖', '龙王大奖'];
/**
 * Length of the wheel's clips. The wheel shrinks and fades from 3.9 on, and the result is switched
 * off at 4, so this has to stay above both.
 */
const SHOWS = 4.2;
/**
 * One clip, one picture and one result node are made for each. The ring has eight fields of 45
 * degrees, so four ratios fill it exactly twice.
 */
const RATIOS = [2, 3, 4, 5] as const;
const WHEEL = 'animation/anim/fish/wheel';
/**
 * The moment the ring stands still and the result appears; the result then swells to 1.4 and
 * settles at 1.1 by 3.05. The ring makes three full turns plus 45 degrees for each step in RATIOS:
 * for ×4, at index 2, that is 1080 + 90 = 1170.
 */
const STOP = 2.6;

/** Great wins, and the wheel that multiplies one. */
export const BIG_WIN: readonly Row[] = [
  ...pictures(WIN, {
    flare: [340, 340, sunburst('#fff0a8', '#ff7a2a')],
    medal: [300, 300, medal('#ffbe2b', '#a8141c')],
    ribbon: [460, 108, ribbon('#b8141c')],
    ...Object.fromEntries(TITLES.map((title, i) => [`title${i + 1}`, [440, 118, headline(title)]])),
    ring: [440, 440, wheelRing(84, 212, ['#c4202c', '#f0942a', '#0f8f6a', '#2a62d0'])],
    frame: [530, 570, wheelFrame(214, '#8a1420')],
    hub: [176, 176, wheelHub('#5a0a14')],
    numbers: [
      440,
      440,
      (pen) => {
        // Moves the origin to the middle of the 440 square, so that the numbers circle the same
        // centre as the ring picture.
        pen.translate(220, 220);
        // Each ratio twice, the least at the top.
        around(pen, 8, 148, (i) =>
          caption(pen, `×${RATIOS[i % 4]!}`, 0, 0, { size: 62, ...CAPTIONS.white, outlineWidth: 5 }),
        );
      },
    ],
    ...Object.fromEntries(RATIOS.map((ratio) => [`x${ratio}`, [260, 200, headline(`×${ratio}`)]])),
  }),
  ...font('font/win', goldAmounts(60)),
  clip('animation/anim/ui/BigWin', {
    duration: SECONDS,
    curves: {
      Root: [
        ...grown({ 0: 0.2, 0.3: 1.15, 0.45: 1, 1.5: 1.03, [SECONDS]: 0.6 }),
        curve('opacity', { 0: 255, 1.5: 255, [SECONDS]: 0 }),
      ],
      'Root/Win_Flare': [curve('angle', { 0: 0, [SECONDS]: -90 })],
      'Root/Label': grown({ 0: 1.2, 0.4: 1.2, 0.6: 2.4, 0.75: 2 }),
    },
  }),
  prefab(
    'prefab/bonus/BigWin_LV1-4',
    node('BigWin_LV1-4', motions('animation/anim/ui/BigWin'), [
      node('Root', [
        node('Win_Flare', { scale: 2 }, sprite(`${WIN}/flare`)),
        node('Medal', sprite(`${WIN}/medal`)),
        node('Ribbon', { at: [0, -112] }, sprite(`${WIN}/ribbon`)),
        node(
          'LV_TX',
          { at: [0, 128] },
          TITLES.map((_, i) => node(`Text_LV${i + 1}`, { active: i === 0 }, sprite(`${WIN}/title${i + 1}`))),
        ),
        node('Label', { at: [-11, -106] }, label('', { font: 'font/win', size: 34 })),
      ]),
      ...SPARKS,
    ]),
  ),

  ...RATIOS.map((ratio, i) =>
    clip(`${WHEEL}/Fish_Wheel_winx${ratio}`, {
      duration: SHOWS,
      curves: {
        Wheel: [
          ...grown({ 0: 0.1, 0.3: 1.1, 0.45: 1, 3.9: 1, [SHOWS]: 0.2 }),
          curve('opacity', { 0: 255, 3.9: 255, [SHOWS]: 0 }),
        ],
        // The ratio comes to stand at the top.
        'Wheel/Ring': [curve('angle', { 0: 0, 0.4: 0, [STOP]: 1080 + i * 45 }, 'smooth')],
        Result: [...grown({ 0: 0.3, [STOP]: 0.3, [STOP + 0.3]: 1.4, [STOP + 0.45]: 1.1 })],
      },
      switches: { [`Result/x${ratio}`]: { 0: false, [STOP]: true, 4: false } },
    }),
  ),
  prefab(
    'prefab/bonus/FishWheel_anyGame',
    node('FishWheel_anyGame', motions(...RATIOS.map((ratio) => `${WHEEL}/Fish_Wheel_winx${ratio}`)), [
      node('Wheel', [
        node('Ring', [node('Fields', sprite(`${WIN}/ring`)), node('Numbers', sprite(`${WIN}/numbers`))]),
        node('Frame', sprite(`${WIN}/frame`)),
        node('Hub', sprite(`${WIN}/hub`)),
      ]),
      node(
        'Result',
        RATIOS.map((ratio) => node(`x${ratio}`, { active: false }, sprite(`${WIN}/x${ratio}`))),
      ),
    ]),
  ),
];
