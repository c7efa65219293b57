import type { RoomScope, UnitText } from './authority';

/** An event on its way from the gateway to a presentation. Only "maintenance" has no scope. */
export interface RoomPacket<Body = unknown> {
  event: string;
  body: Body;
  scope?: RoomScope;
}

/** A shot as a projection hands it to the gateway, which adds the scope and the sequence number. */
export interface GatewayFireCommand {
  betUnits: UnitText;
  aimX: number;
  aimY: number;
  operationId?: string;
  targetFishId?: string;
  targetGeneration?: number;
  weapon?: number | string;
  pymMode?: string;
  corvoExtraBetMode?: number;
}

export interface FireReply {
  seq: number;
  at: number;
  balanceUnits: UnitText;
  costUnits: UnitText;
  shotIntervalMs: number;
  [field: string]: unknown;
}

/** One ordered feature operation; the gateway adds the scope and the feature sequence. */
export interface FeatureCommand {
  kind: string;
  operationId: string;
  [field: string]: unknown;
}

export type AuthorityReply = Record<string, unknown>;
