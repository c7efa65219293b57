/*
 * Draws the lobby and lays out its row of hall cards, together with the clips that bring the cards
 * in and keep them moving. The order of MIRROR7011_HALLS runs through everything: a hall's index
 * picks its mood, its numbered pictures, its place in the row and its delay. Clips reach nodes by
 * name, starting at the hall's own, so a node renamed in the tree must be renamed in the curves
 * too.
 */
import { MIRROR7011_HALLS, MIRROR7011_PREVIEW_ASSETS } from '../../../v2/src/mirror7011/art';
import { headline } from '../../hosted/art/big-win';
import { reefScene } from '../../hosted/art/reef-scene';
import { tierCard, viewOf } from '../../hosted/art/tier-card';
import { wheelFrame, wheelRing } from '../../hosted/art/wheel';
import { font } from '../../hosted/bundle/fonts';
import { clip, prefab, type Paint, type Row, type Size } from '../../hosted/bundle/rows';
import { label, node, type Branch } from '../../hosted/bundle/tree';
import { curve } from '../../../v2/src/packages/write';
import { apart, caption, CAPTIONS, glow, inset, panel, picture, roundBox } from '../../kit';
import { DEEP, goldLetters, MOODS, STYLE } from '../look';
import { CAST } from '../models/cast';
import { portrait } from '../models/fish';
import { breathing, COARSE, drawn, faded, FINE, image, light, popped, type Texts } from './parts';

const HOME = 'lobby/2d/texture';
export const CARD: Size = [340, 440];
/**
 * From centre to centre: cards 340 wide leave 60 between them.
 */
const GAP = 400;
const FONT = 'lobby/2d/font/Lobby_Bet_FNT';
const [INFO_Y, PLATE] = [-150, [250, 54] as Size];

const TITLES = { Newbie: '新手海域', Expert: '高手海域', Ombrel: '深渊之主' } as const;
/** Who lives in each hall, and how large he is shown. */
const GUESTS = { Newbie: [2, 190], Expert: [15, 270], Ombrel: [16, 290] } as const;

const { background, logo, lobby, inAnimation, idleAnimation, hallNames } = MIRROR7011_PREVIEW_ASSETS;

/** A wheel of fortune half sunk in the sea floor, before the palace. */
export const backdropPicture = (w: number, h: number) => {
  const sea = reefScene({ ...MOODS[0]!, seed: 'lobby' });
  return picture(w, h, (pen) => {
    const high = (sea.height / sea.width) * w;
    // Lets 4% of the scene hang below the picture. A scene 1000 high in a picture of 640 starts at
    // -320 and ends at 680; the minimum keeps its top from ever starting below the upper edge.
    pen.drawImage(sea, 0, Math.min(0, h - high * 0.96), w, high);
    apart(pen, () => {
      pen.globalAlpha = 0.5;
      // Puts the middle of the 680 box at half the width and 62% of the height. In 1564 by 640
      // that is 782, 396.8, so the box runs past the lower edge.
      pen.translate(w / 2 - 340, h * 0.62 - 340);
      const box = { x: 0, y: 0, w: 680, h: 680 };
      apart(pen, () => wheelRing(110, 270, ['#b8305a', '#2a1a5a', '#1f9a8a', '#2a1a5a'])(pen, box));
      wheelFrame(270, '#8a5af0')(pen, box);
    });
    // The last two digits are alpha: 0x50 of 255, a haze of about 31% over sea and wheel alike.
    pen.fillStyle = '#0b073050';
    pen.fillRect(0, 0, w, h);
  });
};

/**
 * Works in a fixed design of 430 by 556 and scales by width alone. For CARD that is 340 / 430,
 * about 0.79, which makes the height 439.6 of 440; a box of other proportions would be overrun or
 * left partly empty.
 */
export const cardOf =
  (i: number, name: string = TITLES[MIRROR7011_HALLS[i]!]): Paint =>
  (pen, box) => {
    const big = { x: 0, y: 0, w: 430, h: 556 };
    const scale = box.w / big.w;
    const view = viewOf(big);
    pen.scale(scale, scale);
    const sea = reefScene({ ...MOODS[i]!, seed: `hall ${i}` });
    apart(pen, () => {
      // The negative inset widens the clip by 4, so the sea runs on beneath the frame's edge at
      // the sides.
      roundBox(pen, inset(view, -4), 28);
      pen.clip();
      const wide = (sea.width / sea.height) * view.h;
      pen.drawImage(sea, view.x + (view.w - wide) / 2, view.y, wide, view.h);
    });
    // The frame has an open window, which is cut out of its own picture.
    pen.drawImage(
      picture(big.w * 1.5, big.h * 1.5, (own) => {
        // Drawn straight onto the card, the cut for the window would take the sea with it. The
        // copy holds 1.5 dots for each unit and is put back at the design's size.
        own.scale(1.5, 1.5);
        tierCard(STYLE, { name, rank: i + 1, hasPlate: true })(own, big);
      }),
      0,
      0,
      big.w,
      big.h,
    );
  };

/** The plates with the halls' names lie in the bundle of the language; the prefab only keeps their place. */
const hallFrame = (i: number) => `${HOME}/plate_${i + 1}`;

/**
 * Subtracting 1 centres a row of three: x is -400, 0 and 400. The guest's height of 0.62 of its
 * width is repeated where BATCH1 draws it, and its y of 24 is where the idle clip starts and ends.
 */
