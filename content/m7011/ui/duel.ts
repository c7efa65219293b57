/*
 * Makes the screen on which a player chooses between two bowls, and the bar with three jackpots.
 * Small tables hold words, colours and places, and both pictures and nodes are made from them. The
 * duel's prefab is written by hand in steps: its tree is grown, the places of the stars are then
 * linked to separate star prefabs, and only after that is it written. The jackpot bar needs no
 * such links and uses the common prefab helper. Clip keys repeat node names and have to follow
 * them.
 */
import { MIRROR7011_ASSETS } from '../../../v2/src/mirror7011/art';
import { curve, type AssetObject } from '../../../v2/src/packages/write';
import { clip, prefab, type Row, type Size } from '../../hosted/bundle/rows';
import { grow, motions, node, type Branch } from '../../hosted/bundle/tree';
import { caption, CAPTIONS, glow, inset, panel, type Colour, type Pen } from '../../kit';
import { glint } from '../../creatures/volume';
import { gold } from '../../creatures/gold';
import { elsewhere, standsFor } from '../build/nodes';
import { DEEP, STYLE } from '../look';
import { amount, breathing, COARSE, drawn, faded, image, light, popped } from './parts';

// ── The choice between both bowls ────────────────────────────────────────────────────────────────────────────────────

const HOME = 'ui/duel';
/**
 * Size of the picture and of its node alike; `paintBowl` draws from the origin and fills this
 * area.
 */
export const BOWL: Size = [330, 300];

/**
 * Word, colour and x of the middle. At 330 wide the bowls reach from -465 to -135 and from 135 to
 * 465, which leaves 270 between them. The key becomes part of picture and node names.
 */
const bowls = { Fa: ['发', '#3a6af0', -300], Cai: ['财', '#1fa86a', 300] } as const satisfies Record<
  string,
  readonly [string, Colour, number]
>;

/**
 * Paints from back to front: panel, glow, gold, and the word over all of them. The shift to the
 * gold's place is undone before the word is drawn, as the word is placed from the picture's
 * corner.
 */
export function paintBowl(pen: Pen, name: keyof typeof bowls): void {
  const [word, colour] = bowls[name];
  const [w, h] = BOWL;
  const skin = { top: colour, bottom: '#140a3a', frame: DEEP.gold } as const;
  panel(pen, inset({ x: 0, y: 0, w, h }, 6), { skin, radius: 60, rim: 10 });
  glow(pen, w / 2, 190, 130, '#ffd070', 0.8);
  pen.save();
  pen.translate(w / 2, 224);
  gold(pen, 230, 84);
  pen.restore();
  caption(pen, word, w / 2, 104, { size: 128, ...CAPTIONS.gold, outlineWidth: 9 });
}

/**
 * Places are measured from the screen's middle, with y upwards, and stay within its 1564 by 640.
 * The order matters for names: the first entry becomes `Star_1`.
 */
const STARS: readonly (readonly [x: number, y: number, kind: 'A' | 'B'])[] = [
  [-470, 150, 'A'],
  [-330, -190, 'B'],
  [-150, 190, 'B'],
  [0, -210, 'A'],
  [160, 180, 'B'],
  [340, -180, 'A'],
  [480, 140, 'B'],
];

const starRows = (['A', 'B'] as const).flatMap((kind): Row[] => {
  const { path } = MIRROR7011_ASSETS.duelStar[kind];
  const loop = MIRROR7011_ASSETS.duelStarLoop[kind].path;
  // Unequal lengths keep the two kinds out of step: loops started together begin together again
  // only after 36.8 seconds. The turn jumps from 90 back to 0 at the loop's end, where the star is
  // faintest, at 40 of 255.
  const seconds = kind === 'A' ? 1.6 : 2.3;
  return [
    clip(loop, {
      duration: seconds,
      loop: true,
      curves: {
        Star: [
          ...breathing(seconds, 0.5),
          ...faded({ 0: 40, [seconds / 2]: 255, [seconds]: 40 }),
          curve('angle', { 0: 0, [seconds]: 90 }),
        ],
      },
    }),
    prefab(
      path,
      node(`Particle_Star_${kind}`, motions(loop), [light('Star', `${HOME}/star_${kind}`, [80, 80], { opacity: 255 })]),
    ),
  ];
});

/** Readers put a star onto each of these places, by the prefab that its first child stands for. */
const place = ([x, y, kind]: (typeof STARS)[number], i: number): Branch =>
  node(`Star_${i + 1}`, { at: [x, y] }, [node(`Particle_Star_${kind}`)]);

/**
 * The opening clip brings in the reel and then one bowl after the other. In the loop the bowls get
 * opposite amounts, 0.05 and -0.05, so one swells while the other shrinks.
 */
