/*
 * Builds what is shown at hits and great moments: medals for wins, an award board, two billboards
 * that sweep across the screen, a broadcast strip and a dark mask. Medals and award are prefabs
 * moved by clips. Billboards and broadcast are skeletons whose bare parts are empty places for
 * words or pictures. Paths, clip names and bone names are exported constants that the rows here
 * are built from as well, so those who play the figures and the figures themselves cannot drift
 * apart. All rows go into batch2.
 */
import { clip, prefab, skeleton, type Row, type Size } from '../../../hosted/bundle/rows';
import { sunburst } from '../../../hosted/art/big-win';
import { motions, node, type Branch } from '../../../hosted/bundle/tree';
import { CAPTIONS, inset, linear, panel, type Colour } from '../../../kit';
import { keys, spin } from '../../../rig/motion';
import { art, type Rig } from '../../../rig/rig';
import { DEEP, STYLE } from '../../look';
import {
  amount,
  breathing,
  drawn,
  faded,
  image,
  light,
  popped,
  shrunk,
  sized,
  turning,
  spoken,
  type Texts,
} from '../../ui/parts';
import type { ClientArt } from './client-art';

// ── Medals ───────────────────────────────────────────────────────────────────────────────────────────────────────────

const MEDAL = 'battle/2d/prefab/WinMedal';
const BIG_MEDAL = 'battle/2d/prefab/BigWinMedal';
export const AWARD = 'battle/2d/prefab/AwardBoard';
export const MEDALS = { small: MEDAL, big: BIG_MEDAL } as const;
/**
 * The order of the values is the order in which both medal prefabs list their clips. A new entry
 * here also needs a clip among the rows below.
 */
export const MEDAL_CLIPS = { animationIn: 'Medal_In', animationLoop: 'Medal_Loop', animationOut: 'Medal_Out' } as const;
export const AWARD_CLIP = 'Award_Show';

/**
 * Clips live under the small medal's path alone, and the big medal borrows them.
 */
const clipAt = (name: string) => `${MEDAL}/${name}`;
const SIZE: Size = [360, 300];

/** Pictures that the boards of bonus games have, too. */
const medal = (look: '' | '_grand'): Branch =>
  node('Board', { size: SIZE, opacity: 255 }, [
    light('Rays', 'ui/boards/rays', [420, 420], { opacity: 255 }),
    image('Medal', `ui/boards/medal${look}`, [230, 230], { at: [0, 26] }),
    image('Ribbon', `ui/boards/ribbon${look}`, [400, 94], { at: [0, -34] }),
    node('Odds', { at: [0, 116], size: [200, 50] }),
    node('Score', { at: [0, -36], size: [330, 60] }),
  ]);

/**
 * One set of clips serves both medals because they have the same tree: curves find their nodes by
 * paths such as "Board/Rays". Rename a node in medal() and the curves must follow. The award has a
 * clip of its own that opens, holds and fades within 3.2 seconds.
 */
const medals: readonly Row[] = [
  clip(clipAt(MEDAL_CLIPS.animationIn), {
    duration: 0.45,
    curves: { Board: popped(0, 0.45), 'Board/Rays': turning(0.45, -30) },
  }),
  clip(clipAt(MEDAL_CLIPS.animationLoop), {
    duration: 3,
    loop: true,
    curves: { 'Board/Rays': turning(3, -180), 'Board/Odds': breathing(3, 0.1) },
  }),
  clip(clipAt(MEDAL_CLIPS.animationOut), { duration: 0.35, curves: { Board: shrunk(0.35) } }),
  ...(
    [
      [MEDAL, ''],
      [BIG_MEDAL, '_grand'],
    ] as const
  ).map(([path, look]) =>
    prefab(path, node('Medal', { size: SIZE }, motions(...Object.values(MEDAL_CLIPS).map(clipAt)), [medal(look)])),
  ),
  clip(`${AWARD}/${AWARD_CLIP}`, {
    duration: 3.2,
    curves: {
      Board: [...sized({ 0: 0.01, 0.35: 1.12, 0.5: 1, 3.2: 1 }), ...faded({ 0: 0, 0.25: 255, 2.9: 255, 3.2: 0 })],
      'Board/Rays': turning(3.2, -190),
    },
  }),
  prefab(
    AWARD,
    node('Award', { size: SIZE }, motions(`${AWARD}/${AWARD_CLIP}`), [
      node('Board', { size: SIZE, opacity: 255 }, [
        light('Rays', 'ui/boards/rays', [640, 640], { opacity: 255 }),
        image('Medal', 'ui/boards/medal_grand', [320, 320], { at: [0, 40] }),
        image('Ribbon', 'ui/boards/ribbon_grand', [580, 136], { at: [0, -44] }),
        image('title_total_MSG', 'ui/boards/title_total_MSG_cn', [360, 78], { at: [0, 200] }),
        node('Amount', { at: [0, -46], size: [500, 90] }, amount({ font: 'Battle_CreditWin_FNT', size: 70 })),
      ]),
    ]),
  ),
];

