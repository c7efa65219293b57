import { requireValue } from '../../primitives';

const MAX_TEXT = 2_000_000;
const SECRET_KEY =
  /"(?:token|jwt_token|accessToken|refreshToken|authorization|password|cookie|secret|privateKey|sessionId)"\s*:/i;

/** Refuses what may not cross a game frame's border: credentials and session ids at any depth, and oversized data. */
export function assertMirrorMarlPublic(value: unknown): void {
  const text: string | undefined = JSON.stringify(value);
  requireValue(text !== undefined && text.length <= MAX_TEXT, 'MIRROR_MARL_PAYLOAD_SIZE');
  requireValue(!SECRET_KEY.test(text), 'MIRROR_MARL_SECRET_IN_BRIDGE');
}
