import { fail } from '../../../src/primitives';
import type { CatalogGame, HallRoom } from '../../../src/records/hall';
import { validateBinding } from '../KeelCatalog';
import type { KeelPlayerApi } from '../KeelPlayerApi';
import type { FamilyRoom } from './family-room';
import type { fetchProjection, ProjectRoom } from './projections';

/** The room that was chosen in the hall, with its game and its family's projection. */
export class RoomSelection {
  chosen: HallRoom | undefined;
  family: FamilyRoom | undefined;
  private frozenGame: CatalogGame | undefined;
  private tiers: HallRoom[] = [];
  private choosing: Promise<unknown> = Promise.resolve();

  constructor(
    private readonly api: Pick<KeelPlayerApi, 'games' | 'rooms'>,
    private readonly fetchRoom: typeof fetchProjection,
  ) {}

  get room(): HallRoom {
    return this.chosen ?? fail('KEEL_TEMPLATE_REQUIRED');
  }

  /** The game as the catalogue had it at selection; later catalogues don't change a room in play. */
  get game(): CatalogGame {
    return this.frozenGame ?? fail('KEEL_CATALOG_INVALID');
  }

  /**
   * What makes the projection of a room that a request is about to choose. Requests take turns: none overtakes another
   * that has to wait longer.
   */
  projectionOf(room: HallRoom | undefined): Promise<ProjectRoom | undefined> {
    const fetch = async () => room && this.fetchRoom(validateBinding(room).sourceId);
    const fetched = this.choosing.then(fetch, fetch);
    this.choosing = fetched;
    return fetched;
  }

  choose(room: HallRoom, project: () => FamilyRoom): void {
    const { contentVersion } = validateBinding(room);
    this.chosen = room;
    this.family = undefined;
    const game = this.api.games.find(({ gameId }) => gameId === room.productId);
    this.frozenGame = structuredClone(game) ?? fail('KEEL_CATALOG_INVALID');
    this.tiers = this.api.rooms.filter(
      ({ productId, keel }) => productId === room.productId && keel?.contentVersion === contentVersion,
    );
    this.family = project();
  }

  chooseTier(tierId: string): void {
    this.chosen = this.tiers.find(({ keel }) => keel?.tierId === tierId) ?? fail('ROOM_CLOSED');
  }
}
