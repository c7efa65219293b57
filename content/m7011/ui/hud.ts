/*
 * Draws the plates, bet buttons and mode captions of the room's display, and lays out the bet
 * control and the menu of automatic fire. Painting functions are paired with asset paths in rows,
 * and the prefabs refer to those same paths for their images. The captions go into `WORDS_CN` and
 * everything else into `HUD`, so the two lists can be handed on separately.
 */
import { MIRROR7011_ASSETS, MIRROR7011_SPRITES } from '../../../v2/src/mirror7011/art';
import { betPlate, plate, plateCoin } from '../../hosted/art/boards';
import { prefab, type Paint, type Row, type Size } from '../../hosted/bundle/rows';
import { node } from '../../hosted/bundle/tree';
import { button, caption, CAPTIONS, inset, panel, roundBox, SKINS } from '../../kit';
import { DEEP, STYLE } from '../look';
import { amount, drawn, image, line, type Texts } from './parts';

const WORD: Size = [104, 32];
/**
 * `lit` is 0 for off, 1 for on and 2 for disabled. Disabled starts from the white caption and then
 * replaces its fill with grey, so that spread must come after the other. Letters take 0.72 of the
 * height, about 23 of 32, and long words are held 4 short of the width.
 */
const word =
  (text: string, lit: 0 | 1 | 2): Paint =>
  (pen, { w, h }) =>
    caption(pen, text, w / 2, h / 2, {
      size: h * 0.72,
      ...(lit === 1 ? CAPTIONS.gold : CAPTIONS.white),
      ...(lit === 2 && { fill: ['#a0a4c0'] }),
      outline: '#0b0530',
      maxWidth: w - 4,
    });

/** A plate for a balance with a coin at its left end. */
const credit: Paint = (pen, box) => {
  // The plate starts at 14, so the coin, as wide as the box is high, covers its left end. With a
  // width of 300 the plate ends at 14 + 284 = 298.
  plate(STYLE)(pen, { ...box, x: 14, y: 3, w: box.w - 16, h: box.h - 6 });
  plateCoin(pen, { x: 0, y: 0, w: box.h, h: box.h });
};

const sign =
  (minus: boolean): Paint =>
  (pen, { w, h }) => {
    // Measures follow from the radius, so the sign fits other heights too: 45 gives a radius of
    // 19.8.
    const [x, y, r] = [w / 2, h / 2, h * 0.44];
    button(pen, { x: x - r, y: y - r, w: 2 * r, h: 2 * r }, { skin: minus ? SKINS.purple : SKINS.gold });
    pen.fillStyle = '#ffffff';
    pen.fillRect(x - r * 0.52, y - r * 0.13, r * 1.04, r * 0.26);
    // The upright bar is the flat one with its sides swapped, which turns a minus into a plus.
    if (!minus) pen.fillRect(x - r * 0.13, y - r * 0.52, r * 0.26, r * 1.04);
  };

/**
 * Steps are drawn near the size at which they appear: the 90 by 72 of the bet control, at about
 * 0.62, comes to 56 by 45.
 */
const SIZES = { credit: [300, 44], bet: [144, 36], step: [56, 45] } as const satisfies Record<string, Size>;
/** The room shows them at less than two thirds. */
const BET_STEP: Size = [90, 72];
const { creditBoard, creditCoin, betBoard, betPlus, betMinus, aimOff, aimOn, aimDisabled } = MIRROR7011_SPRITES;
const bet: Paint = (pen, box) => betPlate(STYLE)(pen, box);

/** Captions of a mode, as readers show them: one dot for each unit. */
export const modeWords = (name: string, text: string, language: keyof Texts = 'cn') => {
  // Lock, Off and cn give texture/spriteFrame/Battle_Lock_Off_cn/spriteFrame. Rows and references
  // both use this function, so they cannot drift apart.
  const path = (look: string) => `texture/spriteFrame/Battle_${name}_${look}_${language}/spriteFrame`;
  // The index serves as `lit`, so the order Off, On, Disable decides the colours.
  const rows = (['Off', 'On', 'Disable'] as const).map((look, i) =>
    drawn(path(look), WORD, word(text, i as 0 | 1 | 2), { detail: 1, sheet: 'words' }),
  );
  const ref = (look: string) => ({ bundle: 'batch2_cn', path: path(look) });
  // `rows` draw the pictures and `words` point to them, under the same keys as `WORD_BONES` of the
  // buttons.
  return { rows, words: { off: ref('Off'), on: ref('On'), disabled: ref('Disable') } };
};

export const MODE_WORDS = { lock: modeWords('Lock', '锁定'), auto: modeWords('Auto', '自动') };

/**
 * The three aim sprites must stay in the order off, on, disabled, since here too the index picks
 * the look.
 */
export const WORDS_CN: readonly Row[] = [
  ...[aimOff, aimOn, aimDisabled].map(({ path }, i) =>
    drawn(path, WORD, word('锁定', i as 0 | 1 | 2), { detail: 1, sheet: 'words' }),
  ),
  ...MODE_WORDS.lock.rows,
  ...MODE_WORDS.auto.rows,
];

// ── The menu of automatic fire ───────────────────────────────────────────────────────────────────────────────────────

const BOX = 'ui/auto';
const PANEL: Size = [700, 430];
const CHOICE: Size = [150, 60];
const BUTTON: Size = [190, 66];

/**
 * The mark has the size of the choice and comes before the label, so the words stay on top of it.
 */
