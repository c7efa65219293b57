/*
 * Draws the scratch cards and the medal shown over a paid one, as rows of pictures, clips and
 * prefabs. Pictures are stored under ui/scratch by name, and the prefabs find them by the same
 * paths. scratchCard and scratchMedal each return their clips followed by the prefab that plays
 * them. A clip reaches a node by its name or path in the tree, so a node that is renamed must be
 * renamed in the curves too.
 */
import { MIRROR7011_ASSETS, MIRROR7011_MEDAL_CLIPS } from '../../../v2/src/mirror7011/art';
import { flatParticles, solidParticles, type AssetObject, type Motion } from '../../../v2/src/packages/write';
import { trace } from '../../creatures/curve';
import { coin } from '../../creatures/gold';
import { glint, volume } from '../../creatures/volume';
import { medal as paintMedal, ribbon, sunburst } from '../../hosted/art/big-win';
import { clip, prefab, type Row, type Size } from '../../hosted/bundle/rows';
import { motions, node, part, type Branch, type Part } from '../../hosted/bundle/tree';
import { apart, button, glow, inset, linear, panel, random, SKINS, type Box, type Colour, type Pen } from '../../kit';
import { DEEP } from '../look';
import { looks } from '../particles/looks';
import {
  amount,
  breathing,
  COARSE,
  drawn,
  faded,
  image,
  light,
  line,
  popped,
  shrunk,
  sized,
  turning,
  spoken,
  type Texts,
} from './parts';

/** Cards with eight cells under a cover. The third kind pays more, and has a second cover over its multiplier. */

const HOME = 'ui/scratch';
const CARD: Size = [620, 420];
const NAME: Size = [440, 64];
const CELL: Size = [128, 84];
/**
 * Four columns 136 apart with cells 128 wide span 536, and the two rows span 180. AREA leaves 8 on
 * each side of that, so a change of CELL or of the steps in cellAt needs a new AREA, or cells peep
 * out from under the cover.
 */
const AREA: Size = [552, 196];
const EX_AREA: Size = [220, 60];
const PUSH: Size = [220, 66];

interface Card {
  readonly title: Texts;
  readonly top: Colour;
  readonly bottom: Colour;
}
/**
 * The keys go into the picture names, card_1 to card_3, which scratchCard asks for by its type.
 */
const CARDS: Readonly<Record<1 | 2 | 3, Card>> = {
  1: { title: { cn: '珍珠刮刮乐', en: 'PEARL SCRATCH' }, top: '#3a9af0', bottom: '#12408a' },
  2: { title: { cn: '龙宫刮刮乐', en: 'PALACE SCRATCH' }, top: '#b05af0', bottom: '#4a127a' },
  3: { title: { cn: '至尊刮刮乐', en: 'ROYAL SCRATCH' }, top: '#f0a02a', bottom: '#8a3a08' },
};

/**
 * Counts four to a row from the top left, with y upwards: cell 0 lies at (-204, 50) and cell 7 at
 * (204, -46). The middle of the two rows is therefore 2 and not 0, which the place of the cover
 * makes up for.
 */
const cellAt = (i: number) => [((i % 4) - 1.5) * 136, i < 4 ? 50 : -46] as const;
/** Masks that are drawn by strokes. */
const STROKES = 2;
/** Where the cells' middle lies on the card. */
const CELLS_Y = 6;

/**
 * Returns a painter, so that both covers share one pattern and differ only in the name given to
 * random and in their colours.
 */
const cover =
  (name: string, colours: readonly [Colour, Colour]) =>
  (pen: Pen, box: Box): void => {
    const chance = random(name);
    pen.beginPath();
    // The rounded clip comes first, so neither the fill nor a shape near the edge paints outside
    // the corners.
    pen.roundRect(0, 0, box.w, box.h, 14);
    pen.clip();
    pen.fillStyle = linear(pen, 0, 0, box.w, box.h, [
      colours[0],
      [0.3, colours[1]],
      [0.5, colours[0]],
      [0.75, colours[1]],
      colours[0],
    ]);
    pen.fillRect(0, 0, box.w, box.h);
    // One shape for each 26 of width, rounded up: 22 on the cover that is 552 wide, 9 on the one
    // that is 220 wide.
    for (let i = 0; i < box.w / 26; i++) {
      apart(pen, () => {
        pen.translate(chance.between(0, box.w), chance.between(0, box.h));
        pen.rotate(chance.between(-0.6, 0.6));
        pen.globalAlpha = 0.35;
        volume(pen, trace('-16,0 -4,-8 10,0 -4,8'), colours[1], { gloss: 0.6, lineWidth: 1 });
      });
    }
  };

