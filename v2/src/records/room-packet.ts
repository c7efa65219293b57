import type { RoomScope, UnitText } from './authority';

export type { FeatureCommand, GatewayFireCommand, WholeFeature } from './commands/authority';

/** An event on its way from the gateway to a presentation. Only "maintenance" has no scope. */
export interface RoomPacket<Body = unknown> {
  event: string;
  body: Body;
  scope?: RoomScope;
}

export interface FireReply {
  seq: number;
  at: number;
  balanceUnits: UnitText;
  costUnits: UnitText;
  shotIntervalMs: number;
  [field: string]: unknown;
}

export type AuthorityReply = Record<string, unknown>;
