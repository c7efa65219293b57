import type {
  AuthorityFeatureGrant,
  AuthorityPlayer,
  AuthorityRoomEvent,
  AuthorityRoomState,
} from '../../../src/records/authority';

/** The family's own fields of a room state. What is `unknown` here is read by a validator. */
export interface M7011RoomState extends AuthorityRoomState {
  events: M7011RoomEvent[];
  background?: unknown;
  /** One row for each owner of treasure bowls. */
  sourceStates?: M7011OwnerRow[];
  sourceSpecials?: unknown;
}

/** An owner is named by his session or only by his seat. */
export interface M7011OwnerRow {
  sessionId?: string;
  ownerSeat: number;
  [field: string]: unknown;
}

export interface M7011RoomEvent extends AuthorityRoomEvent {
  capturedFishIds?: string[];
  survives?: boolean;
  grant?: AuthorityFeatureGrant;
  sourceSpecial?: unknown;
  m7011Range?: unknown;
  removedProjectileIds?: unknown;
}

export const playerOf = (
  { players }: Pick<AuthorityRoomState, 'players'>,
  sessionId: string | undefined,
): AuthorityPlayer | undefined => players.find((player) => player.sessionId === sessionId);
