import type { Point } from './geometry';

/** Decimal text of money units; 10000 units are one coin. */
export type UnitText = string;

/** Milliseconds on the authority's clock. */
export type ServerMs = number;

/** The room that a connection has entered. Every room request and packet carries it. */
export interface RoomScope {
  readonly roomId: string;
  readonly sessionId: string;
  readonly epoch: number;
}

/** The records that the authority's states are made of. Fields of one family only travel as that family's own record. */
export interface AuthorityPlayer {
  sessionId: string;
  userId: string;
  displayId: string;
  nickname: string;
  displayName?: string;
  seat: number;
  balanceUnits: UnitText;
  lastSeq: number;
  closing?: boolean;
  vosk?: Record<string, unknown>;
}

export interface AuthorityFish {
  id: string;
  symbolId: number;
  visualSymbolId?: number;
  kind?: string;
  pathId: number;
  controllerId?: string;
  generation?: number;
  bornAt: ServerMs;
  visibleAt?: ServerMs;
  expiresAt: ServerMs;
  freezeSpans?: [from: ServerMs, to: ServerMs][];
  position?: Point;
  heightY?: number;
  /** Radians. */
  rotation?: number;
  /** Degrees. */
  rotationY?: number;
  multiple?: number;
  level?: number;
  hp?: number;
  /** Fourth family: how far from its middle a touch reaches it, in the world's units. */
  radius?: number;
  valentineCode?: number;
  vosk?: Record<string, unknown>;
  marl?: Record<string, unknown>;
  [familyField: string]: unknown;
}

/** The launch fields that a projectile row and a "launch" event share. */
export interface AuthorityLaunch {
  sessionId: string;
  shotSeq: number;
  seat?: number;
  at?: ServerMs;
  bornAt?: ServerMs;
  power?: number;
  nativeWeaponType?: number;
  position?: Point;
  heightY?: number;
  direction?: Point;
  speed?: number;
  aim?: Point;
  free?: boolean;
  targetFishId?: string;
  targetGeneration?: number;
  grantId?: string;
}

export interface AuthorityProjectile extends AuthorityLaunch {
  id?: string;
  projectileId?: string;
  [familyField: string]: unknown;
}

export interface AuthorityRewardPart {
  fishId: string;
  symbolId?: number;
  reward: UnitText;
  position?: Point;
  heightY?: number;
  [familyField: string]: unknown;
}

export interface AuthorityRoomEvent extends Partial<Omit<AuthorityLaunch, 'at'>> {
  eventSeq: number;
  kind: string;
  at: ServerMs;
  projectileId?: string;
  projectileEnded?: boolean;
  captured?: boolean;
  fishId?: string;
  symbolId?: number;
  reward?: UnitText;
  parts?: AuthorityRewardPart[];
  balanceUnits?: UnitText;
  costUnits?: UnitText;
  refundCost?: UnitText;
  grant?: AuthorityFeatureGrant;
  fish?: AuthorityFish[];
  [familyField: string]: unknown;
}

export interface AuthorityFeatureGrant {
  type?: string;
  grantId: string;
  sessionId?: string;
  shotSeq?: number;
  seat?: number;
  power?: number;
  remaining?: number;
  budgetTotal?: UnitText;
  budgetRemaining?: UnitText;
  totalAwardUnits?: UnitText;
  pendingUnits?: UnitText;
  lockedWeapon?: number;
  nativeWeaponType?: number;
  active?: boolean;
  closing?: boolean;
  createdAt?: ServerMs;
  expiresAt?: ServerMs;
  ruleVersion?: string;
  contract?: string;
  [familyField: string]: unknown;
}

/** The whole state of a room: the body of a "room" push and of a snapshot reply. */
export interface AuthorityRoomState {
  roomId: string;
  epoch: number;
  /** Rises over pushes and replies together; a lower one is never installed. */
  tick: number;
  at: ServerMs;
  paused?: boolean;
  mySessionId?: string;
  players: AuthorityPlayer[];
  fish: AuthorityFish[];
  projectiles: AuthorityProjectile[];
  events: AuthorityRoomEvent[];
  features: AuthorityFeatureGrant[];
  completedFeatures?: AuthorityFeatureGrant[];
  /** The client notes here that events before this state were left out: others may have changed without a word. */
  hasGap?: boolean;
  /** The client notes here that the line was silent, and that nothing was told of between: what is new may have come unheard. */
  isUnheard?: boolean;
  [familyField: string]: unknown;
}
