/*
 * Makes the lobby: a card for each hall, the pictures and clips that the cards use, and the prefab
 * that holds them. `HALLS` drives all of it, since its order decides the place, number, window and
 * fish clip of a card. Cards find their parts by path, so a path in `card` has to match the row
 * that writes it in `LOBBY`. The same list also tells the fish rows which fish belong on the
 * lobby's sheet.
 */
import { curve } from '../../../v2/src/packages/write';
import { PELKO_FOLDERS } from '../../../v2/src/vosk/pelko-art/frames';
import { caption, CAPTIONS, button as buttonBox, inset, panel, roundBox, SKINS, type Box, type Skin } from '../../kit';
import { headline } from '../art/big-win';
import { STROKE, swimFrames } from '../art/fish-rows';
import { closedPane, glassPane, tierCard, viewOf } from '../art/tier-card';
import { tierWindow } from '../art/tier-window';
import { grown } from '../bundle/curves';
import { clip, pictures, prefab, skeleton, type Paint, type Row, type Size } from '../bundle/rows';
import { animation, button, node, part, skeletonPlayer, sprite, type Branch } from '../bundle/tree';
import { PELKO_LOOK } from '../looks/pelko';

const { style, moods } = PELKO_LOOK;
const FOLDER = PELKO_FOLDERS.lobby;
const CARD: Size = [450, 680];
/**
 * Cards are 450 wide, which leaves 50 between them. As `card` places them by `(i - 1) * GAP`,
 * three halls stand at -500, 0 and 500; another number of halls would no longer be centred.
 */
const GAP = 500;
/**
 * `viewOf` is asked about a card whose corner is the origin, but the window hangs at the middle of
 * its card. Half a card is therefore taken off: an x of 30 becomes 30 - 225 = -195.
 */
const VIEW: Box = (({ x, y, w, h }) => ({ x: x - CARD[0] / 2, y: y - CARD[1] / 2, w, h }))(
  viewOf({ x: 0, y: 0, w: CARD[0], h: CARD[1] }),
);
const PANES = {
  normal: 'texture/lobby/pane',
  hover: 'texture/lobby/pane_lit',
  pressed: 'texture/lobby/pane_lit',
  disabled: 'texture/lobby/pane_closed',
};

/** The halls, the cheapest first, each with a fish that lives there and its size. */
export const HALLS = [
  { mood: moods[0], fish: 'Fish_4', size: 2.2 },
  { mood: moods[1], fish: 'Fish_12', size: 1.5 },
  { mood: { ...moods[0], seed: 'third hall', water: ['#8af0d0', '#1f8a9a', '#082a5a'] }, fish: 'Fish_14', size: 1.25 },
] as const;

/** The foot of a card: the hall's name stands at its top, its stakes in the middle, and below them that one may enter. */
const foot =
  (skin: Skin, words: string, hasName: boolean): Paint =>
  (pen, box) => {
    // The plate is centred at 17 + 28 = 45, which is 80 above the middle of a picture 250 high.
    // There `card` puts the node `tx`.
    if (hasName) {
      roundBox(pen, { x: box.w / 2 - 148, y: 17, w: 296, h: 56 }, 26);
      pen.fillStyle = '#0b0528a0';
      pen.fill();
    }
    panel(pen, { x: 40, y: box.h / 2 - 34, w: box.w - 80, h: 68 }, { skin: style.deep, radius: 34, rim: 5 });
    const pill = { x: box.w / 2 - 110, y: box.h - 88, w: 220, h: 74 };
    buttonBox(pen, inset(pill, 2), { skin, radius: 35, rim: 5 });
    caption(pen, words, box.w / 2, pill.y + 36, { size: 36, ...CAPTIONS.white });
  };

const window = (i: number) => `spine/lobby/window${i + 1}`;
const fishClip = (i: number) => `animation/lobby/fish${i + 1}`;

/**
 * Children are drawn in their order: the window lies behind the frame, the fish swims in front of
 * both, and the pane covers everything.
 */
function card({ fish, size }: (typeof HALLS)[number], i: number): Branch {
  // Only the first two halls can be entered. The third gets the grey foot, without the nodes for a
  // label and a name.
  const isOpen = i < 2;
  return node(`roomBtn${i + 1}`, { at: [(i - 1) * GAP, -40], size: CARD }, button(PANES), [
    node('window', skeletonPlayer(window(i), 'idle')),
    node('frame', sprite(`texture/lobby/card_${i + 1}`)),
    node('fish', { at: [0, 86], scale: size }, sprite(swimFrames(fish)[0]!), animation(fishClip(i))),
    node(
      'button',
      { at: [0, -178] },
      sprite(`${FOLDER}lobby_btn_room_${isOpen ? 'up' : 'no'}`),
      isOpen
        ? [
            node('label', { size: [240, 60] }),
            node('tx', { at: [0, 80], active: false }, part('cc.Sprite', { sizeMode: 2 })),
          ]
        : [],
    ),
    node('pane', sprite(PANES.normal)),
  ]);
}

/**
 * The fish clip plays the swim frames four times over while the fish rises from 76 to 100 and
 * sinks back. It ends at the height where it began, so the loop does not jump.
 */
export const LOBBY: readonly Row[] = [
  ...pictures(
    FOLDER.slice(0, -1),
    {
      lobby_btn_room_up: [380, 250, foot(SKINS.green, '进入', true)],
      lobby_btn_room_no: [380, 250, foot(SKINS.grey, '敬请期待', false)],
    },
    'lobby',
  ),
  ...pictures('texture/lobby', {
    ...Object.fromEntries(
      HALLS.map((_, i) => [`card_${i + 1}`, [...CARD, tierCard(style, { name: '', rank: i + 1, hasPlate: false })]]),
    ),
    pane: [...CARD, glassPane(0.5)],
    pane_lit: [...CARD, glassPane(1)],
    pane_closed: [...CARD, closedPane],
    title: [760, 170, headline('选择大厅', '#8a5aff')],
  }),
  ...HALLS.map(({ mood }, i) => skeleton(window(i), () => tierWindow(VIEW, mood, i * 0.29))),
  ...HALLS.map(({ fish }, i) =>
    clip(fishClip(i), {
      duration: 4,
      loop: true,
      films: { '': { pictures: [1, 2, 3, 4].flatMap(() => swimFrames(fish)), rate: STROKE } },
      curves: { '': [curve('position.y', { 0: 76, 2: 100, 4: 76 }, 'smooth')] },
    }),
  ),
  clip('animation/lobby/title', { duration: 5, loop: true, curves: { '': grown({ 0: 1, 2.5: 1.04, 5: 1 }) } }),
  prefab(
    'prefab/gui/lobby',
    node('lobby', { size: [1920, 1080] }, [
      node('bg', { size: [1920, 1080] }, sprite('bg/bg_1', { stretched: true })),
      node('title', { at: [0, 430] }, sprite('texture/lobby/title'), animation('animation/lobby/title')),
      ...HALLS.map(card),
    ]),
  ),
];
