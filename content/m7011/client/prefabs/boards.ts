/*
 * Makes the pictures, clips and prefabs that surround the prize panels of draws and wheels, and
 * gathers them with the backdrops and figures into the rows of bundle bonus1. Small builders
 * (hitMap, flying, house, opening) each return the rows of one prefab, and most are called twice
 * with other names and places. A builder puts its clips under the prefab's own path and names the
 * same paths in motions(), so the two lists must agree. Pictures are drawn once in `art` and
 * shared by path. Nodes that wait for a clip start at opacity 0, and the multipliers start
 * inactive.
 */
import { component, type Motion } from '../../../../v2/src/packages/write';
import { clip, prefab, type Row, type Size } from '../../../hosted/bundle/rows';
import { motions, node, type Branch, type Part } from '../../../hosted/bundle/tree';
import { caption, CAPTIONS, fade, glow, inset, panel, radial } from '../../../kit';
import { softRing } from '../../../hosted/art/auras';
import { DEEP, STYLE } from '../../look';
import {
  amount,
  breathing,
  drawn,
  faded,
  heard,
  image,
  light,
  popped,
  shrunk,
  sized,
  turning,
  spoken,
  type Texts,
} from '../../ui/parts';
import { BACKDROP_ART, backdrop, coinRain } from './backdrops';
import { BOARD_FIGURES, GOLD_WHEEL_BASE, GOLD_WHEEL_DRAGON, LANTERNS, WHEEL_LINE } from './board-figures';
import type { ClientArt } from './client-art';

/* What draws and wheels have around the panels of the live room: the growth of their prizes, flights, openings. */

type Curves = NonNullable<Motion['curves']>;

/**
 * Pictures go under HOME, prefabs and their clips under FOLDER.
 */
const HOME = 'ui/prize-boards';
const FOLDER = '2d/prefab';

/**
 * Each factor gets one picture here and one node in each set that factors() builds, so a new
 * factor needs no other change in this list's users.
 */
const MULTIPLIERS = [2, 3, 4, 5, 6, 7, 8, 9, 10] as const;
/**
 * Smaller places keep this shape, so the picture is not squeezed: pockets show it at 0.7 (119 by
 * 77), flying wins at 0.6 (102 by 66).
 */
export const FACTOR: Size = [170, 110];
const RAYS: Size = [720, 720];
const RIBBON: Size = [640, 150];
const WORDS: Size = [460, 80];
const OPENING: Size = [760, 130];
/**
 * The plate and the words on it have the same size, so the two images can lie on one spot without
 * offsets.
 */
const MESSAGE: Size = [300, 44];
const SHADOW: Size = [190, 46];
const JACKPOT: Size = [180, 44];

/**
 * Words as a picture for each language. The outline is a tenth of the letters' size, 5.4 for
 * letters of 54. The prefabs below start with the picture whose name ends in "_cn".
 */
const said = (name: string, size: Size, texts: Texts, letters: number): Row[] =>
  spoken(`${HOME}/${name}`, size, texts, { size: letters, outlineWidth: letters / 10 });

