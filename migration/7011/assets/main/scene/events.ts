import { catalogue } from '../framework/mvc';

export const SceneEnum = {
  Main: 0,
  Loading: 1,
  Lobby: 2,
  TransitionsL2B: 3,
  Battle: 4,
  TransitionsB2L: 5,
  TransitionsB2B: 6,
} as const;

export type SceneName = keyof typeof SceneEnum;
export type SceneValue = (typeof SceneEnum)[SceneName];

/** The view of each scene by the scene's name. Before the first scene there is none. */
export const ScenePrefabEnum = {
  Loading: 'LoadingView',
  Lobby: 'LobbyView',
  TransitionsL2B: 'TransitionsL2BView',
  Battle: 'BattleView',
  TransitionsB2L: 'TransitionsB2LView',
  TransitionsB2B: 'TransitionsB2BView',
} as const satisfies Partial<Record<SceneName, string>>;

/** [the scene that is left, the one that is entered] */
export type SceneChange = readonly [left: SceneValue, entered: SceneValue];

export const SceneEvent = catalogue('SceneEvent', {
  EXIT_GAME: 'exitGame',
  DIRECT_LOGIN_ROOM: 'directLoginRoom',
  ON_PRELOAD_ERROR: 'onPreloadError',
  /** A `SceneChange`. */
  ON_BEFORE_CHANGE: 'onBeforeChange',
  /** A `SceneChange`. The battle may be told of again without having been left. */
  ON_CHANGE_DONE: 'onChangeDone',
  ON_PLAY_LOGO_ANIMATION_DONE: 'onPlayLogoAnimationDone',
  /** Seconds of the frame, in each frame of a battle. */
  ENTER_BATTLE_FRAME: 'battleEnterFrame',
});
