import { curve } from '../../../v2/src/packages/write';
import type { Box } from '../../kit';
import { headline } from '../art/big-win';
import { COIN_FRAMES } from '../art/coins';
import { smallFish, STROKE, swimFrames } from '../art/fish-rows';
import { reefScene } from '../art/reef-scene';
import { closedPane, glassPane, STAKES_AT, tierCard, viewOf } from '../art/tier-card';
import { tierWindow } from '../art/tier-window';
import { grown } from '../bundle/curves';
import {
  backdrop,
  clip,
  pictures,
  series,
  skeleton,
  type Drawn,
  type Paint,
  type Row,
  type Size,
} from '../bundle/rows';
import { animation, button, label, node, part, skeletonPlayer, sprite, type Branch } from '../bundle/tree';
import type { GameLook, Tier } from './look';
import { RARE_BODIES } from './rare-fish';

const CARD: Size = [430, 660];
const GAP = 454;
/** The cards' windows, seen from their middle. */
const VIEW: Box = (({ x, y, w, h }) => ({ x: x - CARD[0] / 2, y: y - CARD[1] / 2, w, h }))(
  viewOf({ x: 0, y: 0, w: CARD[0], h: CARD[1] }),
);
const windowOf = (tier: number) => `spine/lobby/window${tier + 1}`;
/** More tiers than these make each card smaller. */
const MOST = 4;
const shareOf = (tiers: readonly Tier[]) => Math.min(1, MOST / tiers.length);
/** A card's picture has no more pixels than there are to see. */
const onCard = (tiers: readonly Tier[], paint: Paint): Drawn => {
  const [[w, h], share] = [CARD, shareOf(tiers)];
  const draw: Paint = (pen) => {
    pen.scale(share, share);
    paint(pen, { x: 0, y: 0, w, h });
  };
  return [w * share, h * share, draw];
};
const CLIPS = 'animation/lobby';
const BACKGROUND = 'texture/bg/bg_lobby_land/spriteFrame';

/** Lies over a card: clear, lit under the pointer, and dark where no room is open. */
const PANES = {
  normal: 'texture/lobby/pane',
  hover: 'texture/lobby/pane_lit',
  pressed: 'texture/lobby/pane_lit',
  disabled: 'texture/lobby/pane_closed',
};

/** Rare fish have large sheets: the lobby has pictures of its own of them, in the size in which it shows them. */
const isRare = (fish: string) => fish in RARE_BODIES;
const ownStem = (fish: string) => `texture/lobby/${fish}`;
const framesOf = (fish: string) => (isRare(fish) ? series(ownStem(fish), STROKE) : swimFrames(fish));
const stroke = (fish: string) => ({ pictures: framesOf(fish), rate: STROKE });
const coin = series('texture/coin/ani_coin1', COIN_FRAMES);

/** Whether stakes stand on a plate beside a coin. Elsewhere they lie over the waves. */
const hasStakePlate = (sourceId: GameLook['sourceId']) => sourceId === 38002;