/** Stands on the cover, and is rubbed away with it. */
const INVITATIONS = {
  cover: { size: AREA, texts: { cn: '刮 开 有 奖', en: 'SCRATCH HERE' }, letters: 54 },
  cover_ex: { size: EX_AREA, texts: { cn: '刮开加倍', en: 'MULTIPLIER' }, letters: 32 },
} as const;

/** Around the cells that have won. */
const markPicture = drawn(`${HOME}/mark`, CELL, (pen, box) => {
  glow(pen, box.w / 2, box.h / 2, box.w / 2, '#ff5a2a', 0.4);
  // Widest first, since each stroke is laid over the one before. Widths of 11, 6 and 2 leave 2.5
  // of the dark colour and 2 of the red on either side.
  for (const [width, colour] of [
    [11, '#7a1400'],
    [6, '#ff3a2a'],
    [2, '#ffd0a0'],
  ] as const) {
    pen.beginPath();
    // An end angle of 7 is more than a full turn, about 6.28, so the ring closes. Its half width
    // of about 56 and half of the widest stroke, 5.5, stay inside the 64 that the picture has.
    pen.ellipse(box.w / 2, box.h / 2, box.w * 0.44, box.h * 0.42, -0.06, 0, 7);
    pen.lineWidth = width;
    pen.strokeStyle = colour;
    pen.stroke();
  }
});

/**
 * Texts are made by `spoken` under a name ending in _MSG, and the prefabs ask for that name with
 * _cn added. The mark's row stands in SCRATCH_MARK as well, because the card's cells and the
 * mark's own prefab both point to it.
 */
export const SCRATCH_ART: readonly Row[] = [
  ...Object.entries(INVITATIONS).flatMap(([name, { size, texts, letters }]) =>
    spoken(`${HOME}/${name}_MSG`, size, texts, {
      size: letters,
      weight: 900,
      fill: ['#ffffffb0'],
      outline: '#4a5070',
      outlineWidth: 2,
    }),
  ),
  ...Object.entries(CARDS).flatMap(([type, { title, top, bottom }]) => [
    ...spoken(`${HOME}/card_${type}_MSG`, NAME, title, { size: 44, outlineWidth: 4.5 }),
    drawn(
      `${HOME}/card_${type}`,
      CARD,
      (pen, box) => {
        panel(pen, inset(box, 6), { skin: { top, bottom, frame: DEEP.gold }, radius: 34, rim: 9 });
        // The coins' middles at 60 and 560 lie outside the title, which takes 90 to 530, and level
        // with it: the title hangs 160 above the card's middle, which is 50 below its top edge.
        for (const x of [60, box.w - 60]) coin(pen, x, 50, 21);
        glint(pen, 52, 42, 12);
      },
      { detail: COARSE },
    ),
  ]),
  drawn(`${HOME}/cell`, CELL, (pen, box) =>
    panel(pen, inset(box, 2), { skin: { top: '#fffaf0', bottom: '#f0d8a8', frame: '#d89a3a' }, radius: 12, rim: 3 }),
  ),
  drawn(`${HOME}/cover`, AREA, cover('cover', ['#c8d0e8', '#8a94b8']), { detail: COARSE, sheet: `${HOME}/cover` }),
  drawn(`${HOME}/cover_ex`, EX_AREA, cover('more', ['#ffe29a', '#d8982a']), {
    detail: COARSE,
    sheet: `${HOME}/cover_ex`,
  }),
  drawn(`${HOME}/push`, PUSH, (pen, box) => button(pen, inset(box, 2), { skin: SKINS.gold }), { detail: COARSE }),
  markPicture,
];

/**
 * Put under each of the eight cells, and inactive at first, so that a fresh card shows no winner.
 */
const MARK = image('ScratchCard_Select', `${HOME}/mark`, CELL, { active: false });

