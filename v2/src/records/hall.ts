import type { TierId } from '../../config/tiers';
import type { UnitText } from './authority';

export type { TierId };

/** Ties a hall room to the authority's published game content. */
export interface RoomBinding {
  schema: 1;
  gameId: string;
  sourceId: number;
  tierId: TierId;
  contentVersion: string;
  revision: number;
}

/** One enabled tier of one game, as the hall, the admission check and the gateway use it. */
export interface HallRoom {
  productId: string;
  productName: string;
  productIcon: string;
  roomTypeId: string;
  name: string;
  maxPlayers: number;
  shotIntervalMs: number;
  /** Coin text. */
  minimumCoins: string;
  /** The tier's bets in money units, in catalogue order; the first is the default. */
  powers: number[];
  cannonIds: string[];
  sceneId: string;
  releaseId: string;
  currency: { kind: string; goldUnitsPerCoin: number };
  keel?: RoomBinding;
  mirror7011?: { sourceId: 7011; contract: string; enabledBulletTypes: number[]; migrationStatus: string };
  mirrorMarl?: { sourceId: number; contract: string; provenance: string };
  mirrorCorvo?: { sourceId: 21008; contract: string; provenance: string };
  vosk?: {
    lobby: { sourceSlot: number; displayName: string; stakeScale: number; provenance: string };
    wdExchange?: { schema: number; ratio: string };
  };
}

export interface HallWallet {
  userId: string;
  displayId: string;
  nickname: string;
  /** Coin text. */
  balance: string;
  balanceUnits: UnitText;
  amountScale: 10000;
  walletVersion: number;
  equipped: string;
  cannons: { id: string; stars: number }[];
  rooms: HallRoom[];
  pymBank?: unknown;
  wdBank?: unknown;
  /** The player's rooms are a test, in which hits catch more than they would. */
  captureQa?: unknown;
}

export interface CatalogTier {
  id: string;
  name: string;
  enabled: boolean;
  betUnits: UnitText[];
  minimumUnits: UnitText;
}

export interface CatalogFish {
  symbolId: number;
  visualSymbolId?: number;
  kind?: string;
  name?: string;
  multiple: number;
  prizes?: { multiple: number; weight?: number }[];
  [familyField: string]: unknown;
}

export interface CatalogPresentation {
  family: 'vosk' | 'pym' | 'corvo' | 'marl' | 'm7011';
  amountScale?: number;
  world?: { version: string; sha256?: string; sourceId?: number; [field: string]: unknown };
  specialVisuals?: Record<string, number>;
  paidBulletTypes?: number[];
  [familyField: string]: unknown;
}

/** One game of the published catalogue. */
export interface CatalogGame {
  gameId: string;
  sourceId: number;
  name: string;
  icon: string;
  maxPlayers: number;
  shotIntervalMs: number;
  revision: number;
  contentVersion: string;
  targetRtpBps: number;
  volatility?: 'low' | 'standard' | 'high';
  tiers: CatalogTier[];
  fish: CatalogFish[];
  presentation: CatalogPresentation;
  [ruleField: string]: unknown;
}

export interface Catalog {
  schema: 3;
  amountScale: 10000;
  games: CatalogGame[];
}
