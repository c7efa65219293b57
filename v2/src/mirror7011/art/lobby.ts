import type { M7011AssetRef } from './asset';

const plate = (hall: string) => ({
  node: `All/${hall}/${hall}Info/MSG`,
  bundle: 'batch1_cn',
  path: `texture/spriteFrame/Lobby_${hall}_Board_MSG_cn/spriteFrame`,
});

/** The three halls from the cheapest to the dearest, by the names of their cards. */
export const MIRROR7011_HALLS = ['Newbie', 'Expert', 'Ombrel'] as const;

/** The screen on which a hall is chosen. */
export const MIRROR7011_PREVIEW_ASSETS = {
  background: { bundle: 'batch0', path: 'texture/image/Loading_BG/spriteFrame' },
  logo: { bundle: 'batch0_cn', path: 'Loading_Logo_cn/spriteFrame' },
  lobby: { bundle: 'batch1', path: 'lobby/2d/prefab/LobbyHall' },
  inAnimation: { bundle: 'batch1', path: 'lobby/2d/animation/Lobby_All_In' },
  idleAnimation: { bundle: 'batch1', path: 'lobby/2d/animation/Lobby_All_Idle' },
  /** Each with the node that shows it, from the prefab's root on. */
  hallNames: MIRROR7011_HALLS.map(plate),
} as const satisfies Record<string, M7011AssetRef | readonly (M7011AssetRef & { readonly node: string })[]>;

/** The parts of each card: where it is touched, and where its bets stand. Paths run from the prefab's root on. */
export const MIRROR7011_HALL_ANCHORS = MIRROR7011_HALLS.map((hall) => ({
  area: `All/${hall}/Area`,
  range: `All/${hall}/${hall}Info/FNT`,
}));
