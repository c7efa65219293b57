/*
 * Presses one button of a BetCtrlHandle and checks the index it leads to and the bounds it
 * reports. The bets are a plain variable, which the handle reads and writes through the functions
 * given to it.
 */
import { expect, test } from 'vitest';
import { BetCtrlHandle } from './bet-steps';

/** Three bets, or one. What happens after a press at one of them. */
test.each([
  { why: 'the highest leads to the lowest', press: 'betAdd', at: 2, isLoop: true, to: 0, told: ['min'] },
  { why: 'the lowest leads to the highest', press: 'betSub', at: 0, isLoop: true, to: 2, told: ['max'] },
  { why: 'the steps end at the highest', press: 'betAdd', at: 2, isLoop: false, to: 2, told: [] },
  { why: 'the steps end at the lowest', press: 'betSub', at: 0, isLoop: false, to: 0, told: [] },
  { why: 'one in between is neither', press: 'betAdd', at: 0, isLoop: false, to: 1, told: ['normal'] },
  { why: 'a single bet is both', press: 'betAdd', at: 0, isLoop: true, to: 0, told: ['max', 'min'], count: 1 },
] as const)('$why', ({ press, at, isLoop, to, told, ...others }) => {
  // Only the last row sets a count; the others have three bets, with 2 as the highest index.
  const { count = 3 } = others as { count?: number };
  let index: number = at;
  const heard: string[] = [];
  const handle = new BetCtrlHandle(
    {
      onMaxBet: () => heard.push('max'),
      onMinBet: () => heard.push('min'),
      onNormalBet: () => heard.push('normal'),
    },
    () => ({
      getBetIndex: () => index,
      setBetIndex: (next) => void (index = next),
      getBetMaxIndex: () => count - 1,
    }),
    () => ({ betAddSoundID: 1, betSubSoundID: 2, isLoop }),
  );
  // From 2, betAdd gives 3, and (3 + 3) % 3 is 0. From 0, betSub gives -1, and (-1 + 3) % 3 is 2.
  handle[press]();
  expect([index, heard]).toEqual([to, told]);
});