const choice = (name: string, x: number, text: string) =>
  image(name, `${BOX}/choice`, CHOICE, { at: [x, 0] }, [
    image('Checkmark', `${BOX}/chosen`, CHOICE),
    node('Label', { size: [CHOICE[0] - 16, 40] }, line(text, 26)),
  ]);
/**
 * Places -1.5 to 1.5 times 162 give -243, -81, 81 and 243, with gaps of 12 between choices 150
 * wide. The row is centred for exactly four texts. Names count from 1.
 */
const four = (texts: readonly string[]) => texts.map((text, i) => choice(`Toggle-${i + 1}`, (i - 1.5) * 162, text));

const autoMenu: readonly Row[] = [
  drawn(`${BOX}/panel`, PANEL, (pen, box) => panel(pen, inset(box, 3), { skin: STYLE.deep, radius: 30, rim: 8 }), {
    detail: 1.5,
  }),
  drawn(`${BOX}/choice`, CHOICE, (pen, box) => panel(pen, inset(box, 2), { skin: STYLE.panel, radius: 16, rim: 3 })),
  drawn(`${BOX}/chosen`, CHOICE, (pen, box) => {
    // A gold rim with a fill about 25% opaque, so the choice below stays visible.
    roundBox(pen, inset(box, 3), 15);
    pen.lineWidth = 5;
    pen.strokeStyle = DEEP.gold;
    pen.stroke();
    pen.fillStyle = '#ffc85a40';
    pen.fill();
  }),
  drawn(`${BOX}/confirm`, BUTTON, (pen, box) => button(pen, inset(box, 2), { skin: SKINS.gold })),
  drawn(`${BOX}/cancel`, BUTTON, (pen, box) => button(pen, inset(box, 2), { skin: SKINS.purple })),
  drawn(
    MIRROR7011_ASSETS.infinity.path,
    [44, 26],
    (pen, { w, h }) => {
      // The same path is stroked twice, wide and dark, then narrow and light, which leaves a dark
      // rim of 2 on both sides.
      for (const [width, colour] of [
        [9, '#2a1250'],
        [5, '#fff0b0'],
      ] as const) {
        pen.beginPath();
        // An end angle of 7 is more than a full turn of about 6.28, so the loop closes.
        pen.ellipse(w * 0.3, h / 2, w * 0.2, h * 0.3, 0, 0, 7);
        // Starts at its left end, x 22 of 44, just where the first loop begins and ends. Started
        // at 0, it would be joined to that loop by a straight line across.
        pen.ellipse(w * 0.7, h / 2, w * 0.2, h * 0.3, 0, Math.PI, 9.5);
        pen.lineWidth = width;
        pen.strokeStyle = colour;
        pen.stroke();
      }
    },
    { detail: 1, sheet: BOX },
  ),
  prefab(
    MIRROR7011_ASSETS.autoMenu.path,
    node('AiMenuLayer', { size: [1564, 640] }, [
      node('ExpertMode', { active: false }),
      node('SimpleMode', [
        image('Panel', `${BOX}/panel`, PANEL),
        node('Group', { at: [0, 90] }, [
          node('LabelTitle', { at: [0, 80], size: [400, 44] }, line('简易挂机', 34, { tint: '#ffe08a' })),
          node('LabelContent', { at: [0, 42], size: [400, 32] }, line('选择类别', 22)),
          node('Layout', { at: [0, -6] }, four(['Ombrel', '特殊奖赏', '黄金鱼', '一般鱼'])),
        ]),
        node('Count', { at: [0, -40] }, [
          node('TitleLabel', { at: [0, 44], size: [400, 32] }, line('子弹数量', 22)),
          node('ToggleGroup', { at: [0, -6] }, four(['100', '500', '2000', ''])),
        ]),
        image('CancelButton', `${BOX}/cancel`, BUTTON, { at: [-120, -150] }, [
          node('Label', { size: [150, 44] }, line('取消', 28)),
        ]),
        image('ConfirmButton', `${BOX}/confirm`, BUTTON, { at: [120, -150] }, [
          node('Label', { size: [150, 44] }, line('启动', 28)),
        ]),
        node('SwitchButton', { active: false }),
      ]),
    ]),
  ),
];

/**
 * Both credit plates share one size, so one can take the other's place without moving anything.
 * The bet control shows the same two step pictures that are drawn here, found by their paths.
 */
export const HUD: readonly Row[] = [
  drawn(creditBoard.path, SIZES.credit, plate(STYLE), { sheet: 'hud' }),
  drawn(creditCoin.path, SIZES.credit, credit, { sheet: 'hud' }),
  drawn(betBoard.path, SIZES.bet, bet, { sheet: 'hud' }),
  drawn(betPlus.path, SIZES.step, sign(false), { sheet: 'hud' }),
  drawn(betMinus.path, SIZES.step, sign(true), { sheet: 'hud' }),
  prefab(
    MIRROR7011_ASSETS.betControl.path,
    node('BetControl', { size: [300, 60] }, [
      image('Reduce', betMinus.path, BET_STEP, { at: [-122, 0] }),
      image('Add', betPlus.path, BET_STEP, { at: [122, 0] }),
    ]),
  ),
  prefab(
    MIRROR7011_ASSETS.betInfo.path,
    node('SelfBetInfo', { size: [150, 40] }, amount({ font: 'Battle_UI_BetBoard01_FNT', size: 25 })),
  ),
  ...autoMenu,
];
