/*
 * Draws the pictures of the wheel and builds, for either kind, the clips and the prefab that use
 * them. Ten equal pieces of a ring are painted upright and then set around the centre, each turned
 * by its place. wheelPanel joins the parts: it takes the look from LOOKS and clip names from the
 * shared art tables, and leaves out the prompt at another player's place. The clips turn the light
 * sweep and swell the hub, but have no curve for the hands.
 */
import { mirror7011SpecialClip, MIRROR7011_PART_CLIPS } from '../../../v2/src/mirror7011/art';
import { curve } from '../../../v2/src/packages/write';
import { trace } from '../../creatures/curve';
import { coin } from '../../creatures/gold';
import { glint, volume } from '../../creatures/volume';
import { around } from '../../hosted/art/auras';
import { wheelFrame, wheelHub } from '../../hosted/art/wheel';
import { clip, prefab, type Row, type Size } from '../../hosted/bundle/rows';
import { motions, node, type Branch } from '../../hosted/bundle/tree';
import { caption, CAPTIONS, darker, glow, lighter, linear, radial, type Colour, type Pen } from '../../kit';
import { DEEP } from '../look';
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
  turning,
  spoken,
  type Texts,
} from './parts';

/** A wheel whose hand turns over ten boards. The golden one is turned twice, and has a hand for each time. */

const HOME = 'ui/wheels';
const PLACES = 10;
/**
 * From the wheel's centre to a board's middle. The ring reaches from 154 to 272, so a hand with
 * its tip at 148 ends just inside it. A new value needs new sizes for BOARD and FACE and new
 * shapes for the hands.
 */
const RADIUS = 212;
/**
 * Must hold the lit piece too, which is about 154 wide between its outer corners before its stroke
 * of 9 is added.
 */
const BOARD: Size = [166, 146];
const FACE: Size = [600, 600];
const HAND: Size = [90, 300];
const TITLE: Size = [520, 90];
/** The title's size between the wheel and the screen's edge. */
const BESIDE: Size = [416, 72];
const TOTAL: Size = [260, 70];

/** What the player reads while the wheel waits for him, and the name of its node. */
const PROMPT: Texts = { cn: '点击开转', en: 'TAP TO SPIN' };
/**
 * Serves as picture name, node name and curve key alike.
 */
const PROMPT_MSG = 'Bonus_Wheel_Tap_MSG';

type Kind = 'roulette' | 'gold-roulette';

interface Look {
  /** What the names of its nodes and clips begin with. */
  readonly prefix: string;
  readonly face: Colour;
  readonly rim: Colour;
  readonly title: Texts;
  /**
   * One picture and one pointer node are made for each colour, in this order.
   */
  readonly hands: readonly Colour[];
}
/**
 * The keys go into the picture names, and wheelPanel asks for those by its kind. `satisfies`
 * checks the shape while the literal types stay.
 */
const LOOKS = {
  roulette: {
    prefix: 'Bonus_BaseWheel',
    face: '#3a1f9a',
    rim: '#7a5af0',
    title: { cn: '幸运转盘', en: 'LUCKY WHEEL' },
    hands: ['#ff4a5a'],
  },
  'gold-roulette': {
    prefix: 'Bonus_GoldenWheel',
    face: '#7a2a10',
    rim: '#e8a02a',
    title: { cn: '黄金转盘', en: 'GOLDEN WHEEL' },
    hands: ['#ff4a5a', '#3ac8f0'],
  },
} as const satisfies Record<Kind, Look>;

/** By what a place pays, and by the jackpots. */
const BOARDS = {
  Board_G: '#2fa85a',
  Board_G_JP: '#2a9ad0',
  Board_B: '#b02ad0',
  Board_R: '#e0283a',
} as const satisfies Record<string, Colour>;
/**
 * The keys become the pictures' names, the words painted on them and, after Reward_, the names of
 * the nodes.
 */
const TIERS = { Mini: '#6ae0ff', Major: '#ff9af0', Grand: '#ffd23a' } as const satisfies Record<string, Colour>;

/** A piece of the ring, upright. */
const piece = (pen: Pen, grow = 0) => {
  // Half of a tenth of the circle, about 0.314, less 0.03. Neighbours are so parted by 0.06, which
  // is about 13 at the ring's middle.
  const half = Math.PI / PLACES - 0.03;
  const [inner, outer] = [RADIUS - 58 - grow, RADIUS + 60 + grow];
  // Puts the origin at the wheel's centre, far below the picture, so the arcs bend as the whole
  // ring does. The pen stays moved, and the gradient of the caller counts on that.
  pen.translate(BOARD[0] / 2, BOARD[1] / 2 + RADIUS);
  pen.beginPath();
  pen.arc(0, 0, outer, -Math.PI / 2 - half, -Math.PI / 2 + half);
  // Runs backwards, so that the outline comes home along the inner edge instead of crossing the
  // piece.
  pen.arc(0, 0, inner, -Math.PI / 2 + half, -Math.PI / 2 - half, true);
  pen.closePath();
  return { inner, outer };
};

