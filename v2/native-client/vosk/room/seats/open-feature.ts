import type { VoskSceneFeature, VoskSceneSession } from '../../../../src/vosk/records';

/** A player's bonus game of that kind, while it is open. */
export const openFeature = ({ featureStates }: VoskSceneSession, kind: string): VoskSceneFeature | undefined =>
  featureStates.find((state) => state.kind === kind && state.phase !== 'ended');