export const lobbyArt = ({ sourceId, style, moods, tiers }: GameLook): Row[] => [
  backdrop(BACKGROUND, () => reefScene({ ...moods[0]!, seed: 'lobby', landmark: 'palace' })),
  ...pictures(
    'texture/lobby',
    Object.fromEntries(
      tiers.map(([, name], i) => [
        `card_${i + 1}`,
        onCard(tiers, tierCard(style, { name, rank: i + 1, hasPlate: hasStakePlate(sourceId) })),
      ]),
    ),
  ),
  ...pictures('texture/lobby', {
    pane: onCard(tiers, glassPane(0.5)),
    pane_lit: onCard(tiers, glassPane(1)),
    pane_closed: onCard(tiers, closedPane),
  }),
  ...pictures('texture/lobby', { title: [760, 170, headline('选择海域', '#1f8aff')] }),
  ...tiers.flatMap(([, , fish, size]) =>
    isRare(fish) ? smallFish(ownStem(fish), RARE_BODIES[fish]!, size * shareOf(tiers)) : [],
  ),
  ...tiers.map((_, i) => skeleton(windowOf(i), () => tierWindow(VIEW, moods[i % moods.length]!, i * 0.29))),
  ...tiers.flatMap(([, , fish], i): Row[] => [
    clip(`${CLIPS}/fish${i + 1}`, {
      duration: 4,
      loop: true,
      films: { '': { ...stroke(fish), pictures: [1, 2, 3, 4].flatMap(() => framesOf(fish)) } },
      curves: {
        '': [
          curve('position.y', { 0: 44, 2: 66, 4: 44 }, 'smooth'),
          curve('position.x', { 0: -12, 1: 0, 2: 12, 3: 0, 4: -12 }, 'smooth'),
        ],
      },
    }),
    // The fish leave when the player has chosen.
    clip(`${CLIPS}/GameLobbyFishHide${i + 1}`, {
      duration: 0.8,
      films: { '': stroke(fish) },
      curves: {
        '': [
          curve('position.x', { 0: 0, 0.2: 40, 0.8: -900 }, 'smooth'),
          curve('opacity', { 0: 255, 0.5: 255, 0.8: 0 }),
        ],
      },
    }),
  ]),
  clip(`${CLIPS}/room`, { duration: 5, loop: true, curves: { '': grown({ 0: 1, 2.5: 1.04, 5: 1 }) } }),
  clip(`${CLIPS}/coin`, { duration: 1, loop: true, films: { '': { pictures: coin, rate: COIN_FRAMES } } }),
];

function card([name, , fish, size]: Tier, i: number, { sourceId, tiers, stakes }: GameLook): Branch {
  const small = shareOf(tiers);
  const at = [(i - (tiers.length - 1) / 2) * GAP * small, -50] as const;
  // Others read the box as it is stored, so the card keeps to it and its contents shrink.
  const box: Size = [CARD[0] * small, CARD[1] * small];
  return node(name, { at, size: box }, button(PANES), [
    node('Card', { scale: small }, [
      node('Window', skeletonPlayer(windowOf(i), 'idle')),
      node('Board', { scale: 1 / small }, sprite(`texture/lobby/card_${i + 1}`)),
      node(
        'Fish',
        { at: [0, 44], scale: isRare(fish) ? 1 / small : size },
        sprite(framesOf(fish)[0]!),
        animation(`${CLIPS}/fish${i + 1}`, `${CLIPS}/GameLobbyFishHide${i + 1}`),
      ),
      ...(hasStakePlate(sourceId)
        ? [node('Coin', { at: [-130, STAKES_AT], scale: 0.8 }, sprite(coin[0]!), animation(`${CLIPS}/coin`))]
        : []),
      // Some views write here in every game.
      node('RoomInfo', { at: [hasStakePlate(sourceId) ? 14 : 0, STAKES_AT], size: [300, 60] }, [
        node(stakes, { size: [250, 52] }, label('', { font: 'font/gold', size: 34 })),
      ]),
    ]),
    node('Pane', sprite(PANES.normal)),
  ]);
}

/** The lobby and its background. Others show them; the game itself begins in its room. */
export const lobby = (look: GameLook): Branch[] => [
  node('BG', { size: [1920, 1080], active: false }, sprite(BACKGROUND)),
  node('GameLobby', { size: [1920, 1080], active: false }, [
    // Some show the lobby alone.
    node('Bg', { size: [1920, 1080] }, sprite(BACKGROUND)),
    node('Title', { at: [0, 430] }, sprite('texture/lobby/title'), animation(`${CLIPS}/room`)),
    node(
      'Room',
      look.tiers.map((tier, i) => card(tier, i, look)),
    ),
    ...(look.close
      ? [
          node(
            look.close,
            { at: [860, 450], size: [120, 120] },
            sprite('texture/QuillvaneButton/btn_exit_up'),
            part('cc.Button'),
          ),
        ]
      : []),
  ]),
];
