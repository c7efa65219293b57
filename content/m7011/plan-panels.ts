/*
 * Maps the key of each bonus panel to the prefab that shows it, all in the bundle "bonus1". Keys
 * and prefabs are not one to one: the draw and roulette boards, plain and gold, share
 * DrawWinBoard, and their "Other" forms share DrawWinBoardOther.
 */
import type { M7011AssetRef } from '../../v2/src/mirror7011/art';

/**
 * Adds the bundle and the common folder, so DrawMain becomes "2d/prefab/DrawMain". The rows that
 * build these panels must stay in the same bundle.
 */
const panel = (path: string): M7011AssetRef => ({ bundle: 'bonus1', path: `2d/prefab/${path}` });

/** Where the panels of bonus games lie, by their keys in "room-art.json". The large wheels and pockets have small copies. */
export const PANELS = {
  DrawMain: panel('DrawMain'),
  DrawMainOther: panel('DrawMainOther'),
  GoldDrawMain: panel('GoldDrawMain'),
  GoldDrawMainOther: panel('GoldDrawMainOther'),
  RouletteWheel: panel('RouletteWheel'),
  RouletteMainOther: panel('RouletteMainOther'),
  GoldRouletteWheel: panel('GoldRouletteWheel'),
  GoldRouletteMainOther: panel('GoldRouletteMainOther'),
  DrawWinBoard: panel('DrawWinBoard'),
  DrawWinBoardOther: panel('DrawWinBoardOther'),
  GoldDrawWinBoard: panel('DrawWinBoard'),
  GoldDrawWinBoardOther: panel('DrawWinBoardOther'),
  RouletteWinBoard: panel('DrawWinBoard'),
  RouletteWinBoardOther: panel('DrawWinBoardOther'),
  GoldRouletteWinBoard: panel('DrawWinBoard'),
  GoldRouletteWinBoardOther: panel('DrawWinBoardOther'),
  ScratchCard01: panel('ScratchCard01'),
  ScratchCard02: panel('ScratchCard02'),
  ScratchCard03: panel('ScratchCard03'),
  ScratchCard01Other: panel('ScratchCard01Other'),
  ScratchCard02Other: panel('ScratchCard02Other'),
  ScratchCard03Other: panel('ScratchCard03Other'),
  ScratchCardMedal01: panel('ScratchCardMedal01'),
  ScratchCardOtherMedal01: panel('ScratchCardOtherMedal01'),
} as const;
