/*
 * Holds won cannons in two waiting lists until the game can show them. `takeGauss` and
 * `takeLightning` check the rows and merge them in by seat; `sync` first carries out the ends in
 * `ended`, then restores the bet, the cannon and its shots or beam for each waiting row. A row
 * that throws stays in its list for the next `sync`, and its error is told once. `restoreMeter`
 * stands apart and acts at once on the own player's meter. The set `ended` is shared with whoever
 * passes it in, and seats are taken out of it here.
 */
import type { CorvoWager } from '../../../../../v2/src/mirror-corvo/room-state';
import { fail, isInteger, isRecord, requireValue, type Fields } from '../../../../../v2/src/primitives';
import type { ServerMs } from '../../../../../v2/src/records/authority';
import { valueAt } from '../forms';
import type { Player, PlayersProxy } from '../modules';
import { betGroupOf, lightningViewOf, type HostedGame } from '../page';
import { isMode, validOwnedGauss, type SyncFilters } from './sync-filters';

interface WeaponRow extends Fields {
  readonly location: number;
}

/**
 * A longer list is refused. Seats run from 0 to 3.
 */
const MOST_WEAPONS = 4;
const LEAST_POWER = 100;
const ARMED_SOUND = 24;

/** Keeps gauss and lightning cannons as the authority has them: those that were won before the player came, and their ends. */
export class WonWeapons {
  /**
   * Rows not shown yet. One leaves the list when it is restored, when nobody sits on its seat,
   * when it ends or when its player leaves.
   */
  private gauss: readonly WeaponRow[] = [];
  private lightning: readonly WeaponRow[] = [];
  /**
   * Rows whose error was told already, by identity. Newer news for a seat brings a new object,
   * whose error is told again.
   */
  private readonly failing = new WeakSet<WeaponRow>();

  constructor(
    private readonly game: HostedGame,
    private readonly ended: SyncFilters['ended'],
    /** Amounts for one of the game's bets. */
    private readonly betScale: () => number,
  ) {}

  takeGauss(weapons: unknown): void {
    const isSound = (row: unknown): row is WeaponRow => {
      if (!isRecord(row) || !isInteger(row.location, 0, 3) || !isInteger(row.freeCount, 0, 300)) return false;
      const { power, extraBetMode: mode = 1, basisPower } = row;
      // Without a given basis, it is the power divided by the mode, and has to be a whole number:
      // 300 at mode 3 gives 100, while 250 at mode 3 is refused. A given basis has to multiply
      // back to the power exactly.
      const basis = basisPower ?? Number(power) / Number(mode);
      const isFunded =
        isInteger(power, LEAST_POWER) && isMode(mode) && isInteger(basis) && basis * Number(mode) === power;
      return isFunded && validOwnedGauss(row);
    };
    this.gauss = renewed(this.gauss, rowsOf(weapons, isSound, 'MIRROR_CORVO_GAUSS_STATE'));
  }

  takeLightning(weapons: unknown): void {
    const isSound = (row: unknown): row is WeaponRow => {
      if (!isRecord(row) || !isInteger(row.location, 0, 3) || row.bonusRateBase !== 1) return false;
      const { bonusCumulativeRate: rate, grant } = row;
      // A row may come without a grant. It then carries the state of the meter alone.
      const isGrant = isRecord(grant) && isInteger(grant.power, LEAST_POWER) && typeof grant.grantId === 'string';
      return Number.isFinite(rate) && Number(rate) >= 0 && (grant === undefined || isGrant);
    };
    this.lightning = renewed(this.lightning, rowsOf(weapons, isSound, 'MIRROR_CORVO_LIGHTNING_STATE'));
  }

  /** The player asked for the cannon before its meter was full. */
  restoreMeter(body: Fields): void {
    const { location, bonusCumulativeRate, bonusRateBase, rejected, active } = body;
    const isRate = Number.isFinite(bonusCumulativeRate) && Number(bonusCumulativeRate) >= 0 && bonusRateBase === 1;
    const isSound = isInteger(location, 0, 3) && isRate && rejected === true && typeof active === 'boolean';
    requireValue(isSound, 'MIRROR_CORVO_LIGHTNING_METER');
    const { game } = this;
    const { user } = game.proxy('PlayersProxy') ?? {};
    // Only for the own player, and only while no won cannon is in place or on its way: the meter
    // must not be set back under it.
    if (!user || user.location !== location || active || user.nodeFlyingTowardsHere || user.hasFreeCount) return;
    if (this.isWon(user)) return;
    this.notify(game.mod('LightningCannonEvent')?.UPDATE_RATE, { bonusCumulativeRate, bonusRateBase });
    const data = game.proxy('GameDataProxy');
    const banned = data?.getBanListByExtraBetMode?.(data.extraBetMode);
    if (banned) game.proxy('SymbolCenterProxy')?.setBanList?.(banned);
    const bet = betGroupOf(user)?.totalBetPoint ?? 0;
    // The tip needs a bet above 0 and a meter that is below 1 for that bet. If the rate can't be
    // converted it counts as full, and no tip is shown.
    if (!(bet > 0) || (game.proxy('LightningCannonProxy')?.convertRateByBetPoint(bet) ?? 1) >= 1) return;
    const name = game.mod('LightningCannonMediator')?.NAME ?? 'LightningCannonMediator';
    lightningViewOf(game.facade?.retrieveMediator(name) as object | undefined)?._showTip();
  }