/**
 * A cover that is rubbed away by the strokes of its mask. The script belongs to the game; readers take its numbers from here.
 * Touches fall on the node around both.
 */
const covered = (
  name: string,
  mask: string,
  picture: keyof typeof INVITATIONS,
  at: readonly [number, number],
): Branch => {
  // The touch node has the cover's size and holds the mask, which holds the cover, which holds the
  // invitation. As the mask is inverted, the cover is whole while nothing is drawn, and each
  // stroke takes a piece out of it. The outer name is made from the mask's, and COVERS must list
  // it in that form for the clips to find it.
  const { size } = INVITATIONS[picture];
  return node(`${mask}_Touch`, { at, size, opacity: 255 }, [
    node(
      mask,
      { size },
      part('cc.Mask', { type: STROKES, inverted: true }),
      part('cc.Graphics'),
      part('ScratchComponent', { brushSize: 30, completeThreshold: 70, gridSize: 20 }),
      [image(name, `${HOME}/${picture}`, size, {}, [image(`${picture}_MSG`, `${HOME}/${picture}_MSG_cn`, size)])],
    ),
  ]);
};

/**
 * The cover of the cells must come first, as scratchCard takes only the first name for kinds 1 and
 * 2.
 */
const COVERS = ['Mask_Touch', 'Mask_EX_Touch'];

/**
 * Shared by the multiplier and its cover, which have the same size too, so the one hides the other
 * exactly.
 */
const EX_AT = [-160, -140] as const;
/** By what the third kind multiplies its sum. The live page's cards pay without it. */
const MULTIPLIER = image(
  'ScratchCard_Multiplier',
  `${HOME}/cell`,
  EX_AREA,
  { at: EX_AT, opacity: 255, active: false },
  line('', 40, { tint: '#b8141a', outline: '#fff0d0' }),
);

/**
 * What closes a player's own card. The cover's height of 38 is the middle of the cells: 36 for
 * their parent plus 2 for the rows. For the third kind the button moves right and takes 20 to 240,
 * clear of the multiplier, which takes -270 to -50.
 */
const closing = (type: 1 | 2 | 3): Branch[] => [
  covered('ScratchCard_area', 'Mask', 'cover', [0, CELLS_Y + 32]),
  ...(type === 3 ? [covered('ScratchCard_EX_area02', 'Mask_EX', 'cover_ex', EX_AT)] : []),
  node('ScratchCard_Button', { at: [type === 3 ? 130 : 0, -146], opacity: 255 }, [
    image('ScratchCard_Sprite', `${HOME}/push`, PUSH, {}, [
      node('ScratchCard_Label', { size: [200, 44] }, line('', 28)),
    ]),
  ]),
];

/** A card at another player's place is open, and has no button. */
export function scratchCard(path: string, type: 1 | 2 | 3, other = false): Row[] {
  // The third kind has clip names of its own, such as Bonus_ScratchCard_Ex_In. Kinds 1 and 2 share
  // their names, and only the prefab's path in front keeps them apart.
  const [into, idle, out] = (['In', 'Idle', 'Out'] as const).map(
    (phase) => `${path}/Bonus_ScratchCard_${type === 3 ? 'Ex_' : ''}${phase}`,
  ) as [string, string, string];
  const covers = (curve: ReturnType<typeof popped>) =>
    Object.fromEntries(COVERS.slice(0, type === 3 ? 2 : 1).map((name) => [name, curve]));
  const cell = (i: number): Branch =>
    image(
      `Points_${i}`,
      `${HOME}/cell`,
      CELL,
      { at: cellAt(i) },
      line('', 30, { tint: '#000000', outline: '#fff0d0' }),
      [MARK],
    );
  // Curves are added under the same conditions as the nodes in the prefab below, so no clip names
  // a node that is absent. The covers and the button come after the multiplier among the children,
  // and so are drawn over it. While idle, a player's own card breathes by its button, an open one
  // as a whole.
  return [
    clip(into, {
      duration: 0.7,
      curves: {
        ScratchCard_BG: popped(0, 0.6),
        ...(type === 3 && { ScratchCard_Multiplier: popped(0, 0.6) }),
        ...(!other && { ...covers(popped(0, 0.6)), ScratchCard_Button: popped(0.2) }),
      },
    }),
    clip(idle, {
      duration: 2.4,
      loop: true,
      curves: other ? { ScratchCard_BG: breathing(2.4, 0.02) } : { ScratchCard_Button: breathing(2.4, 0.06) },
    }),
    clip(out, {
      duration: 0.5,
      curves: {
        ScratchCard_BG: shrunk(0.5),
        ...(type === 3 && { ScratchCard_Multiplier: shrunk(0.5) }),
        ...(!other && { ScratchCard_Button: shrunk(0.3) }),
      },
    }),
    prefab(
      path,
      node('ScratchCard', { size: [1564, 640] }, motions(into, idle, out), [
        node('ScratchCard_BG', { at: [0, CELLS_Y + 30], opacity: 255 }, [
          image('Paper', `${HOME}/card_${type}`, CARD, { at: [0, -CELLS_Y - 10] }, [
            image(`card_${type}_MSG`, `${HOME}/card_${type}_MSG_cn`, NAME, { at: [0, CARD[1] / 2 - 50] }),
          ]),
          ...Array.from({ length: 8 }, (_, i) => cell(i)),
        ]),
        ...(type === 3 ? [MULTIPLIER] : []),
        ...(other ? [] : closing(type)),
      ]),
    ),
  ];
}