const art: readonly Row[] = [
  ...MULTIPLIERS.map((factor) =>
    drawn(`${HOME}/x${factor}`, FACTOR, (pen, { w, h }) => {
      // The glow comes first, so that the figure lies on it. The caption may take 158 of the 170
      // across, which leaves a margin for the outline of the widest one, ×10.
      glow(pen, w / 2, h / 2, w / 2, '#ff8a3a', 0.5);
      caption(pen, `×${factor}`, w / 2, h / 2, { size: 88, ...CAPTIONS.gold, outlineWidth: 8, maxWidth: w - 12 });
    }),
  ),
  drawn(`${HOME}/burst`, [360, 360], (pen, { w, h }) => {
    pen.translate(w / 2, h / 2);
    softRing(pen, 120, 60, DEEP.gold);
    glow(pen, 0, 0, 110, '#fff6d0', 1);
  }),
  drawn(`${HOME}/shadow`, SHADOW, (pen, { w, h }) => {
    pen.translate(w / 2, h / 2);
    // Flattens a round gradient into an oval. The scale is 46 / 190, so the square of 190 by 190
    // filled below covers just the 46 of the picture's height.
    pen.scale(1, h / w);
    // The gradient reaches zero at half the width, which is the picture's edge, so no straight
    // border shows.
    pen.fillStyle = radial(pen, 0, 0, w / 2, [fade('#fff0a0', 0.9), [0.5, fade('#ffb03a', 0.45)], fade('#ffb03a', 0)]);
    pen.fillRect(-w / 2, -w / 2, w, w);
  }),
  drawn(`${HOME}/message`, MESSAGE, (pen, box) =>
    panel(pen, inset(box, 2), { skin: STYLE.deep, radius: 20, rim: 3, clear: 0.2 }),
  ),
  ...said('Bonus_Hit_MSG', WORDS, { cn: '奖金翻倍', en: 'PRIZES MULTIPLY' }, 54),
  ...said('Bonus_GoldDraw_Opening_MSG', OPENING, { cn: '黄金红包', en: 'GOLDEN POCKETS' }, 100),
  ...said('Bonus_GoldRoulette_Opening_MSG', OPENING, { cn: '黄金转盘', en: 'GOLDEN WHEEL' }, 100),
  ...[1, 2, 3, 4, 5].flatMap((left) =>
    said(
      `Bonus_RedPocket_Select_MSG_0${left}`,
      MESSAGE,
      { cn: `还可选 ${left} 个`, en: `${left} ${left > 1 ? 'PICKS' : 'PICK'} LEFT` },
      28,
    ),
  ),
];

/** Nodes of which one at a time is seen. */
export const factors = (nameOf: (factor: number) => string, size: Size): Branch[] =>
  MULTIPLIERS.map((factor) => image(nameOf(factor), `${HOME}/x${factor}`, size, { active: false }));

/** A node whose clips move itself. */
const moved = (folder: string, seconds: number, curves: Curves[string], events?: Motion['events']) =>
  clip(folder, { duration: seconds, curves: { '': curves }, events });

// ── The growth of the prizes ─────────────────────────────────────────────────────────────────────────────────────────

const STRIKE = 1.2;
/**
 * One beat of a multiplier: it springs to 1.4, settles at 1 by 0.34, holds until 0.95, then
 * shrinks and fades by 1.2. The big display and the pockets share it, so they stay in step when
 * started together. It begins and ends at opacity 0, as the nodes it moves do.
 */
const struck = [
  ...sized({ 0: 0.2, 0.18: 1.4, 0.34: 1, 0.95: 1, [STRIKE]: 0.6 }),
  ...faded({ 0: 0, 0.1: 255, 0.95: 255, [STRIKE]: 0 }),
];

interface HitMap {
  /**
   * Path of the prefab, and the folder of its clips.
   */
  readonly path: string;
  /** Node and clip of the multiplier. */
  readonly display: readonly [node: string, clip: string];
  /**
   * The scale goes to the inner node Sign, because the clips move the outer node and would fight
   * with a scale set there.
   */
  readonly title: { readonly at: readonly [number, number]; readonly scale: number };
  /**
   * A name serves as both node and clip. With an empty list there is only the big display.
   */
  readonly pockets: readonly { readonly name: string; readonly at: readonly [number, number] }[];
}

/**
 * Builds one prefab with a title, a flash behind it, a multiplier on each pocket and a big
 * multiplier. Each clip moves the node it is played on. That is why lasting scales, such as the
 * 1.6 of the big multiplier, sit on a child: `struck` writes the scale of the outer node and would
 * wipe them out.
 */