export const DUEL_ROWS: readonly Row[] = [
  drawn(`${HOME}/star_A`, [80, 80], (pen) => glint(pen, 40, 40, 38, '#fff0a0')),
  drawn(`${HOME}/star_B`, [80, 80], (pen) => {
    // The glow lies beneath a smaller glint, 28 against the 38 of the other kind, so the two stars
    // differ in look as well as in pace.
    glow(pen, 40, 40, 38, DEEP.light, 0.8);
    glint(pen, 40, 40, 28);
  }),
  ...(['Fa', 'Cai'] as const).map((name) =>
    drawn(`${HOME}/${name}`, BOWL, (pen) => paintBowl(pen, name), { detail: COARSE }),
  ),
  drawn(
    `${HOME}/veil`,
    [1100, 60],
    (pen, box) => panel(pen, inset(box, 2), { skin: STYLE.deep, radius: 28, rim: 4, clear: 0.2 }),
    { detail: 1 },
  ),
  ...starRows,
  clip(MIRROR7011_ASSETS.duelIn.path, {
    duration: 1,
    curves: {
      Bonus_GoldenGame_Reel: popped(0, 0.5),
      'Bonus_GoldenGame_Button/Bonus_GoldenGame_Fa': popped(0.2, 0.5),
      'Bonus_GoldenGame_Button/Bonus_GoldenGame_Cai': popped(0.35, 0.5),
    },
  }),
  clip(MIRROR7011_ASSETS.duelLoop.path, {
    duration: 2,
    loop: true,
    curves: {
      'Bonus_GoldenGame_Button/Bonus_GoldenGame_Fa': breathing(2, 0.05),
      'Bonus_GoldenGame_Button/Bonus_GoldenGame_Cai': breathing(2, -0.05),
    },
  }),
  {
    path: MIRROR7011_ASSETS.duel.path,
    type: 'cc.Prefab',
    // Written out here because the grown tree has to be changed before it is saved, which needs
    // the root in hand.
    write(writer, find, path) {
      const root = grow(
        node(
          'Bonus_GoldenGame',
          { size: [1564, 640] },
          motions(MIRROR7011_ASSETS.duelIn.path, MIRROR7011_ASSETS.duelLoop.path),
          [
            node('Bonus_GoldenGame_Reel', { opacity: 255 }),
            node(
              'Bonus_GoldenGame_Button',
              Object.entries(bowls).map(([name, [, , x]]) =>
                image(`Bonus_GoldenGame_${name}`, `${HOME}/${name}`, BOWL, { at: [x, 0], opacity: 255 }),
              ),
            ),
            node('Particle', STARS.map(place)),
            image('Title', `${HOME}/veil`, [1100, 60], { at: [0, -180] }),
          ],
        ),
        find,
      );
      // Has to come between growing and writing: before, there are no nodes to find, and
      // afterwards the links would miss the prefab.
      markStars(root);
      return writer.prefab(path, root);
    },
  },
];

/** Lets the places of the stars stand for their prefabs. */
function markStars(node: AssetObject): void {
  // The pattern spans the whole name, so the parent `Particle` and places such as `Star_1` give
  // undefined and are merely walked through. Their child `Particle_Star_A` matches and yields A,
  // which picks the prefab.
  const kind = /^Particle_Star_([AB])$/.exec(String(node.fields._name))?.[1] as 'A' | 'B' | undefined;
  if (kind) standsFor(node, elsewhere(MIRROR7011_ASSETS.duelStar[kind]));
  // Goes down the whole tree and relies on each node having a list of children, even an empty one.
  for (const child of node.fields._children as AssetObject[]) markStars(child);
}

// ── The jackpots ─────────────────────────────────────────────────────────────────────────────────────────────────────

const JP = 'ui/jackpot';
/**
 * Size, x and colour are read from here. The small plates begin 172 - 75 = 97 from the middle
 * while the grand one reaches 105, so they overlap by 8. The grand plate is added last and
 * therefore lies on top.
 */
export const TIERS = {
  Mini: [[150, 44], -172, 0, '#3ab8f0'],
  Major: [[150, 44], 172, 0, '#c04af0'],
  Grand: [[210, 62], 0, 0, '#f0384a'],
} as const;

export const JACKPOT_ROWS: readonly Row[] = [
  ...Object.entries(TIERS).map(([name, [size, , , colour]]) =>
    drawn(`${JP}/${name}`, size, (pen, box) => {
      panel(pen, inset(box, 2), { skin: { top: colour, bottom: '#140a3a', frame: DEEP.gold }, radius: 18, rim: 4 });
      caption(pen, name.toUpperCase(), box.w / 2, 13, { size: 15, ...CAPTIONS.gold, outlineWidth: 2 });
    }),
  ),
  drawn(`${JP}/shine`, [240, 90], (pen, { w, h }) => {
    // Flattens a round glow to fit: 90 / 240 is 0.375, so a radius of 120 becomes 45 in height.
    // The shift must come before the scaling, or the middle would be squeezed upwards too.
    pen.translate(w / 2, h / 2);
    pen.scale(1, h / w);
    glow(pen, 0, 0, w / 2, '#ffd070');
  }),
  clip(MIRROR7011_ASSETS.jackpotLoop.path, {
    duration: 3,
    loop: true,
    curves: { Shine: faded({ 0: 120, 1.5: 255, 3: 120 }) },
  }),
  prefab(
    MIRROR7011_ASSETS.jackpot.path,
    node('Jackpot_UI_BG', { size: [1564, 640] }, motions(MIRROR7011_ASSETS.jackpotLoop.path), [
      light('Shine', `${JP}/shine`, [280, 110], { at: [0, 286], opacity: 120 }),
      node('Battle_JP_BG', { at: [0, 286] }, [
        ...(['Mini', 'Major'] as const).map((name) => {
          // The lower-case name of the tier becomes the node that holds its label, so `Mini` leads
          // to `mini/mLabel`.
          const [size, x] = TIERS[name];
          return image(`Battle_JP_BG_${name}`, `${JP}/${name}`, size, { at: [x, 0] }, [
            node(name.toLowerCase(), { at: [0, -7] }, [
              node('mLabel', { size: [132, 24] }, amount({ font: 'Battle_UI_JPBoard_FNT', size: 20 })),
            ]),
          ]);
        }),
        image('Battle_JP_BG_Grand', `${JP}/Grand`, TIERS.Grand[0], {}, [
          node('grand', { at: [0, -8], size: [170, 30] }, [node('BonusShrinkNumber')]),
        ]),
      ]),
    ]),
  ),
];
