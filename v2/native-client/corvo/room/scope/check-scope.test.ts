/*
 * Checks which great catches `isSoundScope` lets through, starting from one sound bear catch and
 * changing a single thing per case. The changes touch the stages, the win, or the parts.
 */
import { expect, test } from 'vitest';
import { SCOPE_CONTRACT, type CorvoScopeNews } from '../../../../src/mirror-corvo/room-state';
import { isSoundScope } from './check-scope';

const victim = (id: string, stage: number, winPoint = 10, fishType = 3) => ({ fishID: id, fishType, winPoint, stage });
const bear = { fishID: 'bear', fishType: 201, winPoint: 5 };
const stage = (index: number, ...fishIds: string[]) => ({ index, center: { x: 1, y: 1 }, fishIds });
/**
 * The third stage takes no fish, which is still sound.
 */
const stages = [stage(0, 'a'), stage(1, 'b'), stage(2)];
const scope = {
  contract: SCOPE_CONTRACT,
  effectId: 'e',
  symbolId: 201,
  totalMultiple: 5,
  parts: [],
  stageCount: 3,
  stages,
};

// By default the parts add up to 5 + 10 + 10 = 25, the default win. The case with a repeated fish
// keeps that sum, so the sum isn't what turns it down.
test.each([
  { why: 'whole', sound: true },
  { why: 'without stages', change: { stages: undefined, stageCount: undefined }, sound: true },
  { why: 'whose parts miss the win', won: 26, sound: false },
  { why: 'of a fish that is too large', parts: [bear, victim('a', 0), victim('b', 1, 10, 10)], sound: false },
  { why: 'that takes a fish twice', parts: [bear, victim('a', 0), victim('a', 0)], sound: false },
  { why: 'whose fish falls in no stage', change: { stages: [stage(0, 'a'), stage(1), stage(2)] }, sound: false },
])(
  'a catch $why can be shown: $sound',
  ({ won = 25, parts = [bear, victim('a', 0), victim('b', 1)], change, sound }) => {
    expect(isSoundScope('bear', { ...scope, ...change } as CorvoScopeNews, won, parts)).toBe(sound);
  },
);