/**
 * The mark as a prefab of its own. Its node is named as in the cells, but the picture sits on a
 * child and nothing is inactive.
 */
export const SCRATCH_MARK: readonly Row[] = [
  markPicture,
  prefab(
    MIRROR7011_ASSETS.scratchMark.path,
    node('ScratchCard_Select', { size: CELL }, [image('Mark', `${HOME}/mark`, CELL)]),
  ),
];

// ── The medal over a card that has paid ──────────────────────────────────────────────────────────────────────────────

const DISC: Size = [300, 300];
const BAND: Size = [520, 122];

export const MEDAL_ART: readonly Row[] = [
  drawn(`${HOME}/medal`, DISC, paintMedal('#ffc23a', '#3a6ad8'), { detail: COARSE }),
  drawn(`${HOME}/medal_ex`, DISC, paintMedal('#ffd25a', '#c82a8a'), { detail: COARSE }),
  drawn(`${HOME}/band`, BAND, ribbon('#c8284a'), { detail: COARSE }),
  drawn(`${HOME}/beams`, [240, 240], sunburst('#fff6c8', '#ffb04a'), { detail: 0.8 }),
  ...spoken(`${HOME}/won_MSG`, [320, 70], { cn: '恭喜中奖', en: 'WINNER' }, { size: 52, outlineWidth: 5 }),
];

/** First the player sees which cells have won. */
const FROM = 1.4;
/**
 * Staggered from FROM: the disc at 1.4, the band at 1.65, the word at 1.8 and the score at 1.9,
 * while the light fades in from 1.4 to 1.8. Both ways in use these curves, the richer one with a
 * Score of its own.
 */
const medalCurves: NonNullable<Motion['curves']> = {
  'Medal_All/Disc': popped(FROM, 0.5),
  'Medal_All/Band': popped(FROM + 0.25),
  'Medal_All/Won': popped(FROM + 0.4),
  'Medal_All/Score': popped(FROM + 0.5),
  'Medal_All/Light_BG_FX': faded({ 0: 0, [FROM]: 0, [FROM + 0.4]: 255 }),
};

/**
 * The name's ending chooses the look: 001 gives stars of light, another ending gives coins with
 * tiles. Each fires a single burst of 16, and `most` must not be lower than that, or part of the
 * burst is lost.
 */
const emitter =
  (name: string, delay: number, warm: Colour): Part =>
  (find) =>
    solidParticles({
      ...looks(find, name.endsWith('001') ? 'star' : 'coins', warm, name.endsWith('001') ? 'light' : 'cloth'),
      ...(!name.endsWith('001') && { tiles: [3, 2] as const }),
      loop: false,
      seconds: 1,
      delay,
      bursts: { 0: 16 },
      most: 16,
      life: [0.7, 1.3],
      speed: [240, 520],
      size: [20, 44],
      gravity: 60,
      from: { shape: 'sphere', radius: 40 },
      fades: { 0: '#ffffff', 0.7: '#ffffff', 1: '#ffffff00' },
    });

