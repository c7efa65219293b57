/*
 * Makes the pictures, clips and prefabs for boards that show a result: the sum of a bonus game,
 * the multiplier and sum of a critical hit, and the number of free shots. Pictures are drawn under
 * one home path, and prefabs refer to them by that path. Clips move nodes by their path below the
 * node that holds the motions, so curve keys and node names must change together. Clip names come
 * from imported lists, and both durations and curves are chosen by them.
 */
import { MIRROR7011_BAG_CLIPS, MIRROR7011_SUM_CLIPS, type M7011FontName } from '../../../v2/src/mirror7011/art';
import { component, type Motion } from '../../../v2/src/packages/write';
import { medal, ribbon, sunburst } from '../../hosted/art/big-win';
import { clip, prefab, skin, type Row, type Size } from '../../hosted/bundle/rows';
import { motions, node, type Branch, type Part } from '../../hosted/bundle/tree';
import { caption, CAPTIONS, glow, inset, linear, panel, picture, type Colour } from '../../kit';
import { texture } from '../build/coat';
import { DEEP, STYLE } from '../look';
import {
  ADDING,
  amount,
  breathing,
  COARSE,
  drawn,
  faded,
  heard,
  image,
  light,
  popped,
  sized,
  turning,
  spoken,
} from './parts';

/**
 * Curves may be absent from a motion; this is the type without that case, so helpers can build and
 * return them by node path.
 */
type Curves = NonNullable<Motion['curves']>;

const HOME = 'ui/boards';
const RAYS: Size = [720, 720];
const MEDAL: Size = [360, 360];
const RIBBON: Size = [640, 150];
/**
 * Used for the picture and for its nodes. The drawing inside uses fixed positions that suit this
 * size, so they have to move if it changes.
 */
const CRATE: Size = [280, 98];

/**
 * The keys become part of the picture names, and every title needs its text in both languages,
 * even where both are alike.
 */
const TITLES = {
  total: { cn: '奖励总计', en: 'TOTAL WIN' },
  grand: { cn: 'GRAND JACKPOT', en: 'GRAND JACKPOT' },
  critical: { cn: '暴击', en: 'CRITICAL' },
} as const;
/** Of the picture without its language. */
const titleOf = (name: keyof typeof TITLES) => `title_${name}_MSG`;

/** Pictures that boards share. */
export const BOARD_ART: readonly Row[] = [
  drawn(`${HOME}/shade`, [16, 16], (pen, { w, h }) => {
    // The last two digits are the opacity, b8 or about 0.72, so what lies below still shows
    // through. As the colour is even, 16 by 16 is enough to be stretched over 1900 by 900.
    pen.fillStyle = '#0a0422b8';
    pen.fillRect(0, 0, w, h);
  }),
  drawn(`${HOME}/rays`, RAYS, sunburst('#fff0b0', '#a05af0'), { detail: 0.7, sheet: `${HOME}/rays` }),
  drawn(`${HOME}/medal`, MEDAL, medal('#ffc23a', '#5a2ad0'), { detail: COARSE }),
  drawn(`${HOME}/medal_grand`, MEDAL, medal('#ffd25a', '#c8184a'), { detail: COARSE }),
  drawn(`${HOME}/ribbon`, RIBBON, ribbon('#6a2ad0'), { detail: COARSE }),
  drawn(`${HOME}/ribbon_grand`, RIBBON, ribbon('#d0184a'), { detail: COARSE }),
  ...(['total', 'grand', 'critical'] as const).flatMap((name) =>
    spoken(`${HOME}/${titleOf(name)}`, [420, 90], TITLES[name], {
      size: 62,
      outlineWidth: 5,
      shadow: { colour: '#5a1aa0c0', blur: 12 },
    }),
  ),
  drawn(
    `${HOME}/crate`,
    CRATE,
    (pen, box) => {
      panel(pen, inset(box, 3), { skin: STYLE.deep, radius: 26, rim: 6 });
      // Three shells, each 18 wide around its x: 27 to 45, 51 to 69 and 75 to 93, which leaves
      // gaps of 6.
      for (const x of [36, 60, 84]) {
        pen.fillStyle = linear(pen, x - 9, 0, x + 9, 0, ['#8a5a10', '#fff0a8', '#a86a10']);
        pen.fillRect(x - 9, 44, 18, 34);
        pen.beginPath();
        // The upper half of an ellipse, from the left edge over the top to the right. It rests on
        // the case at 44 and its tip reaches up to 22.
        pen.ellipse(x, 44, 9, 22, 0, Math.PI, 0);
        pen.fillStyle = '#d8f8e8';
        pen.fill();
      }
      // The number is written below this by a label of the prefab. That label sits 46 right of the
      // middle, and 140 + 46 is 186, so it lines up with this text.
      caption(pen, '免费炮弹', 186, 26, { size: 22, ...CAPTIONS.gold, outlineWidth: 2.5 });
    },
    { detail: COARSE },
  ),
];