export const WHEEL_ART: readonly Row[] = [
  ...Object.entries(BOARDS).flatMap(([name, colour]) => [
    drawn(
      `${HOME}/${name}`,
      BOARD,
      (pen) => {
        const { inner, outer } = piece(pen);
        // Stops are shares of the outer radius, counted from the wheel's centre. The first stands
        // at 154 / 272, about 0.57, where the piece begins; from 0 the darkest shades would fall
        // in the empty middle.
        pen.fillStyle = radial(pen, 0, 0, outer, [
          [inner / outer, darker(colour, 0.5)],
          [0.82, colour],
          [1, lighter(colour, 0.35)],
        ]);
        pen.fill();
        pen.lineWidth = 3.5;
        pen.strokeStyle = DEEP.gold;
        pen.stroke();
      },
      { detail: COARSE },
    ),
    drawn(
      `${HOME}/${name}_light`,
      BOARD,
      (pen) => {
        piece(pen, 2);
        pen.lineWidth = 9;
        pen.strokeStyle = lighter(colour, 0.6);
        pen.stroke();
        // Cutting to seven characters leaves #rrggbb without an alpha, so the added 50 becomes the
        // alpha: 80 of 255.
        pen.fillStyle = `${lighter(colour, 0.5).slice(0, 7)}50`;
        pen.fill();
      },
      { detail: COARSE },
    ),
  ]),
  ...Object.entries(TIERS).map(([tier, colour]) =>
    drawn(`${HOME}/tier_${tier}`, [112, 36], (pen, { w, h }) =>
      caption(pen, tier.toUpperCase(), w / 2, h / 2, {
        size: 28,
        ...CAPTIONS.gold,
        fill: ['#ffffff', colour],
        outline: '#2a0a3a',
        outlineWidth: 3.5,
        maxWidth: w - 4,
      }),
    ),
  ),
  ...Object.entries(LOOKS).flatMap(([name, { prefix, face, rim, title, hands }]) => [
    drawn(
      `${HOME}/${name}_face`,
      FACE,
      (pen, box) => {
        // The face is painted around its middle, but wheelFrame gets the box with its corner at
        // the origin, so the shift must be undone before it. The frame comes last and lies over
        // the face.
        pen.save();
        pen.translate(box.w / 2, box.h / 2);
        pen.fillStyle = radial(pen, 0, 0, RADIUS + 62, [lighter(face, 0.2), [0.6, face], darker(face, 0.6)]);
        pen.beginPath();
        pen.arc(0, 0, RADIUS + 62, 0, 7);
        pen.fill();
        // Thirty is even, so the two colours alternate all the way round. At 140 from the centre
        // the lamps lie inside the ring's inner edge.
        around(pen, 30, RADIUS - 72, (i) => glow(pen, 0, 0, 9, i % 2 ? DEEP.light : DEEP.gold, 0.9));
        pen.restore();
        wheelFrame(RADIUS + 62 - 44 + 44 - 20, rim)(pen, box);
      },
      { detail: 1, sheet: `${HOME}/${name}` },
    ),
    ...spoken(`${HOME}/${prefix}_MSG`, TITLE, title, { size: 66, outlineWidth: 5 }),
    ...hands.map((colour, i) =>
      drawn(
        `${HOME}/${name}_hand_${i + 1}`,
        HAND,
        (pen, { w, h }) => {
          // With the origin in the middle of the picture, the hand turns about its root when its
          // node is turned. The tail reaches 20 past that point, where the hub covers it.
          pen.translate(w / 2, h / 2);
          volume(pen, trace('0,-148 17,-104 9,-30 13,20 -13,20 -9,-30 -17,-104'), colour, { gloss: 1, lineWidth: 3 });
          volume(pen, trace('0,-140 6,-108 0,-92 -6,-108'), '#fff0b0', { hard: true, gloss: 1, lineWidth: 1.5 });
        },
        { detail: COARSE },
      ),
    ),
  ]),
  ...spoken(`${HOME}/${PROMPT_MSG}`, TITLE, PROMPT, { size: 50, outlineWidth: 5 }),
  drawn(`${HOME}/hub`, [150, 150], wheelHub('#5a2ad0'), { detail: COARSE }),
  drawn(
    `${HOME}/sweep`,
    FACE,
    (pen, { w, h }) => {
      pen.translate(w / 2, h / 2);
      // The rotations add up, so 24 slices make a tail of 1.44, about 82 degrees, whose alpha
      // climbs from 0 to 115. When it is spun clockwise, the brightest slice leads.
      for (let i = 0; i < 24; i++) {
        pen.rotate(0.06);
        // padStart keeps the alpha at two digits: 5 has to become 05, or the colour would not be a
        // valid one.
        pen.fillStyle = linear(pen, 0, -RADIUS + 60, 0, -RADIUS - 60, [
          `#ffffff${(i * 5).toString(16).padStart(2, '0')}`,
          '#ffffff00',
        ]);
        pen.beginPath();
        pen.moveTo(0, 0);
        // Each slice is 0.07 wide against a step of 0.06, so they overlap and leave no seams.
        pen.arc(0, 0, RADIUS + 58, -Math.PI / 2 - 0.035, -Math.PI / 2 + 0.035);
        pen.fill();
      }
    },
    { detail: 0.7, sheet: `${HOME}/sweep` },
  ),
  drawn(`${HOME}/total`, TOTAL, (pen, { w, h }) => {
    glow(pen, w / 2, h / 2, w / 2, '#000000', 0.2);
    for (const side of [0.1, 0.9]) coin(pen, w * side, h / 2, 17);
    glint(pen, w * 0.1 - 6, h / 2 - 8, 8);
  }),
];