function hitMap({ path, display: [display, strike], title, pockets }: HitMap): Row[] {
  const own = (name: string) => `${path}/${name}`;
  // Taken by position below, so the order In, Loop, Out matters.
  const [RENDER, EFFECT] = [
    ['Bonus_Hit_Symbol100_In', 'Bonus_Hit_Symbol100_Out'],
    ['Bonus_FX_Hit_In', 'Bonus_FX_Hit_Loop', 'Bonus_FX_Hit_Out'],
  ];
  // The burst is brightest at 0.12 and keeps growing to 2.2 while it fades, so it seems to spread
  // and not to shrink away.
  const flash = [...sized({ 0: 0.3, 0.2: 1.5, [STRIKE]: 2.2 }), ...faded({ 0: 0, 0.12: 255, [STRIKE]: 0 })];
  // Of the three EFFECT clips only the middle one shows the flash. The first and last hold opacity
  // at 0, as does Bonus_Hit_FNT_In: they take up their time and keep the node unseen.
  return [
    moved(own(RENDER[0]!), 0.4, popped(0, 0.4)),
    moved(own(RENDER[1]!), 0.3, shrunk(0.3)),
    moved(own(EFFECT[0]!), 0.5, faded({ 0: 0, 0.5: 0 })),
    moved(own(EFFECT[1]!), STRIKE, flash, heard(22005)),
    moved(own(EFFECT[2]!), 0.3, faded({ 0: 0, 0.3: 0 })),
    moved(own('Bonus_Hit_FNT_In'), 0.5, faded({ 0: 0, 0.5: 0 })),
    moved(own(strike), STRIKE, struck),
    ...pockets.map(({ name }) => moved(own(name), STRIKE, struck)),
    prefab(
      path,
      node('HitMap', { size: [1564, 640] }, [
        node('Bonus_Symbol100', { at: title.at, opacity: 255 }, motions(...RENDER.map(own)), [
          node('Sign', { scale: title.scale }, [
            image('Ribbon', 'ui/boards/ribbon', RIBBON),
            image('Bonus_Hit_MSG', `${HOME}/Bonus_Hit_MSG_cn`, WORDS, { at: [0, 22] }),
          ]),
        ]),
        node('Bonus_Symbol100_FX', { opacity: 0 }, motions(...EFFECT.map(own)), [
          light('Burst', `${HOME}/burst`, [360, 360]),
        ]),
        ...pockets.map(({ name, at }) =>
          node(name, { at, opacity: 0 }, motions(own(name)), [
            node(
              'Bonus_Hit_FNT',
              factors((factor) => `Hit_X${factor}`, [119, 77]),
            ),
          ]),
        ),
        node(display, { opacity: 0 }, motions(own('Bonus_Hit_FNT_In'), own(strike)), [
          node(
            'Bonus_Hit_FNT',
            { scale: 1.6 },
            factors((factor) => `Hit_X${factor}`, FACTOR),
          ),
        ]),
      ]),
    ),
  ];
}

// ── Wins that fly to the sum ─────────────────────────────────────────────────────────────────────────────────────────

const flying = (path: string, win: Branch): Row =>
  prefab(
    path,
    node('Fly', [
      win,
      node('Reward_JP', [
        ...['Mini', 'Major'].map((tier) => image(tier, `ui/pockets/jp_${tier}`, JACKPOT, { scale: 1.3 })),
        node(
          'Hit',
          { at: [0, -56] },
          factors((factor) => `Hit_${factor}X`, [102, 66]),
        ),
      ]),
    ]),
  );
/**
 * The key becomes the node's name and the value is the font of its amount. These three stand where
 * the flight of a draw has a single amount.
 */
const odds = node(
  'Reward_FNT',
  Object.entries({
    FNT_G: 'Bonus_Reel_Gold_FNT',
    FNT_Y: 'Bonus_Reel_Yello_FNT',
    FNT_B: 'Bonus_Reel_Blue_FNT',
  } as const).map(([name, font]) => node(name, { size: [260, 70] }, amount({ font, size: 60 }))),
);

// ── What is around the pockets ───────────────────────────────────────────────────────────────────────────────────────

export const figure =
  (path: string): Part =>
  (find) =>
    component('sp.Skeleton', {
      _skeletonData: find('sp.SkeletonData', path),
      defaultAnimation: '',
      premultipliedAlpha: false,
    });

