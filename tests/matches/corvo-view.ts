/*
 * Rebuilds a room from messages alone, so that tests can hold it against the books or another
 * player's view. take notes each message's kind and hands its body to the reader for that command,
 * if there is one. Most tables go by seat, but wins go by account, because a seat can change
 * hands. The join has to come first: it tells the own seat and who sits where.
 */
import type { CorvoNews, JoinedRoom, SeatRow, SyncRow } from '../../v2/src/mirror-corvo/messages';
import type { MirrorCorvoMessage } from '../../v2/src/mirror-corvo/records';

type Bodies = CorvoNews & { readonly EV_SG_JOIN_FISHING: JoinedRoom };
type Readers = { readonly [Command in keyof Bodies]?: (body: Bodies[Command]) => void };

/** The room as the game knows it: nothing but what the messages say. */
export class CorvoView {
  fish: string[] = [];
  /** Account ids by seat. */
  readonly seats = new Map<number, unknown>();
  readonly balances = new Map<number, number>();
  /** All amounts shown, by account. */
  readonly won = new Map<unknown, number>();
  /** Shots that haven't ended, as seat and bullet id. */
  readonly open = new Set<string>();
  /** What was told, by its kind. */
  readonly told = new Set<string>();
  /** Running cannons by seat, with what is left of their budgets. */
  private readonly gauss = new Map<number, string>();
  private readonly lightning = new Map<number, unknown>();
  private scene: unknown;
  /**
   * No seat until the join message names one. Accepted shots are filed under this number, since
   * their message doesn't say whose they are.
   */
  private own = -1;

  /** What everybody in the room has in common. */
  get shared() {
    const { fish, scene } = this;
    return { fish, scene, seats: sorted(this.seats), gauss: sorted(this.gauss), lightning: sorted(this.lightning) };
  }

  take(messages: readonly MirrorCorvoMessage[]): void {
    for (const { command = 'login', body = {} } of messages) {
      // Noted before any reader is looked up, so kinds without a reader, such as
      // V2_LIGHTNING_METER, are remembered too.
      this.told.add(command);
      (this.read[command as keyof Bodies] as ((told: unknown) => void) | undefined)?.(body);
    }
  }

  private readonly read: Readers = {
    EV_SG_JOIN_FISHING: ({ location, seatInfo }) => {
      this.own = location;
      for (const [seat, player] of Object.entries(seatInfo)) this.sit(Number(seat), player);
    },
    EV_SG_OTHERS_LOGIN: (player) => this.sit(player.location, player),
    EV_SG_OTHERS_LOGOUT: ({ location }) => {
      // All that goes by seat is cleared, or the next one to sit there would inherit it. Wins
      // stay, as they belong to the account.
      for (const table of [this.seats, this.balances, this.gauss, this.lightning]) table.delete(location);
      // The colon keeps seats apart: "1:" doesn't match a shot "12:n4".
      for (const shot of this.open) if (shot.startsWith(`${location}:`)) this.open.delete(shot);
    },
    V2_WORLD: ({ fish, presentation }) => {
      this.fish = fish.map(({ id }) => id);
      this.scene = presentation;
    },
    // Only adds or overwrites. A cannon missing from the list stays until a hit tells of its
    // finish or its owner logs out; the same holds for lightning.
    V2_GAUSS_STATE: ({ weapons }) => {
      for (const { location, ...grant } of weapons) {
        this.gauss.set(location, `${grant.grantId} ${grant.budgetRemaining}`);
      }
    },
    V2_LIGHTNING_STATE: ({ weapons }) => {
      for (const { location, grant } of weapons) {
        if (grant) this.lightning.set(location, grant.grantId);
      }
    },
    V2_FIRE_ACCEPTED: ({ bulletID, userPoint }) => {
      this.open.add(`${this.own}:${bulletID}`);
      this.balances.set(this.own, userPoint);
    },
    EV_SG_FIRE: ({ entity }) => {
      for (const { location, bulletID, bulletType } of entity) {
        this.told.add(`fire ${bulletType}`);
        // A shot of type 4 heard of here is noted but not held open, so it needs no V2_BULLET_END.
        if (bulletType !== '4') this.open.add(`${location}:${bulletID}`);
      }
    },
    V2_BULLET_END: ({ location, bulletID, userPoint, continueGauss }) => {
      if (continueGauss) this.told.add('gauss goes on');
      this.open.delete(`${location}:${bulletID}`);
      this.balances.set(location, userPoint);
    },
    EV_SG_SYNC: ({ entity }) => {
      for (const row of entity) this.hit(row);
    },
  };

  private sit(seat: number, { accountId, userPoint }: SeatRow): void {
    this.seats.set(seat, accountId);
    this.balances.set(seat, userPoint);
  }

  private hit({ location, userPoint, winPoint, extension }: SyncRow): void {
    const account = this.seats.get(location);
    // Wins add up while balances are replaced: 200 won and a winPoint of 50 make 250, but
    // userPoint is already the whole balance.
    this.won.set(account, (this.won.get(account) ?? 0) + winPoint);
    this.balances.set(location, userPoint);
    const { v2Gauss: gauss, v2Lightning: lightning, v2ScopeSpecial: scope, v2Boss: boss, fishListInfos } = extension;
    if (boss) this.told.add(`boss ${boss.phase}`);
    if (scope) {
      this.told.add(`scope ${scope.symbolId}`);
      // The fish of a scope must account for the whole win: parts of 30 and 20 need a winPoint of
      // 50, and anything else stops the match with an error.
      const parts = fishListInfos.reduce((sum, part) => sum + part.winPoint, 0);
      if (parts !== winPoint) throw new Error(`The parts of ${scope.symbolId} bring ${parts}, not ${winPoint}`);
    }
    if (gauss) {
      this.told.add(`gauss ${gauss.phase}`);
      if (gauss.phase === 'finish') this.gauss.delete(location);
      else this.gauss.set(location, `${gauss.grantId} ${gauss.budgetRemaining}`);
    }
    if (lightning) {
      this.told.add(`lightning ${lightning.phase}`);
      if (lightning.phase === 'finish') this.lightning.delete(location);
      else this.lightning.set(location, lightning.grantId);
    }
  }
}

/**
 * Maps keep the order of insertion, and two views may learn of the seats in different orders.
 * Sorting by seat lets them compare as equal.
 */
const sorted = (table: ReadonlyMap<number, unknown>) => [...table].sort(([a], [b]) => a - b);