const two = (i: number) => String(i + 1).padStart(2, '0');
const { board: WIN, boardGrand, whirl, goldWhirl } = MIRROR7011_PART_CLIPS;

/**
 * Each board holds all three number nodes, of which FNT_B starts active.
 */
const FONTS = { FNT_G: 'Bonus_Reel_Gold_FNT', FNT_Y: 'Bonus_Reel_Yello_FNT', FNT_B: 'Bonus_Reel_Blue_FNT' } as const;

const placeOf = (path: string, i: number): Branch => {
  // Clockwise from the top with y upwards: place 0 lies at (0, 212), place 1 at about (125, 172).
  // A node's angle grows anticlockwise, hence the minus below: -36 for place 1 keeps its piece
  // pointing outwards.
  const angle = (i / PLACES) * 2 * Math.PI;
  const at = [Math.sin(angle) * RADIUS, Math.cos(angle) * RADIUS] as const;
  // Plain and lit boards carry the same four names, under Board and under FX. Of the plain ones
  // Board_G starts active, of the lit ones none, so a place that changes its kind needs both sets
  // switched.
  const boards = (ending: string) =>
    Object.keys(BOARDS).map((name) =>
      image(name, `${HOME}/${name}${ending}`, BOARD, { active: name === 'Board_G' && !ending }),
    );
  // All ten boards share the two clip paths, whose curves name FX and Reward_JP as seen from the
  // board.
  return node(
    `Bonus_Wheel_Board_${two(i)}`,
    { at, angle: -i * (360 / PLACES) },
    motions(`${path}/${WIN}`, `${path}/${boardGrand}`),
    [
      node('Board', boards('')),
      node('FX', { opacity: 0 }, boards('_light')),
      node(
        'Reward_FNT',
        Object.entries(FONTS).map(([name, font]) =>
          node(name, { at: [0, 10], size: [112, 44], active: name === 'FNT_B' }, amount({ font, size: 32 })),
        ),
      ),
      node(
        'Reward_JP',
        { active: false },
        Object.keys(TIERS).map((tier) => image(`Reward_${tier}`, `${HOME}/tier_${tier}`, [112, 36], { at: [0, 10] })),
      ),
    ],
  );
};

/** Dark before and after. */
const flashing = (times: number, seconds: number) => {
  // Keys alternate between dim and bright. For 5 times in 1.4 seconds there are 11 of them, 0.14
  // apart: 0, 255, 40, 255 and so on, with 0 at the end. Only the first and the last index divide
  // by `steps`, which tells them from the dips at 40.
  const steps = times * 2;
  const shine = (i: number) => (i % 2 ? 255 : i % steps ? 40 : 0);
  return faded(Object.fromEntries(Array.from({ length: steps + 1 }, (_, i) => [(i / steps) * seconds, shine(i)])));
};