  private isWon({ fortComponent: { type } }: Player): boolean {
    const { GAUSS, LIGHTNING } = this.game.mod('FortType') ?? {};
    return type === GAUSS || type === LIGHTNING;
  }

  /**
   * The names come from the game's modules. Where one is missing, nothing is sent.
   */
  private notify(name: string | undefined, body?: unknown): void {
    if (name !== undefined) this.game.facade?.sendNotification(name, body);
  }

  /** Shows what is waiting, as soon as the players have their seats. What can't be shown yet is told once, and tried again. */
  sync(at: ServerMs, failed: (error: unknown) => void): void {
    const players = this.game.proxy('PlayersProxy');
    if (!players?.bindNodeDone) return;
    // Gives back the rows that still have to wait, restoring the others as it filters. A row
    // without a player is dropped, not kept for the next one on that seat.
    const show = (rows: readonly WeaponRow[], restore: (player: Player, row: WeaponRow) => void) =>
      rows.filter((row) => {
        const player = players.getPlyerComponentByLocation(row.location);
        try {
          if (player) restore(player, row);
          return false;
        } catch (error) {
          if (!this.failing.has(row)) failed(error);
          this.failing.add(row);
          return true;
        }
      });
    // One that is over meanwhile never comes.
    this.endWeapons(players);
    this.gauss = show(this.gauss, (player, row) => this.restoreGauss(player, row));
    this.lightning = show(this.lightning, (player, row) => this.restoreLightning(player, row, at));
  }

  private restoreGauss(player: Player, row: WeaponRow): void {
    // Comes first because it can throw. The cannon isn't armed then, and the whole row is tried
    // again.
    this.restoreBet(player, row);
    this.arm(player, 'GAUSS');
    player.freeCount = Number(row.freeCount);
  }

  private restoreLightning(player: Player, row: WeaponRow, at: ServerMs): void {
    const { game } = this;
    const cannons = game.proxy('LightningCannonProxy');
    // Once: while his cannon waits, his shots fill the meter further.
    if (player.isUser && !this.failing.has(row)) {
      cannons?.updateRate(Number(row.bonusCumulativeRate), Number(row.bonusRateBase));
      this.notify(game.mod('LightningCannonEvent')?.SET_METER);
    }
    const grant = isRecord(row.grant) ? row.grant : {};
    // A row without an active grant is done once the meter is set.
    if (grant.active !== true) return;
    this.restoreBet(player, grant);
    this.arm(player, 'LIGHTNING');
    const { firedAt, angle, bulletID } = grant;
    // Without a time of firing the cannon is armed but has no beam yet. A beam that the seat
    // already has is kept, not doubled.
    if (!Number.isFinite(firedAt) || valueAt(cannons?.bullet, player.location)) return;
    const shots = game.proxy('BulletControlProxy');
    const maker = shots?.createBullet ? shots : cannons;
    const beam = maker?.createBullet?.(player.location, null, Number(angle), String(bulletID));
    const track = beam?.track;
    if (track?.name !== 'Laser_open' || !(track.duration > 0)) return;
    // From milliseconds to seconds, and not below 0 if the shot is dated after `at`. Fired at 0
    // and seen at 1500, the beam is 1.5 seconds old.
    const elapsed = Math.max(0, (at - Number(firedAt)) / 1000);
    const wait = game.mod('FortState')?.WAIT;
    // A beam past its end goes straight to waiting. Otherwise its track is moved forward, never
    // back and not beyond its end.
    if (elapsed >= track.duration && wait !== undefined) beam!.setAnimation(wait);
    else track.trackTime = Math.max(track.trackTime ?? 0, Math.min(elapsed, track.duration));
  }

  private arm(player: Player, weapon: 'GAUSS' | 'LIGHTNING'): void {
    // The cannon and the bet display get the same type, so both have to be set together.
    const type = this.game.mod('FortType')?.[weapon];
    if (type === undefined) return;
    player.fortComponent.setType(type);
    betGroupOf(player)?.setType(type);
  }