// ── The sum of a bonus game ──────────────────────────────────────────────────────────────────────────────────────────

/** `covers`: the panel that has paid lies below. */
const group = (
  name: string,
  look: 'total' | 'grand',
  font: M7011FontName,
  clipPath: string,
  covers: boolean,
): Branch => {
  // Picks the red set of medal and ribbon; the ordinary ones have no suffix.
  const grand = look === 'grand' ? '_grand' : '';
  // A board that covers a panel has full size and a shade behind it, one that does not is shrunk
  // to 0.62 and has none. The motions sit on this node, so the clip's keys begin at its children,
  // without the group's name.
  return node(name, { opacity: 255, scale: covers ? 1 : 0.62 }, motions(clipPath), [
    ...(covers ? [image('Shade', `${HOME}/shade`, [1900, 900], { opacity: 0 })] : []),
    light('Rays', `${HOME}/rays`, RAYS),
    // Below the ribbon rooms write which jackpot is in the sum.
    image('Medal', `${HOME}/medal${grand}`, [310, 310], { at: [0, 78], opacity: 255 }),
    image('Ribbon', `${HOME}/ribbon${grand}`, RIBBON, { at: [0, -20], opacity: 255 }),
    node('Title', { at: [0, 200], opacity: 255 }, [image(titleOf(look), `${HOME}/${titleOf(look)}_cn`, [420, 90])]),
    node('Amount', { at: [0, -22], size: [560, 90], opacity: 255 }, amount({ font, size: 78 })),
  ]);
};

/**
 * The shade gets a curve on the same condition as its node in `group`; spreading `false` adds
 * nothing. Shade and rays fade out over the last 0.3 seconds, so with 3 seconds they are full
 * until 2.7. The other parts pop in one after another, from medal to amount.
 */
const showing = (seconds: number, covers: boolean): Curves => ({
  ...(covers && { Shade: faded({ 0: 0, 0.3: 255, [seconds - 0.3]: 255, [seconds]: 0 }) }),
  Rays: [...turning(seconds, -120), ...faded({ 0: 0, 0.4: 255, [seconds - 0.3]: 255, [seconds]: 0 })],
  Medal: popped(0.1),
  Ribbon: popped(0.25),
  Title: popped(0.4),
  Amount: popped(0.5),
});

/**
 * Taken by position, so the order of the imported list matters: swapped names would swap both
 * looks and sounds. Each name serves as clip name and as group node.
 */
const [GRAND, TOTAL] = MIRROR7011_SUM_CLIPS;

/** A board with the sum; a grand jackpot is shown first. */
export const sumBoard = (path: string, font: M7011FontName, covers: boolean): Row[] => [
  clip(`${path}/${GRAND}`, { duration: 3, curves: showing(3, covers), events: heard(21018) }),
  clip(`${path}/${TOTAL}`, { duration: 3.2, curves: showing(3.2, covers), events: heard(21019) }),
  prefab(
    path,
    node('WinBoard', { size: [1564, 640] }, [
      group(GRAND, 'grand', font, `${path}/${GRAND}`, covers),
      group(TOTAL, 'total', font, `${path}/${TOTAL}`, covers),
    ]),
  ),
];

// ── The critical hit, and the end of firecracker and hammer ──────────────────────────────────────────────────────────

export const CRITICAL = 'battle/2d/prefab/CriticalHit';
/**
 * The keys name the pictures and the nodes below `Hit_Mul`, while the values colour the glow
 * behind the text.
 */
const MULTIPLES = { '3X': '#3fb4ff', '7X': '#ff9a2a', '10X': '#c04aff', '15X': '#ff3a5a' } as const satisfies Record<
  string,
  Colour
>;
const MULTIPLE: Size = [220, 130];
const BURST: Size = [300, 300];
/**
 * Shared by the drawn strip, its texture row and the lookup in `streak`, which must all agree.
 */
const STREAK = `${HOME}/streak`;

/**
 * Taken by position as well. The functions below compare whole names with these two before or
 * besides looking at endings.
 */
const [MAP_IN, MAP_SCORE] = MIRROR7011_BAG_CLIPS;
/**
 * Holds the opacity at 0 through a whole clip. Star, title and score have opacity 255 in the
 * prefab, so leaving out their tracks would not hide them.
 */
const hidden = { 0: 0, 0.001: 0 } as const;
/**
 * Length of a clip by its name. The two whole names are tested first, so that an ending such as
 * `_In` cannot claim them. Names that match nothing else get 2.1 seconds, or 2.6 if they end in
 * 15X. Clip and curves both ask here, which keeps the last keys at the clip's end.
 */
