import type { VoskSceneFeature } from '../../../../src/vosk/records';

/** What tells a feature from all others: event ids are counted anew in each session. */
export const featureOwnerKey = ({ sessionId, seat, eventId }: VoskSceneFeature): string =>
  JSON.stringify([sessionId, seat, eventId]);