// ── Billboards and broadcasts ────────────────────────────────────────────────────────────────────────────────────────

const RATE = 30;
const SCREEN = 1564;
/**
 * The last folder and the asset share a name, as in battle/2d/spine/Broadcast/Broadcast. The
 * bundle named here must be the one that the rows are put in below.
 */
const figure = (name: string) => ({ bundle: 'batch2', path: `battle/2d/spine/${name}/${name}` });
export const BILLBOARDS = { boss: figure('Billboard_Boss'), sea: figure('Billboard_Sea') } as const;
export const BROADCAST = figure('Broadcast');
export const BROADCAST_BONES = { symbol: 'Symbol', odds: 'Odds' } as const;
export const BROADCAST_CLIP = 'In';

/** Places for words, and their pictures. */
export const BILLBOARD_BONES = { title: 'Title', line: 'Line' } as const;
/**
 * Takes the key and not the bone's name: 'boss' and 'title' give
 * battle/2d/texture/Billboard_boss_title.
 */
export const billboardWords = (name: 'boss' | 'sea', part: keyof typeof BILLBOARD_BONES) =>
  `battle/2d/texture/Billboard_${name}_${part}`;

/**
 * The skeleton has only the places for the words; the title and the line are pictures of their
 * own. It calls `billboard`, a constant defined further down, so it must not be called before that
 * definition has run.
 */
const billboardArt = (name: 'boss' | 'sea', title: Texts, below: Texts, glowing: Colour): readonly Row[] => [
  skeleton(BILLBOARDS[name].path, billboard(name, glowing), true),
  ...spoken(billboardWords(name, 'title'), [760, 120], title, {
    size: 76,
    outlineWidth: 7,
    spacing: 10,
    shadow: { colour: glowing, blur: 22 },
  }),
  ...spoken(billboardWords(name, 'line'), [520, 36], below, { ...CAPTIONS.white, size: 24, spacing: 6 }),
];

/** A dark band across the screen with words that rush in, stay, and rush out. */
const billboard = (name: string, glowing: Colour) => (): Rig => {
  const band = art(
    -SCREEN / 2,
    -90,
    SCREEN,
    180,
    (pen) => {
      // Clear at the upper and lower edge and dark from 0.2 to 0.8 of the height, so the band has
      // no hard border.
      pen.fillStyle = linear(pen, 0, -90, 0, 90, ['#0b053000', [0.2, '#0b0530d0'], [0.8, '#0b0530d0'], '#0b053000']);
      pen.fillRect(-SCREEN / 2, -90, SCREEN, 180);
      // Both lines are 3 thick, so these starts make them mirror each other: -66 to -63 and 63 to
      // 66.
      for (const y of [-66, 63]) {
        // Two digits for opacity are added to the colour, so `glowing` must be a plain six-digit
        // hex colour.
        pen.fillStyle = linear(pen, -SCREEN / 2, 0, SCREEN / 2, 0, [`${glowing}00`, `${glowing}ff`, `${glowing}00`]);
        pen.fillRect(-SCREEN / 2, y, SCREEN, 3);
      }
    },
    0.5,
  );
  const rays = art(
    -230,
    -230,
    460,
    460,
    (pen) => {
      // The sunburst paints in a box from 0,0; this brings its middle to the part's origin, around
      // which it spins.
      pen.translate(-230, -230);
      sunburst('#ffffff', glowing)(pen, { x: 0, y: 0, w: 460, h: 460 });
    },
    0.6,
  );
  // Rushes in, creeps across the middle, and rushes out on the far side. From 1564 it is at 31
  // after 0.14 of the clip, at -31 at 0.82 and at -1564 at the end. The slow part lasts about 1.9
  // of the 2.8 seconds, which is the time to read the words. A negative start runs the other way,
  // so title and line cross.
  const stays = (from: number) =>
    [
      [0, { x: from }],
      [0.14, { x: from * 0.02 }],
      [0.82, { x: from * -0.02 }],
      [1, { x: -from }],
    ] as const;
  const fades = keys([0, { scaleY: 0.1, alpha: 0 }], [0.1, {}], [0.88, {}], [1, { scaleY: 0.1, alpha: 0 }]);
  return {
    name,
    frameRate: RATE,
    parts: [
      { name: 'Band', art: band },
      { name: 'Rays', add: true, art: rays },
      { name: BILLBOARD_BONES.title, at: [0, -18], bare: true },
      { name: BILLBOARD_BONES.line, at: [0, 48], bare: true },
    ],
    clips: {
      animation: {
        frames: 84,
        moves: {
          Band: fades,
          // The order of the spreads matters. `fades` also squeezes the height, which suits the
          // band but would flatten the rays, so scaleY is set back to 1 last and only the fading
          // is kept.
          Rays: (share) => ({ ...spin(0.5)(share), ...fades(share), scaleY: 1 }),
          // From beyond the screen's edge, and on to the other side.
          Title: keys(...stays(SCREEN)),
          Line: keys(...stays(-SCREEN)),
        },
      },
    },
  };
};