const seconds = (name: string): number => {
  if (name === MAP_IN) return 1.2;
  if (name === MAP_SCORE) return 1.8;
  if (name.endsWith('_In')) return 0.6;
  if (name.endsWith('_Loop')) return 2;
  return name.endsWith('15X') ? 2.6 : 2.1;
};

/**
 * Paths from the prefab's root, where the motions sit; they have to match the nested nodes in
 * CRITICAL_ROWS.
 */
const MUL = 'Hit_Mul_All/Hit_Mul';
const SCORE = 'Hit_Mul_All/Hit_Score';

/** What is seen in each clip: the star of the hit alone, or the multiplier and then the sum. */
function bagCurves(name: string): Curves {
  const length = seconds(name);
  // The star comes first, then title and score; the multiplier is kept out of this clip.
  if (name === MAP_IN)
    return {
      Star: [...popped(0, 0.5), ...turning(length, -40)],
      Title: popped(0.15),
      [SCORE]: popped(0.3),
      [MUL]: faded(hidden),
    };
  // Starts with everything at full size and opacity, as `popped` parts are meant to be followed
  // up. With 1.8 seconds, star and title fade from 1.5 on, while the sum swells to 1.2 at once and
  // stays until 1.6.
  if (name === MAP_SCORE) {
    return {
      Star: [...breathing(length), ...faded({ 0: 255, [length - 0.3]: 255, [length]: 0 })],
      Title: [...sized({ 0: 1, [length]: 1 }), ...faded({ 0: 255, [length - 0.3]: 255, [length]: 0 })],
      [SCORE]: [
        ...sized({ 0: 1, 0.15: 1.2, 0.35: 1, [length]: 1 }),
        ...faded({ 0: 255, [length - 0.2]: 255, [length]: 0 }),
      ],
    };
  }
  const quiet = { Star: faded(hidden), Title: faded(hidden) };
  // Multiplier and sum are held back here too. The motion streak has no curve in any of these
  // clips, so they leave it alone.
  if (name.endsWith('_In') || name.endsWith('_Loop')) return { ...quiet, [MUL]: faded(hidden), [SCORE]: faded(hidden) };
  // The multiplier pops at 0.3 and the sum at 1. The glow overshoots to 1.3 behind the multiplier,
  // then settles at size 1 and opacity 120 instead of vanishing.
  return {
    ...quiet,
    [MUL]: popped(0.3, 0.5),
    [SCORE]: popped(1, 0.4),
    'Hit_Mul_All/Glow': [...sized({ 0: 0.2, 0.4: 1.3, [length]: 1 }), ...faded({ 0: 0, 0.3: 255, [length]: 120 })],
  };
}

/**
 * The first clip also passes no sound if its name ends in `_In`, hence the second test. Clips
 * ending in X send the word `multiple` in place of a sound id, so the receiver has to choose the
 * sound; it comes just after the multiplier starts to pop at 0.3.
 */
const bagEvents = (name: string): Motion['events'] => {
  if (name.endsWith('_In') && name !== MAP_IN) return [{ at: 0.1, name: 'playSound', args: [2002] }];
  return name.endsWith('X') ? [{ at: 0.35, name: 'playSound', args: ['multiple'] }] : [];
};

/**
 * A function of `find`, because texture and material are looked up only when the prefab is built.
 * The texture's path relies on the `texture(STREAK)` row.
 */
const streak: Part = (find) =>
  component('cc.MotionStreak', {
    texture: find('cc.Texture2D', `${STREAK}/texture`),
    customMaterial: find('cc.Material', ADDING),
    fadeTime: 0.5,
    minSeg: 1,
    stroke: 60,
  });

/** Bright in the middle: its breadth lies across the way of what it follows. */
const streakLight = () =>
  picture(64, 16, (pen) => {
    // Clear at both edges and brightest at 32 of 64, so the trail has soft sides.
    pen.fillStyle = linear(pen, 0, 0, 64, 0, [
      '#ffffff00',
      [0.35, '#ffe08a60'],
      [0.5, '#fffbe0'],
      [0.65, '#ffe08a60'],
      '#ffffff00',
    ]);
    pen.fillRect(0, 0, 64, 16);
  });