/**
 * house() unpacks both lists by position, so a name added or moved here must be matched there.
 */
const SHADOW_CLIPS = ['Loop', 'Click', 'GrandClick', 'Out'].map((name) => `Bonus_RedPocket_Shadow_${name}`);
const LOGO_CLIPS = ['Loop', 'Add', 'Out'].map((name) => `Bonus_RedPocket_Times_${name}`);

/**
 * Five lights under the pockets and a plate that tells how many picks are left. The lights stand
 * 210 apart around the middle: (pocket - 3) * 210 gives -420, -210, 0, 210, 420. A golden house
 * differs only by its lanterns. All five lights share one set of clips, as these move whichever
 * node plays them.
 */
function house(name: string, isGold: boolean): Row[] {
  const path = `${FOLDER}/${name}`;
  const own = (each: string) => `${path}/${each}`;
  const [beckon, click, grand, out] = SHADOW_CLIPS.map(own);
  const [idle, add, leave] = LOGO_CLIPS.map(own);
  // The first clip starts and ends at opacity 120, so it can be repeated without a jump. Click
  // ends at 200, the value from which Out fades.
  return [
    moved(beckon!, 1.6, [...breathing(1.6, 0.12), ...faded({ 0: 120, 0.8: 220, 1.6: 120 })]),
    moved(click!, 0.8, [...sized({ 0: 1, 0.3: 1.5, 0.8: 1.25 }), ...faded({ 0: 200, 0.3: 255, 0.8: 200 })]),
    moved(grand!, 1.6, [...sized({ 0: 1, 0.3: 1.9, 1.6: 1.5 }), ...faded({ 0: 200, 0.3: 255, 1.6: 230 })]),
    moved(out!, 0.3, faded({ 0: 200, 0.3: 0 })),
    moved(idle!, 2, breathing(2, 0.04)),
    moved(add!, 0.25, sized({ 0: 1, 0.1: 1.3, 0.25: 1 })),
    moved(leave!, 0.3, shrunk(0.3)),
    prefab(
      path,
      node('House', { size: [1564, 640] }, [
        ...[1, 2, 3, 4, 5].map((pocket) =>
          node(
            `Bonus_RedPocket_Shadow_0${pocket}`,
            { at: [(pocket - 3) * 210, -116], opacity: 255 },
            motions(beckon!, click!, grand!, out!),
            [light('Light', `${HOME}/shadow`, SHADOW)],
          ),
        ),
        ...(isGold ? [node('Lantern', { at: [0, 320] }, figure(LANTERNS))] : []),
        node('Bonus_RedPocketLOGO_All', { at: [0, 148], opacity: 255 }, motions(idle!, add!, leave!), [
          image('Plate', `${HOME}/message`, MESSAGE),
          image('Bonus_RedPocket_Select_MSG', `${HOME}/Bonus_RedPocket_Select_MSG_01_cn`, MESSAGE),
        ]),
      ]),
    ),
  ];
}

// ── Golden openings ──────────────────────────────────────────────────────────────────────────────────────────────────

const OPENS = 2.6;
/**
 * Used for the clip and for the node that plays it, so that the two paths cannot differ.
 */
const OPENING_CLIP = 'Bonus_Golden_Opening';

/**
 * The name goes into the prefab's path and into the picture of its words, so it must match a
 * `said` entry above: GoldDraw gives GoldDrawOpen and Bonus_GoldDraw_Opening_MSG.
 */
