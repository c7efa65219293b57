import type { AccountBook } from '../../authority/accounts/account-book';
import type { Arcade, Placement } from '../../authority/arcade';
import { between, oneOf, type Random } from '../../authority/random';
import type { Fish, Room } from '../../authority/rooms/room';
import { registration } from '../../authority/testing/player';
import { DomainError } from '../../v2/src/primitives';
import type { CatalogGame } from '../../v2/src/records/hall';

const SHOT_MS = 250;

/** What `AUTHORITY_SHOW` has brought. */
export const shownFish = ({ fish, show }: Room): Fish | undefined =>
  show === undefined ? undefined : [...fish.values()].find(({ species }) => species.shows === show);

/** The others at the player's table. They fire all the time, and see nothing. */
export class Neighbours {
  /** They go for the fish that the room shows, which the first hit catches. Otherwise they leave it to the player. */
  areGreedy = false;
  /** They only sit there. */
  areIdle = false;
  private readonly placements: Placement[] = [];

  constructor(
    private readonly arcade: Arcade,
    private readonly book: AccountBook,
    private readonly game: CatalogGame,
    private readonly random: Random,
  ) {
    setInterval(() => {
      if (!this.areIdle) for (const placement of this.placements) this.fire(placement);
    }, SHOT_MS);
  }

  /** Takes the free seats from the first one on. */
  sitDown(count: number): void {
    const { arcade, book, game } = this;
    const { gameId, tiers, contentVersion: expectedContentVersion, revision: expectedRevision } = game;
    const request = { gameId, tierId: tiers[0]!.id, expectedContentVersion, expectedRevision };
    for (let i = 0; i < count; i++) {
      const account = book.register(registration(`neighbour ${this.placements.length}`), {
        salt: '',
        key: '',
      } as never);
      const player = book.current(account.userId);
      this.placements.push(arcade.enter(player, request, { roomMoved() {}, seatTaken() {} }));
    }
  }

  private fire(placement: Placement): void {
    const { random, arcade } = this;
    const { room, seat } = placement;
    const targetFishId = this.areGreedy ? shownFish(room)?.id : undefined;
    const aim = { x: between(random, 100, 1180), y: between(random, 100, 620) };
    const plain = { weapon: undefined, targetFishId, targetGeneration: undefined };
    try {
      arcade.fire(placement, { seq: seat.lastSeq + 1, power: oneOf(random, room.bets), aim, mode: 'normal', ...plain });
    } catch (error) {
      // Weapons that he has won may want to be fired otherwise.
      if (!(error instanceof DomainError)) throw error;
    }
  }
}
