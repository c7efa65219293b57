/*
 * Stands in for the room gateway in projection tests. It builds a one-game catalogue for the
 * wanted source, records every shot and feature command, and answers from handlers that a test can
 * replace. The clock and the snapshots come from `room`, which the test sets itself.
 */
import { SOURCES } from '../../../src/primitives/sources';
import type { AuthorityRoomState, RoomScope } from '../../../src/records/authority';
import type { CatalogGame, HallRoom } from '../../../src/records/hall';
import type { AuthorityReply, FeatureCommand, FireReply, GatewayFireCommand } from '../../../src/records/room-packet';
import { hallRooms } from '../KeelCatalog';
import type { ProjectionGateway } from '../gateway/projection-port';
import { catalogGame, catalogue } from './catalogue';

/**
 * The room gateway as a projection sees it. It keeps what it was asked to send; a test says what the authority answers
 * by replacing `onFire` and `onFeature`.
 */
export class FakeGateway implements ProjectionGateway {
  readonly selected: HallRoom;
  readonly game: CatalogGame;
  readonly identity = { userId: 'user_0', displayId: '100', nickname: 'Player 0' };
  readonly shots: GatewayFireCommand[] = [];
  readonly features: FeatureCommand[] = [];
  room: AuthorityRoomState | undefined;
  /**
   * What this returns is laid over a standard reply, so an empty record means an ordinary accepted
   * shot.
   */
  onFire: (command: GatewayFireCommand, seq: number) => Partial<FireReply> | Promise<Partial<FireReply>> = () => ({});
  onFeature: (command: FeatureCommand) => AuthorityReply | Promise<AuthorityReply> = () => ({});

  constructor(
    sourceId: number,
    presentation: Partial<CatalogGame['presentation']>,
    public scope: RoomScope | undefined,
  ) {
    // SOURCES leads from product to source, so the product is found by searching backwards; the
    // source must be listed there.
    const productId = Object.keys(SOURCES).find((id) => SOURCES[id] === sourceId)!;
    this.game = catalogGame(productId);
    // Has to come before the next line, so that the hall room is built from the changed
    // presentation.
    Object.assign(this.game.presentation, presentation);
    this.selected = hallRooms(catalogue(this.game))[0]!;
  }

  async fire(command: GatewayFireCommand, onSequence?: (seq: number) => void): Promise<FireReply> {
    // push returns the new length, so shots are numbered 1, 2, 3 and so on.
    const seq = this.shots.push(command);
    // The number is told before the answer is awaited, so a test can hold a shot open with its
    // sequence known.
    onSequence?.(seq);
    const reply = await this.onFire(command, seq);
    const at = this.room?.at ?? 0;
    return { seq, at, balanceUnits: '999900', costUnits: command.betUnits, shotIntervalMs: 200, ...reply };
  }

  async feature(command: FeatureCommand): Promise<AuthorityReply> {
    this.features.push(command);
    return this.onFeature(command);
  }

  now = async (): Promise<number> => this.room?.at ?? 0;
  walletUnits = (): string => '1000000';
  selectTier = (): void => {};
  join = async (): Promise<AuthorityReply> => ({ ...this.scope });
  snapshot = async (): Promise<AuthorityRoomState> => this.room!;
  readSnapshot = async (): Promise<AuthorityRoomState> => this.room!;
  leave = async (): Promise<AuthorityReply> => ({});
}