const BOARD = { w: 720, h: 64 };

/**
 * The shine is 120 wide and travels from -270 to 270, so it reaches 330 at most and stays on the
 * board, whose half is 360. It is unseen at both ends and done at 0.8 of the two seconds. The bare
 * parts lie 66 and 70 in from the ends.
 */
const broadcast = (): Rig => ({
  name: 'broadcast',
  frameRate: RATE,
  parts: [
    {
      name: 'Board',
      art: art(-BOARD.w / 2, -BOARD.h / 2, BOARD.w, BOARD.h, (pen) => {
        // The box is centred on the origin like the art around it, so no move of the pen is
        // needed.
        const box = { x: -BOARD.w / 2, y: -BOARD.h / 2, ...BOARD };
        panel(pen, inset(box, 3), { skin: STYLE.deep, radius: 29, rim: 5, clear: 0.12 });
      }),
    },
    {
      name: 'Shine',
      add: true,
      art: art(-60, -26, 120, 52, (pen) => {
        pen.fillStyle = linear(pen, -60, 0, 60, 0, ['#ffffff00', `${DEEP.light}60`, '#ffffff00']);
        pen.fillRect(-60, -26, 120, 52);
      }),
    },
    { name: BROADCAST_BONES.symbol, at: [-BOARD.w / 2 + 66, 0], bare: true },
    { name: BROADCAST_BONES.odds, at: [BOARD.w / 2 - 70, 0], bare: true },
  ],
  clips: {
    [BROADCAST_CLIP]: {
      frames: 60,
      moves: {
        Shine: keys([0, { x: -270, alpha: 0 }], [0.3, { x: -100 }], [0.6, { x: 150 }], [0.8, { x: 270, alpha: 0 }]),
      },
    },
  },
});

/**
 * One flat colour, so 16 by 16 is enough to be stretched to any size.
 */
export const MASK = 'battle/2d/texture/PerformanceMask';

/** What hits and great moments are shown with. */
export const presentations: ClientArt = {
  batch2: [
    ...medals,
    ...billboardArt(
      'boss',
      { cn: '深渊之主 来袭', en: 'THE ABYSS LORD' },
      { cn: '击中他，金币如雨', en: 'Hit him, and it rains gold' },
      DEEP.ember,
    ),
    ...billboardArt(
      'sea',
      { cn: '鱼潮来袭', en: 'THE TIDE TURNS' },
      { cn: '海域即将变换', en: 'Another sea is coming' },
      DEEP.light,
    ),
    skeleton(BROADCAST.path, broadcast, true),
    drawn(MASK, [16, 16], (pen, { w, h }) => {
      // The last two digits are the opacity: b0 is 176 of 255, about 0.69, so what lies below
      // still shows through.
      pen.fillStyle = '#05021ab0';
      pen.fillRect(0, 0, w, h);
    }),
  ],
};
