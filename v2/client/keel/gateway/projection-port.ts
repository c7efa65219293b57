import type { AuthorityRoomState, RoomScope, UnitText } from '../../../src/records/authority';
import type { CatalogGame, HallRoom } from '../../../src/records/hall';
import type {
  AuthorityReply,
  FeatureCommand,
  FireReply,
  GatewayFireCommand,
  WholeFeature,
} from '../../../src/records/room-packet';

/**
 * What a family's projection sees of the room gateway that made it.
 * Accessors without a value throw their code ("KEEL_TEMPLATE_REQUIRED", "KEEL_CATALOG_INVALID", "AUTH_REQUIRED").
 */
export interface ProjectionGateway {
  readonly selected: HallRoom;
  readonly game: CatalogGame;
  readonly scope: RoomScope | undefined;
  readonly identity: { userId: string; displayId: string; nickname: string };
  readonly room: AuthorityRoomState | undefined;
  now(): Promise<number>;
  walletUnits(): UnitText;
  selectTier(tierId: string): void;
  join(): Promise<AuthorityReply>;
  snapshot(): Promise<AuthorityRoomState>;
  readSnapshot(): Promise<AuthorityRoomState>;
  leave(): Promise<AuthorityReply>;
  fire(command: GatewayFireCommand, onSequence?: (seq: number) => void): Promise<FireReply>;
  feature<Command extends FeatureCommand>(command: WholeFeature<Command>): Promise<AuthorityReply>;
}