export function wheelPanel(path: string, kind: Kind, other: boolean): Row[] {
  // The lookup may have no answer, which the `!` overrules, so it must be asked only for phases it
  // knows; here in, idle and out.
  const phase = (name: string) => `${path}/${mirror7011SpecialClip(kind, !other, name)!}`;
  const isGold = kind === 'gold-roulette';
  const spin = `${path}/${isGold ? goldWhirl : whirl}`;
  // Later children lie on top: the second hand is drawn over the first at 0.82 of its size, so
  // both are seen, and the hub over the roots of both.
  const { hands, prefix } = LOOKS[kind];
  // A player's own title and prompt stand left of the wheel at 36 and -36; each is 72 high, so
  // they just meet. At another player's place the title stands above the wheel, and there is no
  // prompt.
  const title = `${prefix}_MSG`;
  const summing = ['FNT', 'JP'].map((each) => `${path}/Bonus_WheelLOGO_Score_${each}`);
  // The tree passes through lessened and the panel's curves through lessenedCurves with the same
  // flag, so change them together. In the spin the sweep makes 6.5 turns, on average 450 degrees a
  // second at first, then 500, then about 147. The prompt is gone after 0.2 seconds and is back at
  // 7 only on the golden wheel, which is why only that one fades a prompt on its way out.
  return [
    clip(`${path}/${WIN}`, {
      duration: 1.4,
      curves: { FX: flashing(5, 1.4), Reward_JP: sized({ 0: 1, 0.3: 1.4, 0.7: 1.1, 1.4: 1 }) },
      events: heard(22005),
    }),
    clip(`${path}/${boardGrand}`, {
      duration: 2.4,
      curves: { FX: flashing(10, 2.4), Reward_JP: sized({ 0: 1, 0.3: 1.7, 1: 1.3, 2.4: 1.1 }) },
      events: heard(22006),
    }),
    ...summing.map((each, i) =>
      clip(each, { duration: 0.7 + i * 0.5, curves: { '': sized({ 0: 1, 0.12: 1.4, 0.4: 1 }) }, events: heard(1601) }),
    ),
    clip(spin, {
      duration: 7,
      curves: lessenedCurves(other, {
        'Board/Sweep': [
          curve('angle', { 0: 0, 2: -900, 4: -1900, 7: -2340 }),
          ...faded({ 0: 0, 0.6: 255, 5: 200, 7: 0 }),
        ],
        'Board/Hub': breathing(7, 0.1),
        // Only the golden wheel waits for another tap.
        ...(!other && { [PROMPT_MSG]: faded({ 0: 255, 0.2: 0, 6.8: 0, 7: isGold ? 255 : 0 }) }),
      }),
      events: heard(22003),
    }),
    clip(phase('in'), {
      duration: 1,
      curves: lessenedCurves(other, {
        Board: [
          ...sized({ 0: 0.01, 0.6: 1.06, 0.9: 1, 1: 1 }),
          curve('angle', { 0: 160, 0.9: 0 }),
          ...faded({ 0: 0, 0.3: 255 }),
        ],
        [title]: popped(0.5),
        ...(!other && { [PROMPT_MSG]: popped(0.7) }),
      }),
    }),
    clip(phase('idle'), {
      duration: 3,
      loop: true,
      curves: lessenedCurves(other, {
        'Board/Hub': breathing(3, 0.08),
        'Board/Sweep': [...turning(3), ...faded({ 0: 90, 3: 90 })],
        [other ? title : PROMPT_MSG]: breathing(3, 0.04),
      }),
    }),
    clip(phase('out'), {
      duration: 0.6,
      curves: lessenedCurves(other, {
        Board: shrunk(0.6),
        [title]: faded({ 0: 255, 0.3: 0 }),
        ...(!other && isGold && { [PROMPT_MSG]: faded({ 0: 255, 0.3: 0 }) }),
      }),
    }),
    prefab(
      path,
      node(
        'Wheel',
        { size: [1564, 640] },
        motions(phase('in'), phase('idle'), phase('out'), spin),
        lessened(other, [
          node('Board', { opacity: 255, scale: 0.98 }, [
            image('Face', `${HOME}/${kind}_face`, FACE),
            ...Array.from({ length: PLACES }, (_, i) => placeOf(path, i)),
            light('Sweep', `${HOME}/sweep`, FACE, { opacity: 0 }),
            node(
              isGold ? 'Bonus_GoldenWheel_Pointer_All' : 'Bonus_BaseWheel_Pointer_All',
              hands.map((_, i) =>
                image(`Pointer_${i + 1}`, `${HOME}/${kind}_hand_${i + 1}`, HAND, { scale: 1 - i * 0.18 }),
              ),
            ),
            image('Hub', `${HOME}/hub`, [150, 150], { opacity: 255 }),
            node(
              'TotalScore',
              { at: [0, 0], size: [140, 60] },
              motions(...summing),
              amount({ font: 'Bonus_Reel_Yello_FNT', size: 36 }),
            ),
          ]),
          image(title, `${HOME}/${title}_cn`, other ? TITLE : BESIDE, {
            at: other ? [0, 350] : [-505, 36],
            opacity: 255,
          }),
          ...(other ? [] : [image(PROMPT_MSG, `${HOME}/${PROMPT_MSG}_cn`, BESIDE, { at: [-505, -36], opacity: 255 })]),
        ]),
      ),
    ),
  ];
}