/** `small` is the one at another player's place. */
export function scratchMedal(path: string, small: boolean): Row[] {
  // `small` changes only the name of one clip, the richer way in. Curves, tree and the other five
  // names stay the same.
  const names = MIRROR7011_MEDAL_CLIPS;
  const way = (name: string) => `${path}/${name}`;
  const exIn = small ? names.exSmallIn : names.exIn;
  const loop = { 'Medal_All/Disc': breathing(2, 0.04), 'Medal_All/Band': breathing(2, 0.02) };
  const out = { Medal_All: shrunk(0.6) };
  // The node around both emitters is off until 1.4, so no spark shows before the medal does.
  const sparks = { ScratchCard_FX: { 0: false, [FROM]: true } };
  // Falls at 2.0, inside both ways in, which last 2.6 and 3.4.
  const gone = [{ at: FROM + 0.6, name: 'boardOut' }];
  const systems = ['2_Particle', '2_Particle-001'];
  // In the richer way in, the Score written after the spread replaces the popped one. It stays
  // tiny until 1.9, is full at 2.2, rests until 2.6, swells to 1.6 at 2.75 and settles at 3.0.
  // changeScore comes at 2.7, so it falls within the swelling. The sparks hang beside Medal_All
  // and not under it, so the way out, which shrinks Medal_All, does not shrink them.
  return [
    clip(way(names.in), {
      duration: FROM + 1.2,
      curves: medalCurves,
      events: gone,
      switches: sparks,
    }),
    clip(way(exIn), {
      duration: FROM + 2,
      curves: {
        ...medalCurves,
        'Medal_All/Score': [
          ...sized({
            0: 0.01,
            [FROM + 0.5]: 0.01,
            [FROM + 0.8]: 1,
            [FROM + 1.2]: 1,
            [FROM + 1.35]: 1.6,
            [FROM + 1.6]: 1,
          }),
          ...faded({ 0: 0, [FROM]: 0, [FROM + 0.5]: 255 }),
        ],
        'Medal_All/More': faded({ 0: 0, [FROM + 1.2]: 0, [FROM + 1.3]: 255 }),
      },
      events: [...gone, { at: FROM + 1.3, name: 'changeScore' }],
      switches: sparks,
    }),
    clip(way(names.idle), { duration: 2, loop: true, curves: loop }),
    clip(way(names.exIdle), { duration: 2, loop: true, curves: { ...loop, 'Medal_All/More': turning(2, -90) } }),
    clip(way(names.out), { duration: 0.6, curves: out }),
    clip(way(names.exOut), { duration: 0.6, curves: out }),
    prefab(
      path,
      node(
        'ScratchCard_Medal',
        { size: [600, 420] },
        motions(...[names.in, exIn, names.idle, names.exIdle, names.out, names.exOut].map(way)),
        [
          node('Medal_All', { opacity: 255 }, [
            node('Light_BG_FX', { opacity: 255 }, (find): AssetObject =>
              flatParticles({
                picture: find('cc.SpriteFrame', `${HOME}/beams`),
                rate: 3,
                most: 9,
                life: [3, 0],
                angle: [0, 0],
                speed: [0, 0],
                size: [
                  [260, 0],
                  [620, 0],
                ],
                spin: [90, 60],
                colours: ['#ffe8a0d0', '#ff9a3a00'],
                glow: true,
              }),
            ),
            light('More', `${HOME}/beams`, [560, 560], { opacity: 0 }),
            image('Disc', `${HOME}/medal`, DISC, { opacity: 255 }),
            node('Won', { at: [0, 112], opacity: 255 }, [image('won_MSG', `${HOME}/won_MSG_cn`, [320, 70])]),
            image('Band', `${HOME}/band`, BAND, { at: [0, -66], opacity: 255 }),
            node(
              'Score',
              { at: [0, -66], size: [460, 80], opacity: 255 },
              amount({ font: 'Battle_WinMedal_FNT', size: 62 }),
            ),
          ]),
          node(
            'ScratchCard_FX',
            systems.map((name, i) => node(name, emitter(name, 0.3 + i * 0.15, i ? '#fff0a0' : '#ffffff'))),
          ),
        ],
      ),
    ),
  ];
}