export const CRITICAL_ROWS: readonly Row[] = [
  skin(STREAK, streakLight),
  texture(STREAK),
  drawn(
    `${HOME}/burst`,
    BURST,
    (pen, { w, h }) => {
      pen.translate(w / 2, h / 2);
      pen.beginPath();
      // Odd points lie at 104, even ones at 138 or 146 in turn, which makes 14 spikes of two
      // lengths. On an empty path the first `lineTo` merely sets the starting point.
      for (let i = 0; i < 28; i++) {
        const far = i % 2 ? 104 : 138 + (i % 4) * 4;
        pen.lineTo(Math.cos((i / 28) * 6.283) * far, Math.sin((i / 28) * 6.283) * far);
      }
      pen.closePath();
      // The wide dark line goes first, the gold one over it, and the fill last, which covers the
      // inner half of both. Outside the edge 3.5 of gold remain, then 4.5 of dark; another order
      // would hide the gold or narrow the body.
      for (const [width, colour] of [
        [16, '#3a0a5a'],
        [7, DEEP.gold],
      ] as const) {
        pen.lineWidth = width;
        pen.strokeStyle = colour;
        pen.stroke();
      }
      pen.fillStyle = linear(pen, 0, -130, 0, 130, ['#ff8ad0', '#c02ae0', '#4a0a9a']);
      pen.fill();
    },
    { detail: COARSE },
  ),
  ...Object.entries(MULTIPLES).map(([text, colour]) =>
    drawn(
      `${HOME}/multiple_${text}`,
      MULTIPLE,
      (pen, { w, h }) => {
        glow(pen, w / 2, h / 2, w / 2, colour, 0.8);
        // Only the drawn text changes, 15X to 15 倍; picture and node keep the key.
        caption(pen, text.replace('X', ' 倍'), w / 2, h / 2, {
          size: 78,
          ...CAPTIONS.gold,
          outline: '#2a0a3a',
          outlineWidth: 7,
          maxWidth: w - 10,
        });
      },
      { detail: COARSE },
    ),
  ),
  ...MIRROR7011_BAG_CLIPS.map((name) =>
    clip(`${CRITICAL}/${name}`, {
      duration: seconds(name),
      loop: name.endsWith('_Loop'),
      curves: bagCurves(name),
      events: bagEvents(name),
    }),
  ),
  prefab(
    CRITICAL,
    node('CriticalHit', { size: [400, 300] }, motions(...MIRROR7011_BAG_CLIPS.map((name) => `${CRITICAL}/${name}`)), [
      image('Star', `${HOME}/burst`, BURST, { opacity: 255 }),
      node('Title', { at: [0, 66], opacity: 255 }, [
        image(titleOf('critical'), `${HOME}/${titleOf('critical')}_cn`, [300, 64]),
      ]),
      node('Hit_Mul_All', [
        node('MotionStreak', streak),
        light('Glow', `${HOME}/rays`, [420, 420], { opacity: 0 }),
        node(
          'Hit_Mul',
          { at: [0, 66], opacity: 0 },
          Object.keys(MULTIPLES).map((text) =>
            node(text, { active: false }, [
              image('cn', `${HOME}/multiple_${text}`, MULTIPLE),
              node('en', { active: false }),
            ]),
          ),
        ),
        node('Hit_Score', { at: [0, -18], opacity: 255 }, [
          node('Score', { size: [380, 76] }, amount({ font: 'Battle_WinMedal_FNT', size: 64 })),
        ]),
      ]),
    ]),
  ),
];

// ── Free shots ───────────────────────────────────────────────────────────────────────────────────────────────────────

export const MAGAZINE = 'battle/2d/prefab/BulletCountBoard';
const MAGAZINE_CLIP = 'Battle_Weapon_Board';
/** The board stays while free shots are left, and below it the player chooses the range shot. */
const ABOVE_CHOICE = 30;

/**
 * The board pops up first. Its count stays tiny until 0.5 and peaks at 0.8, so the number lands on
 * a board already at rest. From 3.1 the board fades, and the count, being its child, fades with
 * it.
 */
export const MAGAZINE_ROWS: readonly Row[] = [
  clip(`${MAGAZINE}/${MAGAZINE_CLIP}`, {
    duration: 3.5,
    curves: {
      Board: [...sized({ 0: 0.01, 0.3: 1.12, 0.5: 1, 3.5: 1 }), ...faded({ 0: 60, 0.2: 255, 3.1: 255, 3.5: 0 })],
      'Board/Count': sized({ 0: 0.01, 0.5: 0.01, 0.8: 1.3, 1: 1, 3.5: 1 }),
    },
  }),
  prefab(
    MAGAZINE,
    node('BulletCountBoard', { size: CRATE }, motions(`${MAGAZINE}/${MAGAZINE_CLIP}`), [
      image('Board', `${HOME}/crate`, CRATE, { at: [0, ABOVE_CHOICE], opacity: 255 }, [
        node('Count', { at: [46, -14], size: [160, 56] }, amount({ font: 'Symbol_200_Bullet_Board_FNT', size: 52 })),
      ]),
    ]),
  ),
];
