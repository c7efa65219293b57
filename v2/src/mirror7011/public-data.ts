import { requireValue } from '../primitives';

const MAX_TEXT = 2_000_000;
const SECRET_KEY =
  /"(?:token|accessToken|refreshToken|authorization|password|gamePass|cookie|secret|privateKey|sessionID[0-4]?)"\s*:/i;

/** Refuses what may not cross the border of the game's frames: credentials and session ids, and oversized data. */
export function assertMirror7011Public(value: unknown): void {
  const text: string | undefined = JSON.stringify(value);
  requireValue(text !== undefined && text.length <= MAX_TEXT, 'MIRROR7011_PAYLOAD_SIZE');
  requireValue(!SECRET_KEY.test(text), 'MIRROR7011_SECRET_IN_BRIDGE');
}
