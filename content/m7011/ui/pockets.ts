/*
 * Draws the pockets and builds the panels on which they are opened. POCKET_ART holds the pictures
 * that panels of both looks share, while pocketPanel returns the clips and the prefab for one
 * path, pointing to those pictures by name. Movement is split by node: the root's clips bring the
 * panel in and out, the board's make pockets hop, and each pocket's own open it. What a clip's
 * curves address therefore depends on the node that plays it.
 */
import { mirror7011SpecialClip, MIRROR7011_PART_CLIPS } from '../../../v2/src/mirror7011/art';
import { curve, type Motion } from '../../../v2/src/packages/write';
import { clip, prefab, type Row, type Size } from '../../hosted/bundle/rows';
import { motions, node, type Branch } from '../../hosted/bundle/tree';
import { caption, CAPTIONS, glow, panel, type Colour, type Pen } from '../../kit';
import { trace } from '../../creatures/curve';
import { coin, gold } from '../../creatures/gold';
import { glint, volume } from '../../creatures/volume';
import { DEEP, STYLE } from '../look';
import {
  amount,
  breathing,
  COARSE,
  drawn,
  faded,
  heard,
  image,
  lessened,
  lessenedCurves,
  light,
  popped,
  shrunk,
  sized,
  spoken,
} from './parts';

type Curves = NonNullable<Motion['curves']>;

/** Five pockets of which the player opens one, or golden ones of which he opens three. */

const HOME = 'ui/pockets';
/**
 * The flap, seal and sign in envelope have fixed coordinates made for this size, so they don't
 * follow when it changes.
 */
export const POCKET: Size = [170, 230];
const SCORE: Size = [180, 60];
const TITLE: Size = [520, 96];
const HOUSE: Size = [360, 70];
const COUNT = 5;
/**
 * Leaves 40 between pockets and 30 between the wider scores.
 */
const GAP = 210;

interface Look {
  readonly paper: Colour;
  readonly flap: Colour;
  /** By language. */
  readonly title: Readonly<Record<'cn' | 'en', string>>;
  /** What the names of its nodes and clips begin with. */
  readonly prefix: 'RedPocket' | 'GoldenPocket';
  /**
   * Played by the plain opening clip only; both grand ones use GRAND_SOUND.
   */
  readonly sound: number;
}
/**
 * The keys are part of the pictures' names, such as red and red_open, and are what callers pass as
 * the look.
 */
export const LOOKS = {
  red: {
    paper: '#d8203a',
    flap: '#ff4a5a',
    title: { cn: '红包抽奖 · 任选一个', en: 'PICK A RED POCKET' },
    prefix: 'RedPocket',
    sound: 23001,
  },
  gold: {
    paper: '#e89a1a',
    flap: '#ffd25a',
    title: { cn: '黄金红包 · 连开多个', en: 'PICK GOLDEN POCKETS' },
    prefix: 'GoldenPocket',
    sound: 23002,
  },
} as const satisfies Record<string, Look>;

/**
 * Paints from back to front. In an open pocket the glow, gold and coins come first, so that the
 * paper drawn over them hides their lower parts and they seem to stick out.
 */
export const envelope = (pen: Pen, { paper, flap }: Look, open: boolean) => {
  const box = { x: 12, y: 26, w: POCKET[0] - 24, h: POCKET[1] - 36 };
  if (open) {
    glow(pen, POCKET[0] / 2, 50, 84, '#fff0a0', 1);
    pen.save();
    pen.translate(POCKET[0] / 2, 66);
    gold(pen, 110, 46);
    pen.restore();
    for (const [x, y] of [
      [44, 34],
      [86, 18],
      [128, 36],
    ] as const)
      coin(pen, x, y, 15, 0.8);
  }
  // Open paper starts 36 lower and is 36 shorter: 26 + 194 and 62 + 158 both end at 220, so the
  // pocket's foot stays put when the pictures change.
  panel(pen, open ? { ...box, y: 62, h: box.h - 36 } : box, {
    skin: { top: flap, bottom: paper, frame: DEEP.gold },
    radius: 16,
    rim: 5,
  });
  // Flap, seal and sign belong to the closed pocket alone.
  if (open) return;
  volume(pen, trace('14,30 156,30 132,92 85,112 38,92'), flap, { lineWidth: 3 });
  volume(pen, trace('85,74 115,104 85,134 55,104'), '#ffd25a', { hard: true, gloss: 1 });
  caption(pen, '福', 85, 104, { size: 32, weight: 900, fill: ['#b8141a'] });
  glint(pen, 44, 46, 12);
};

/**
 * Titles are made once for each language, with the language at the end of the name; the prefab
 * starts out with the _cn one.
 */
