/** What all four games show while a room is entered: a picture, and a bar that a fish draws along. */
export const LOADING_SEA = 'entry-loading/0c5fcdffbc8d40f26968602296d315676922dfff5632553a783aff45c9dba31d.jpg';
const BAR = 'migration/marl/fish_common/progress/';
export const LOADING_BAR = {
  track: `${BAR}progressBar.png`,
  fill: `${BAR}progressBarBg.png`,
  /** Beside it lies where its frames are. */
  heads: `${BAR}AniPng`,
} as const;
/** Of each frame. */
export const LOADING_HEAD = { width: 115, height: 48 } as const;
