import { fail, isInteger, requireValue } from '../../../src/primitives';
import type { VoskBridgeInit } from '../../../src/vosk/records';

/** What intents are read with. Only rooms of the authority count in units and say where the numbers go on. */
export type VoskEntry = Omit<VoskBridgeInit, 'amountScale' | 'resumeSequences'> & {
  amountScale?: number;
  resumeSequences?: VoskSequences;
};

export interface VoskSequences {
  shotSeq: number;
  propSequence: number;
}

const AUTHORITY_SCALE = 10000;

/** The session id that a page may see: the authority's own one never leaves the client. */
export function voskPresentationSession({ amountScale, sessions, ownSeat }: VoskEntry, sessionId: string): string {
  if (amountScale !== AUTHORITY_SCALE) return sessionId;
  const own = sessions?.find(({ seat }) => seat === ownSeat)?.sessionId;
  return own?.startsWith('renderer_') ? own : fail('VOSK_PUBLIC_SESSION_REQUIRED');
}

/** The player's last shot and last prop in this room: the next ones count on from there. */
export function voskResumeSequences(init: VoskEntry, sessionId: string): VoskSequences {
  const { amountScale, resumeSequences, ownSeat } = init;
  if (amountScale === AUTHORITY_SCALE && resumeSequences) return checked(resumeSequences);
  const sessions = init.snapshot?.sessions ?? init.sessions ?? [];
  const own = sessions.find((session) => session.sessionId === sessionId && session.seat === ownSeat);
  requireValue(own || sessions.length === 0, 'VOSK_RESUME_SESSION_MISSING');
  return checked({ shotSeq: own?.lastShotSeq ?? 0, propSequence: own?.propSequence ?? 0 });
}

function checked({ shotSeq, propSequence }: VoskSequences): VoskSequences {
  requireValue(isInteger(shotSeq) && isInteger(propSequence), 'VOSK_RESUME_SEQUENCE_INVALID');
  return { shotSeq, propSequence };
}
