import { FINANCE_VERSION, PRESENTATION_VERSION, WIRE_EXTENSIONS, WIRE_VERSION } from '../../../keel-client/wire-v4';
import { requireValue, type Fields } from '../../../src/primitives';

/** The authority's answer to the authentication: who the player is. */
export interface AuthorityIdentity {
  readonly userId: string;
  readonly displayId: string;
  readonly nickname: string;
  readonly [field: string]: unknown;
}

/** Refuses an authority that speaks another format or counts money on another scale. */
export function readAuthReply(reply: Fields): AuthorityIdentity {
  requireValue(hasExtensions(reply.wireExtensions), 'WIRE_EXTENSIONS_REQUIRED');
  requireValue(
    reply.transport === WIRE_VERSION &&
      reply.financeVersion === FINANCE_VERSION &&
      reply.presentationVersion === PRESENTATION_VERSION &&
      reply.amountScale === 10000 &&
      typeof reply.userId === 'string',
    'FINANCE_VERSION_REQUIRED',
  );
  return reply as Fields & AuthorityIdentity;
}

function hasExtensions(names: unknown): boolean {
  return (
    Array.isArray(names) &&
    names.every((name) => typeof name === 'string' && name !== '') &&
    new Set(names).size === names.length &&
    WIRE_EXTENSIONS.every((name) => names.includes(name))
  );
}
