/** How this operator and this player have the game. `CustomizationMediator` sets it. */
export const BaseConfig = {
  /** Other players' hits aren't shown. */
  isSinglePlayer: false,
  isShowAutoPlay: true,
  isShowLogoInBattle: false,
  /** The server names the room's type for the player. */
  isSpecificRoomType: false,
};

/** What the game's bundles come in where the player's own isn't there. */
export const GameCoreDefine = { DEFAULT_LANGUAGE: 'en', DEFAULT_HOLIDAY: 'base' } as const;

export const FishGameDefine = {
  /** The share of the loading bar that the first batch fills. */
  BATCH_1_MAX_PROGRESS: 0.75,
  /** Seconds. */
  SCENE_1_DELAY_TIME: 0.5,
} as const;
