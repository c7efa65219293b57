import type { LobbyNode, SpriteComponent, SpriteFrame } from '../../engine';

export type DigitFrames = ReadonlyMap<string, SpriteFrame>;

/** Where a card's ratio or stakes are written. */
export interface RatioArt {
  readonly label: LobbyNode;
  readonly digits: DigitFrames;
}

/** What opens the third card, which the game shows as one to come. */
export interface ThirdCardArt {
  readonly face: SpriteComponent;
  readonly open: SpriteFrame;
  readonly closed: SpriteFrame | null;
  readonly title: LobbyNode;
  readonly stake: LobbyNode;
}

/** By card. */
export const ratioArt = new WeakMap<LobbyNode, RatioArt>();
export const thirdCardArt = new WeakMap<LobbyNode, ThirdCardArt>();
