import type { CatalogGame } from '../src/records/hall';

export const WIRE_VERSION = 4;
export const FINANCE_VERSION = 3;
export const PRESENTATION_VERSION = 'original-source-clients-v1';

/** What a server must be able to do for this client: confirm feature numbers, and take packet acknowledgements. */
export const WIRE_EXTENSIONS: readonly string[] = Object.freeze(['feature-sequence-v1', 'packet-ack-v1']);

export type CatalogVersions = Record<string, { revision: number; contentVersion: string }>;

export interface RequestFrame {
  v: typeof WIRE_VERSION;
  id: string;
  method: string;
  body: unknown;
}

/** The first frame of a connection. It alone has no `v`. */
export interface AuthFrame {
  id: string;
  method: 'auth';
  token: string;
  transport: typeof WIRE_VERSION;
  financeVersion: typeof FINANCE_VERSION;
  presentationVersion: typeof PRESENTATION_VERSION;
  wireExtensions: string[];
  catalogVersions: CatalogVersions;
}

export interface AckFrame {
  v: typeof WIRE_VERSION;
  ack: number;
}

/** A reply when `id` names a waiting request, an event when `event` is set, or both. */
export interface AuthorityMessage {
  id?: string;
  ok?: boolean;
  error?: string;
  body?: unknown;
  event?: string;
}

/** Every message of the server is one packet. `seq` rises from packet to packet; gaps are allowed. */
export interface AuthorityPacket {
  seq: number;
  messages: AuthorityMessage[];
  /** More packets of the same batch follow at once. */
  more?: boolean;
}

/** The content that the client's catalogue was read with, by game. */
export function catalogVersions(games: readonly CatalogGame[]): CatalogVersions {
  return Object.fromEntries(
    games.map(({ gameId, revision, contentVersion }) => [gameId, { revision, contentVersion }]),
  );
}
