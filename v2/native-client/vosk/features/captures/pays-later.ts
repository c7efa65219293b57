import { VOSK_FEATURES } from '../../../../src/vosk/features/config';

/** Whether a bonus game shows its amount itself when it is over. The capture that brings it doesn't give that away. */
export function paysAtItsEnd(sourceId: number, kind: string | undefined): boolean {
  const rules = VOSK_FEATURES.games.find((game) => game.sourceId === sourceId)?.features;
  return rules?.find((rule) => rule.kind === kind)?.rewardTiming === 'end';
}
