import type { SCSyncProtocolData } from '../protocol/sync';
import type { TableValues } from '../tables/records';

export const DeveloperSettings: {
  /** Developers get their tools where the page's host name has one of these in it. */
  hosts: readonly string[];
  /** What the tools play by number: rows that the game's tables get with them. */
  rows: TableValues;
  /** Told of each hit that a tool plays: otherwise the game's server would know nothing of what it gives. */
  onHit(sync: SCSyncProtocolData): void;
} = { hosts: [], rows: {}, onHit: () => {} };

/** An entry that is empty by mistake would let every player in. */
export const isDeveloperHost = (host: string | undefined, hosts: readonly string[]): boolean =>
  !!host && hosts.some((part) => part.trim() !== '' && host.includes(part.trim()));
