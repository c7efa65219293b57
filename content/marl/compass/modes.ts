/*
 * Makes the pictures, digits and skeletons for the battle's mode controls, its granted bullets and
 * its raised profits, and the nodes that show some of them. The two sides meet only by name: modes
 * stores pictures under the sheet, and modeNodes and the peer prefab ask for them by the same
 * path. The order of MODE_CONTROLS settles which word a control gets and where it stands. The
 * player's own profit display and that of a peer share one layout for their two numbers.
 */
import { BALANCE_DIGITS_5009, LEVEL_DIGITS_5009 } from '../../../v2/src/mirror-marl/art/seats';
import { FREE_BULLETS, MODE_CONTROLS, PROFIT_ADD, WAGER_DIGITS } from '../../../v2/src/mirror-marl/art/modes';
import { glint } from '../../creatures/volume';
import { flareRing, softRing } from '../../hosted/art/auras';
import { headline } from '../../hosted/art/big-win';
import { barFill, plate } from '../../hosted/art/boards';
import { goldAmounts, silverAmounts } from '../../hosted/art/digits';
import { bullet } from '../../hosted/art/shots';
import { button, caption, CAPTIONS, glow, inset, type Pen, type Skin } from '../../kit';
import { breathe, keys, spin } from '../../rig/motion';
import { art, type Rig } from '../../rig/rig';
import { clip } from '../build/clips';
import { digits, inSheet, pictureAtlas, pictures, type Row } from '../build/rows';
import { node, prefab, sprite, type Branch } from '../build/tree';
import { inColumn } from '../game/controls';
import { numerals } from '../game/prizes';
import type { MarlLook } from '../look';
import { centred, round, smallSkeleton } from './wheels';

/**
 * Also the first half of the sprite paths below, so pictures and nodes stay in step when it
 * changes.
 */
const SHEET = 'modes';
const own = inSheet(SHEET);

/**
 * Matched to MODE_CONTROLS by position, so a new control needs its word at the same index.
 * Position counts in modeNodes too: the first two controls stand at heights 470 and 376, and later
 * ones take the place that inColumn gives.
 */
const WORDS = ['附魔', '超级附魔', '蓄能炮'];

const shots = (pen: Pen): void => {
  // The upright shell comes last so that it lies over the two that lean outwards.
  for (const [x, turn] of [
    [-36, -0.3],
    [36, 0.3],
    [0, 0],
  ] as const) {
    // Without the save and restore, the shift and turn of one shell would carry over to the next.
    pen.save();
    pen.translate(x, 0);
    pen.rotate(turn);
    // Half of the shell's 64 by 112, so that it turns about its own middle and not about a corner.
    pen.translate(-32, -56);
    bullet({ colour: '#8affc8', kind: 'shell' })(pen, { x: 0, y: 0, w: 64, h: 112 });
    pen.restore();
  }
};

/** Free bullets are granted: they come with a flash, and their number stands on the bone "number". */
const grant = (): Rig => {
  // Light, board, title and the bare bone all follow this one motion, so the number grows together
  // with the board it stands on. The peak is at frame 12 of 30.
  const pop = keys([0, { scaleX: 0, scaleY: 0 }], [0.4, { scaleX: 1.2, scaleY: 1.2 }], [0.6, {}], [1, {}]);
  // Taken by position: the first clip brings the board in, the second keeps the light turning and
  // the title breathing while the board stands still.
  const [first, second] = FREE_BULLETS.animations;
  return {
    name: 'grant',
    frameRate: 24,
    parts: [
      { name: 'light', add: true, art: round(620, centred(flareRing('#8affc8'), 620, 620), 0.7) },
      { name: 'board', art: art(-300, -80, 600, 160, centred(plate(BOARD), 600, 160)) },
      {
        name: 'title',
        at: [0, -150],
        art: art(-260, -70, 520, 140, centred(headline('免费子弹', '#0c8a6a'), 520, 140)),
      },
      { name: FREE_BULLETS.amountPoint, bare: true },
    ],
    clips: {
      [first]: { frames: 30, moves: { light: pop, board: pop, title: pop, [FREE_BULLETS.amountPoint]: pop } },
      [second]: { frames: 48, moves: { light: spin(0.2), title: breathe(0.03) } },
    },
  };
};

const SKIN: Skin = { top: '#14505a', bottom: '#04181f', frame: '#e8c06a' };
/**
 * The same skin for each state gives the board fixed colours, whatever the look's own style is. It
 * may stand below grant, which reads it only once modes is called.
 */
const BOARD = { panel: SKIN, deep: SKIN, on: SKIN, light: '#a8ffe0' } as const;

/** Amounts of these say "10:" for 10%. */
const percents = (size: number) => ({
  ...numerals(goldAmounts(size), '0123456789.:'),
  shown: { ':': '%' },
});