const hall = (name: (typeof MIRROR7011_HALLS)[number], i: number): Branch =>
  node(name, { at: [(i - 1) * GAP, 0], opacity: 255 }, [
    light('Glow', `${HOME}/glow`, [460, 540], { opacity: 120 }),
    image('Card', `${HOME}/card_${i + 1}`, CARD),
    image('Guest', `${HOME}/guest_${i + 1}`, [GUESTS[name][1], GUESTS[name][1] * 0.62], { at: [0, 24] }),
    node(`${name}Info`, [
      image('MSG', hallFrame(i), PLATE, { at: [0, -92] }),
      node('FNT', { at: [0, INFO_Y + 2], size: [220, 44] }, label('', { size: 34, font: FONT })),
    ]),
    node('Area', { size: CARD }),
  ]);

/** All cards, side by side. */
export const HALLS = node('LobbyHall', { size: [1564, 640] }, [
  node('All', { size: [1564, 640] }, MIRROR7011_HALLS.map(hall)),
]);

export const BATCH0: readonly Row[] = [
  { path: background.path, sheet: 'backdrop', draw: () => backdropPicture(1564, 640), alone: true },
];

export const BATCH0_CN: readonly Row[] = [
  drawn(logo.path, [500, 140], headline('深渊轮盘', '#8a5aff'), { sheet: 'logo' }),
];

const plate =
  (text: string): Paint =>
  (pen, box) => {
    panel(pen, inset(box, 2), { skin: STYLE.panel, radius: 24, rim: 4 });
    // Leaves 13 units free at either side, so text on a plate of 250 gets at most 224. An empty
    // text gives the bare plate that BATCH1 uses.
    caption(pen, text, box.w / 2, box.h / 2, { size: 27, ...CAPTIONS.white, maxWidth: box.w - 26 });
  };

/** What the halls' plates say, by the language that their pictures' names end in. */
export const hallPlates = (language: keyof Texts, texts: readonly string[]): readonly Row[] =>
  hallNames.map(({ path }, i) =>
    drawn(path.replace('_cn', `_${language}`), PLATE, plate(texts[i]!), { sheet: 'plates' }),
  );

/**
 * Texts are matched to hallNames by index, so there must be one for each, in the same order.
 */
export const BATCH1_CN = hallPlates('cn', ['入门 · 小炮试手', '进阶 · 大鱼成群', '巅峰 · 直面深渊']);

/**
 * Halls arrive 0.15 seconds apart, each waiting at y -420 until its turn. The third starts at 0.4
 * and settles at 1.1, exactly the length of the clip, so a longer delay or another hall needs a
 * longer clip.
 */
export const BATCH1: readonly Row[] = [
  ...MIRROR7011_HALLS.flatMap((name, i): Row[] => {
    const [member, width] = GUESTS[name];
    return [
      drawn(`${HOME}/card_${i + 1}`, CARD, cardOf(i), { detail: COARSE * 1.2 }),
      drawn(hallFrame(i), PLATE, plate(''), {}),
      drawn(
        `${HOME}/guest_${i + 1}`,
        [width, width * 0.62],
        (pen, { w, h }) => {
          const fish = portrait(CAST[member]!, width);
          // The smaller ratio wins, so the whole fish fits without being distorted; what is left
          // over is split evenly around it.
          const scale = Math.min(w / fish.width, h / fish.height);
          glow(pen, w / 2, h / 2, h / 2, CAST[member]!.light, 0.5);
          pen.drawImage(
            fish,
            (w - fish.width * scale) / 2,
            (h - fish.height * scale) / 2,
            fish.width * scale,
            fish.height * scale,
          );
        },
        { detail: FINE * 0.8 },
      ),
    ];
  }),
  drawn(
    `${HOME}/glow`,
    [230, 270],
    (pen, { w, h }) => {
      pen.translate(w / 2, h / 2);
      // Stretches a round glow of radius 115 to 135 upwards, so that it fills the 230 by 270
      // picture. The node shows it at twice that size.
      pen.scale(1, h / w);
      glow(pen, 0, 0, w / 2, DEEP.violet);
    },
    { detail: 1 },
  ),
  ...font(FONT, { ...goldLetters(52), characters: '0123456789-.,', shown: {} }),
  clip(inAnimation.path, {
    duration: 1.1,
    curves: Object.fromEntries(
      MIRROR7011_HALLS.map((name, i) => [
        name,
        [
          ...popped(0.1 + i * 0.15, 0.6),
          curve('position.y', { 0: -420, [0.1 + i * 0.15]: -420, [0.6 + i * 0.15]: 16, [0.8 + i * 0.15]: 0 }, 'smooth'),
        ],
      ]),
    ),
  }),
  clip(idleAnimation.path, {
    duration: 4,
    loop: true,
    curves: Object.fromEntries(
      MIRROR7011_HALLS.flatMap((name, i) => [
        [
          `${name}/Guest`,
          [
            curve('position.y', { 0: 24, 1: 34 + i, 3: 12, 4: 24 }, 'smooth'),
            curve('position.x', { 0: -8, 2: 8, 4: -8 }, 'smooth'),
          ],
        ],
        [`${name}/Glow`, [...breathing(4, 0.08), ...faded({ 0: 90, 2: 200, 4: 90 })]],
      ]),
    ),
  }),
  prefab(lobby.path, HALLS),
];