export const POCKET_ART: readonly Row[] = [
  ...Object.entries(LOOKS).flatMap(([name, look]) => [
    drawn(`${HOME}/${name}`, POCKET, (pen) => envelope(pen, look, false), { detail: COARSE }),
    drawn(`${HOME}/${name}_open`, POCKET, (pen) => envelope(pen, look, true), { detail: COARSE }),
    ...spoken(`${HOME}/Bonus_${look.prefix}_MSG`, TITLE, look.title, { size: 50, outlineWidth: 5 }),
  ]),
  drawn(`${HOME}/halo`, [260, 260], (pen, { w, h }) => glow(pen, w / 2, h / 2, w / 2, '#ffd070', 1), { detail: 0.6 }),
  drawn(
    `${HOME}/house`,
    HOUSE,
    (pen, box) => panel(pen, { x: 3, y: 3, w: box.w - 6, h: box.h - 6 }, { skin: STYLE.deep, radius: 32, rim: 5 }),
    { detail: COARSE },
  ),
  ...(['Mini', 'Major', 'Grand'] as const).map((tier, i) =>
    drawn(`${HOME}/jp_${tier}`, [180, 44], (pen, { w, h }) =>
      caption(pen, tier.toUpperCase(), w / 2, h / 2, {
        size: 36,
        ...CAPTIONS.gold,
        fill: ['#ffffff', (['#6ae0ff', '#ff9af0', '#ffd23a'] as const)[i]!],
        outline: '#2a0a3a',
        outlineWidth: 4,
      }),
    ),
  ),
];

const two = (i: number) => String(i + 1).padStart(2, '0');
/**
 * Centres the row on 0: the five places are -420, -210, 0, 210 and 420.
 */
const xOf = (i: number) => (i - (COUNT - 1) / 2) * GAP;

const { pocket: OPEN, pocketGrand, goldPocketGrand, score: SCORED, scoreGrand } = MIRROR7011_PART_CLIPS;

/**
 * The closed pocket shakes and swells, then fades out between 0.3 and 0.38 while the open one
 * fades in over the same moment, which hides the change. The argument only stretches the end,
 * where the halo shrinks and dims, and must be more than 0.6, the time of the last fixed key.
 */
const opened = (seconds: number): Curves => ({
  Closed: [
    ...sized({ 0: 1, 0.12: 1.16, 0.24: 0.94, 0.34: 1.2 }),
    curve('angle', { 0: 0, 0.08: -7, 0.16: 7, 0.24: -4, 0.34: 0 }),
    ...faded({ 0: 255, 0.3: 255, 0.38: 0 }),
  ],
  Open: [...sized({ 0: 0.8, 0.3: 0.8, 0.46: 1.18, 0.6: 1, [seconds]: 1 }), ...faded({ 0: 0, 0.3: 0, 0.38: 255 })],
  Halo: [
    ...sized({ 0: 0.3, 0.3: 0.3, 0.6: 1.6, [seconds]: 1.1 }),
    ...faded({ 0: 0, 0.3: 0, 0.4: 255, [seconds]: 130 }),
  ],
});

const GRAND_SOUND = 23009;

/** Single parts of the panel, whose clips it shares with the small ones. */
const partClips = (folder: string, sound: number): Row[] => [
  clip(`${folder}/${OPEN}`, { duration: 1, curves: opened(1), events: heard(sound) }),
  clip(`${folder}/${pocketGrand}`, { duration: 1.8, curves: opened(1.8), events: heard(GRAND_SOUND) }),
  clip(`${folder}/${goldPocketGrand}`, { duration: 1.8, curves: opened(1.8), events: heard(GRAND_SOUND) }),
  clip(`${folder}/${SCORED}`, { duration: 1.2, curves: { Marks: popped(0.3) } }),
  clip(`${folder}/${scoreGrand}`, { duration: 1.8, curves: { Marks: popped(0.3, 0.7) } }),
];

const HOP = { seconds: 2, height: 14 };

/** One pocket after the other. */
const hops = (prefix: string): Curves =>
  Object.fromEntries(
    Array.from({ length: COUNT }, (_, i) => {
      // A hop takes 0.3 but the next starts after 0.2, so neighbours overlap. The fifth runs from
      // 1.0 to 1.3 and the row then rests until 2; more pockets or a shorter HOP.seconds must
      // still leave room for that last landing.
      const from = 0.2 + i * 0.2;
      const steps = { 0: 0, [from]: 0, [from + 0.15]: HOP.height, [from + 0.3]: 0, [HOP.seconds]: 0 };
      // No "Board/" in front, since the board itself plays these clips. That also spares them the
      // extra node of small panels. They move only y, while the panel's idle clip moves scale, so
      // the two don't fight over a curve.
      return [`${prefix}_${two(i)}`, [curve('position.y', steps, 'smooth')]];
    }),
  );