function opening(name: 'GoldDraw' | 'GoldRoulette', sound: number): Row[] {
  const path = `${FOLDER}/${name}Open`;
  // Shared by rays, medal and words, so that they vanish together: full from 0.3 until 2.2, gone
  // at 2.6.
  const leaving = faded({ 0: 0, 0.3: 255, [OPENS - 0.4]: 255, [OPENS]: 0 });
  // Only GoldDraw counts up during the opening. At 0.7 + count * 0.3 the events Times02Show to
  // Times05Show fall at 1.3, 1.6, 1.9 and 2.2, the last just as the fade begins.
  const events = [
    { at: 0.05, name: 'soundEvent', args: [sound] },
    ...(name === 'GoldDraw'
      ? [2, 3, 4, 5].map((count) => ({ at: 0.7 + count * 0.3, name: `Times0${count}Show` }))
      : []),
  ];
  // The words stay at a hundredth of their size until 0.35, so the medal springs up first. From
  // 2.2 medal and words swell to 1.8 while they fade, as if they came towards the player.
  return [
    clip(`${path}/${OPENING_CLIP}`, {
      duration: OPENS,
      curves: {
        Rays: [...turning(OPENS, -90), ...leaving],
        Medal: [...sized({ 0: 0.01, 0.3: 1.2, 0.5: 1, [OPENS - 0.4]: 1, [OPENS]: 1.8 }), ...leaving],
        Words: [...sized({ 0: 0.01, 0.35: 0.01, 0.6: 1.15, 0.75: 1, [OPENS - 0.4]: 1.05, [OPENS]: 1.8 }), ...leaving],
      },
      events,
    }),
    prefab(
      path,
      node('Opening', { size: [1564, 640] }, motions(`${path}/${OPENING_CLIP}`), [
        light('Rays', 'ui/boards/rays', RAYS, { opacity: 0 }),
        image('Medal', 'ui/boards/medal_grand', [360, 360], { at: [0, 30], opacity: 0 }),
        node('Words', { at: [0, -30], opacity: 0 }, [
          image(`Bonus_${name}_Opening_MSG`, `${HOME}/Bonus_${name}_Opening_MSG_cn`, OPENING),
        ]),
      ]),
    ),
  ];
}

/**
 * The same columns as the lights of house(), but 212 higher. If the spacing changes in one, it
 * must change in the other.
 */
const pocketPlaces = [1, 2, 3, 4, 5].map((pocket) => ({
  name: `Bonus_Hit_RedPocket_0${pocket}`,
  at: [(pocket - 3) * 210, 96] as const,
}));

/**
 * Art that several prefabs use is spread in once, before them. The wheel has no pockets to strike,
 * so its title moves to the left and is smaller.
 */
export const boards: ClientArt = {
  bonus1: [
    ...BACKDROP_ART,
    ...backdrop(`${FOLDER}/BoardBlack`),
    ...coinRain(`${FOLDER}/BoardCoinRain`),
    ...art,
    ...BOARD_FIGURES,
    ...hitMap({
      path: `${FOLDER}/DrawHit`,
      display: ['Bonus_Hit_RedPocket_FX', 'Bonus_Hit_RedPocket_FX'],
      title: { at: [0, 196], scale: 0.9 },
      pockets: pocketPlaces,
    }),
    ...hitMap({
      path: `${FOLDER}/RouletteHit`,
      display: ['Bonus_Hit_FNT', 'Bonus_Hit_FNT'],
      title: { at: [-500, 0], scale: 0.66 },
      pockets: [],
    }),
    flying(
      `${FOLDER}/DrawFly`,
      node('Reward_RedPocket_FNT', { size: [300, 70] }, amount({ font: 'Bonus_FaFaFa_Credit_FNT', size: 64 })),
    ),
    flying(`${FOLDER}/RouletteFly`, odds),
    ...house('DrawHouse', false),
    ...house('GoldDrawHouse', true),
    ...opening('GoldDraw', 23008),
    ...opening('GoldRoulette', 22008),
    prefab(`${FOLDER}/WheelLine`, node('WheelLine', figure(WHEEL_LINE))),
    prefab(`${FOLDER}/GoldWheelBase`, node('GoldWheelBase', figure(GOLD_WHEEL_BASE))),
    prefab(`${FOLDER}/GoldWheelDragon`, node('GoldWheelDragon', figure(GOLD_WHEEL_DRAGON))),
  ],
};