  /** A won weapon has the bet that it was won with. */
  private restoreBet(player: Player, row: Fields): void {
    const { extraBetMode: mode = 1, power, basisPower } = row as Partial<CorvoWager>;
    // In the game's own amounts: power 300 at mode 3 with a scale of 100 gives 1.
    const basis = (basisPower ?? power! / mode) / this.betScale();
    const { game } = this;
    const data = player.isUser ? game.proxy('GameDataProxy') : undefined;
    const bets = betGroupOf(player);
    // Three outcomes: an index, where 0 is valid; -1 if the own player's bets don't hold this
    // basis; undefined for other players, or if the bet can't be set by index. Only -1 fails, and
    // it does so before anything is changed, so a retry starts from the same state.
    const place = bets?.setBetByIndex && data?.betRange?.indexOf(basis);
    requireValue(place !== -1, 'MIRROR_CORVO_WEAPON_BET_BINDING');
    game.proxy('PlayersProxy')?.setExtraBetMode?.(player.location, mode);
    player.extraBetMode = mode;
    if (data) {
      data.extraBetMode = mode;
      game.proxy('ControlProxy')?.updateBtnState();
    }
    // Other players have no list of bets here, so the amount itself is set.
    if (place === undefined) bets?.setOtherTotalBet(basis);
    else bets!.setBetByIndex!(place);
  }

  private endWeapons(players: PlayersProxy): void {
    const { game, ended } = this;
    const { GAUSS, LIGHTNING } = game.mod('FortType') ?? {};
    const runOut = game.mod('RunOutWeaponCommand')?.NAME ?? 'RunOutWeaponCommand';
    // A weapon that is over before it has come, since the page was hidden, still arms its cannon: it ends there.
    const armed = (seat: number) => {
      // While a cannon is flying to the seat there is nothing to end yet. Undefined makes both
      // loops skip the seat and keep it in `ended` for a later `sync`.
      const player = players.getPlyerComponentByLocation(seat);
      return player?.nodeFlyingTowardsHere ? undefined : player;
    };
    for (const seat of ended.lightning) {
      const player = armed(seat);
      if (!player) continue;
      ended.lightning.delete(seat);
      // The waiting row goes too, or the `sync` that calls this would arm the cannon right after
      // its end.
      this.lightning = without(this.lightning, seat);
      const isFiring = valueAt(game.proxy('LightningCannonProxy')?.bullet, seat);
      // No command goes out from here while the seat has a beam, or when another cannon is in
      // place.
      if (isFiring || player.fortComponent.type !== LIGHTNING) continue;
      this.notify(runOut, player);
      const effects = game.mod('AudioCategory')?.SE;
      if (player.isUser && effects !== undefined) game.single('AudioProxy')?.stop?.(effects, ARMED_SOUND);
    }
    for (const seat of ended.gauss) {
      const player = armed(seat);
      if (!player) continue;
      ended.gauss.delete(seat);
      this.gauss = without(this.gauss, seat);
      if (player.fortComponent.type !== GAUSS) continue;
      // Set to 0 before the callback check below, so the free shots are gone even where no command
      // is sent.
      player.freeCount = 0;
      if (player.accMedalComponent?._callBack) continue;
      player.fortComponent.unscheduleAllCallbacks();
      this.notify(runOut, player);
    }
  }

  /** Whoever takes the seat next has none of it. */
  leave(seat: unknown): void {
    // Rows know the seat and not the player, so they would otherwise arm whoever sits there next.
    this.gauss = without(this.gauss, seat);
    this.lightning = without(this.lightning, seat);
  }

  clear(): void {
    this.gauss = this.lightning = [];
  }
}

const without = (rows: readonly WeaponRow[], seat: unknown) => rows.filter(({ location }) => location !== seat);

/** News may be of some players alone: what the others have won waits on. */
const renewed = (waiting: readonly WeaponRow[], news: readonly WeaponRow[]) => [
  ...news.reduce((rows, { location }) => without(rows, location), waiting),
  ...news,
];

function rowsOf(weapons: unknown, isSound: (row: unknown) => row is WeaponRow, code: string): WeaponRow[] {
  // One bad row refuses the whole list. The failure comes before the caller assigns anything, so
  // the rows already waiting stay as they were.
  const isList = Array.isArray(weapons) && weapons.length <= MOST_WEAPONS && weapons.every(isSound);
  // Copies, so that each delivery has objects of its own for `failing` to tell apart.
  return isList ? weapons.map((row) => ({ ...row })) : fail(code);
}