/** `other` makes the small one at another player's place. */
export function pocketPanel(path: string, look: keyof typeof LOOKS, kind: 'draw' | 'gold-draw', other: boolean): Row[] {
  // The flag is turned round: the helper is asked with true for the player's own panel.
  const phase = (name: string) => `${path}/${mirror7011SpecialClip(kind, !other, name)!}`;
  const { prefix, sound } = LOOKS[look];
  const title = `Bonus_${prefix}_MSG`;
  const beckoning = ['In', 'Loop', 'Out'].map((each) => `${path}/Bonus_${prefix}_Select_${each}`);
  // These names say RedPocket for golden panels too, as do the score nodes, so they must not be
  // built from the prefix.
  const summing = ['FNT', 'JP'].map((each) => `${path}/Bonus_RedPocket_Score_${each}`);
  // Paths for clips played by the root. They have to go through lessenedCurves with the same flag
  // that lessened gets, or they would miss the node put in between on small panels.
  const inOrder = <Value>(make: (i: number) => Value) =>
    Object.fromEntries(Array.from({ length: COUNT }, (_, i) => [`Board/${prefix}_${two(i)}`, make(i)]));
  // Halo, open and closed pictures lie on top of each other, and only the closed one shows at
  // first. Their opacities match the first keys of opened, so nothing jumps when the clip starts.
  const pocketOf = (i: number): Branch =>
    node(
      `${prefix}_${two(i)}`,
      { at: [xOf(i), 0], opacity: 255 },
      motions(...[OPEN, pocketGrand, goldPocketGrand].map((name) => `${path}/${name}`)),
      [
        light('Halo', `${HOME}/halo`, [260, 260], { opacity: 0 }),
        image('Open', `${HOME}/${look}_open`, POCKET, { opacity: 0 }),
        image('Closed', `${HOME}/${look}`, POCKET, { opacity: 255 }),
        node('Touch_Button', { size: POCKET }),
      ],
    );
  // Starts inactive, with an empty amount and each tier's mark switched off. The marks sit at -140
  // + 44 = -96, over the pocket's lower part, which is why scores are added to the board after all
  // the pockets.
  const scoreOf = (i: number): Branch =>
    node(
      `Bonus_RedPocket_Score_${two(i)}`,
      { at: [xOf(i), -140], active: false },
      motions(`${path}/${SCORED}`, `${path}/${scoreGrand}`),
      [
        node(
          'Marks',
          { at: [0, 44], opacity: 255 },
          (['Mini', 'Major', 'Grand'] as const).map((tier) =>
            image(`JP_${tier}`, `${HOME}/jp_${tier}`, [180, 44], { active: false }),
          ),
        ),
        node('FNT', { size: SCORE }, amount({ font: 'Bonus_FaFaFa_Credit_FNT', size: 44 })),
      ],
    );
  // The entrance is timed to its length of 1.1: the fifth pocket pops from 0.5 to 1.0 and the
  // house from 0.7 to 1.1. While idle, odd indexes swell by 5% as even ones shrink by 4%, so
  // neighbours move against each other. Of the beckoning clips, the first two hop and the third
  // has no curves.
  return [
    ...partClips(path, sound),
    ...beckoning.map((each, phase) => clip(each, { duration: HOP.seconds, curves: phase < 2 ? hops(prefix) : {} })),
    ...summing.map((each, i) =>
      clip(each, { duration: 0.7 + i * 0.5, curves: { '': sized({ 0: 1, 0.12: 1.25, 0.4: 1 }) }, events: heard(1601) }),
    ),
    clip(phase('in'), {
      duration: 1.1,
      curves: lessenedCurves(other, {
        [`Board/${title}`]: popped(0, 0.5),
        'Board/House': popped(0.7),
        ...inOrder((i) => popped(0.1 + i * 0.1, 0.5)),
      }),
    }),
    clip(phase('idle'), {
      duration: 2,
      loop: true,
      curves: lessenedCurves(
        other,
        inOrder((i) => breathing(2, i % 2 ? 0.05 : -0.04)),
      ),
    }),
    clip(phase('out'), { duration: 0.6, curves: lessenedCurves(other, { Board: shrunk(0.6) }) }),
    prefab(
      path,
      node(
        'Pockets',
        { size: [1564, 640] },
        motions(phase('in'), phase('idle'), phase('out')),
        lessened(other, [
          node('Board', { opacity: 255 }, motions(...beckoning), [
            image(title, `${HOME}/${title}_cn`, TITLE, { at: [0, 200], opacity: 255 }),
            ...Array.from({ length: COUNT }, (_, i) => pocketOf(i)),
            ...Array.from({ length: COUNT }, (_, i) => scoreOf(i)),
            image('House', `${HOME}/house`, HOUSE, { at: [0, -232], opacity: 255 }, motions(...summing), [
              node(
                look === 'gold' ? 'GoldenHouse' : 'RedHouse',
                { size: HOUSE },
                amount({ font: 'Bonus_FaFaFa_Credit_FNT', size: 46 }),
              ),
            ]),
          ]),
        ]),
      ),
    ),
  ];
}