export const modes = ({ style }: MarlLook): Row[] => [
  ...pictures(SHEET, {
    control: [232, 150, (pen, box) => button(pen, inset(box, 4), { skin: style.panel, radius: 40, rim: 8 })],
    ring: [
      232,
      232,
      (pen) => {
        pen.translate(116, 116);
        softRing(pen, 94, 20, '#ffe27a');
        // The turns add up, since nothing is restored between them: the glints land at 120, 240
        // and 360 degrees, on the middle line of the ring at radius 94.
        for (let i = 0; i < 3; i++) {
          pen.rotate((2 * Math.PI) / 3);
          glint(pen, 0, -94, 20);
        }
      },
    ],
    track: [640, 66, plate(style)],
  }),
  ...MODE_CONTROLS.map(({ word }, i) =>
    own(word, [
      190,
      60,
      (pen, { w, h }) => caption(pen, WORDS[i]!, w / 2, h / 2, { size: 46, ...CAPTIONS.gold, maxWidth: w - 6 }),
    ]),
  ),
  ...digits(WAGER_DIGITS, numerals(goldAmounts(36))),
  ...digits(FREE_BULLETS.counterDigits, numerals(goldAmounts(34))),
  ...digits(FREE_BULLETS.amountDigits, numerals(goldAmounts(87))),
  smallSkeleton(FREE_BULLETS.skeleton, grant),
  own(FREE_BULLETS.badge, [
    174,
    120,
    (pen) => {
      // The middle of the 174 by 120 badge. The outer shells reach about 83 to either side of it,
      // so they just fit into the 87 there is.
      pen.translate(87, 60);
      shots(pen);
    },
  ]),

  ...digits(PROFIT_ADD.digits, percents(30)),
  ...pictureAtlas(PROFIT_ADD.atlas, {
    word01_profitAdd: [
      300,
      60,
      (pen, box) => caption(pen, '收益加成', box.w / 2, box.h / 2, { size: 50, ...CAPTIONS.gold }),
    ],
    word02_profitAdd: [
      260,
      40,
      (pen, { h }) => {
        // Between them stand the digits.
        caption(pen, '收益', 38, h / 2, { size: 28, ...CAPTIONS.white });
        // The picture is 260 wide, and the nodes for it are 208, a scale of 0.8. The two words
        // thus come to stand at about -74 and 86 from the middle, and the numbers of countdown fit
        // between them, from -50 to 6 and from 20 to 60.
        caption(pen, '秒', 238, h / 2, { size: 28, ...CAPTIONS.white });
      },
    ],
  }),
  own(PROFIT_ADD.fill, [300, 38, barFill]),
  ...pictures(SHEET, { tip: [60, 60, (pen: Pen) => glow(pen, 30, 30, 29, '#fff6c0')] }),
  clip(PROFIT_ADD.glowClip, {
    seconds: 0.8,
    pictures: [`${SHEET}/tip`],
    moves: { scale: { 0: 0.8, 0.4: 1.2, 0.8: 0.8 }, opacity: { 0: 150, 0.4: 255, 0.8: 150 } },
  }),
  prefab(
    PROFIT_ADD.peerPrefab,
    node(PROFIT_ADD.peerNode, { size: [230, 46] }, sprite(`${SHEET}/track`), [
      node(PROFIT_ADD.word, { size: [208, 32] }),
      ...countdown(),
    ]),
  ),
  ...digits(BALANCE_DIGITS_5009, numerals(goldAmounts(40))),
  ...digits(LEVEL_DIGITS_5009, numerals(silverAmounts(26))),
];

/** By how much catches pay more, and for how many seconds. */
const countdown = (): Branch[] => [
  node('val', { at: [-22, 0], size: [56, 26] }),
  node('time', { at: [40, 0], size: [40, 26] }),
];

/** From the lower left corner of the design. */
export const modeNodes = (): Branch[] => [
  ...MODE_CONTROLS.map(({ node: name }, i) =>
    node(name, { at: i < 2 ? [126, 470 - 94 * i] : inColumn(5009, 2), size: [116, 75] }, sprite(`${SHEET}/control`), [
      node('Toggle', [node('checkmark', { size: [116, 116] }, sprite(`${SHEET}/ring`))]),
      node('Title', { size: [95, 30] }),
      node('Rate', { size: [95, 32] }),
    ]),
  ),
  node(PROFIT_ADD.node, { size: [320, 80] }, [
    node('New ProgressBar', { at: [0, 14], size: [320, 33] }, sprite(`${SHEET}/track`), [
      node('bar', { at: [-150, 0], size: [300, 38], scale: [1, 0.6] }, [node('loading_guang')]),
    ]),
    node('New Sprite', { at: [0, 52], size: [208, 32] }, countdown()),
  ]),
];
