/*
 * Keeps the free shots that a seat wins with a crate, from the grant to the final payment. A
 * launch moves a shot from available to flying, a miss moves it back and a hit uses it up; a
 * magazine with neither left is closed at the next step. What is owed for unused shots and the
 * reserve is paid to the purse on closing.
 */
import type { Mirror7011SourceMagazine } from '../../../v2/src/mirror7011/source-state';
import { CRATE } from '../../../v2/src/mirror7011/specials/symbols';
import { FREE_SHOT, RANGE_SHOT } from '../../../v2/src/mirror7011/weapons';
import { wholeHundredths } from '../../../v2/src/numeric/money';
import { requireValue, type Fields } from '../../../v2/src/primitives';
import type { ServerMs } from '../../../v2/src/records/authority';
import { award, payable } from '../../accounts/purse';
import { ofSeat, tell } from '../../rooms/events';
import type { Feature, FireOrder, Hit, Prize, Room, Seat, Shot, Weapon } from '../../rooms/room';
import { captureFields } from './captures';
import { freeWeapon, RANGE_HIGHEST } from './gunnery';
import { rangePrize } from './range-shots';
import { STAMP } from './rule-records';
import { Specials } from './specials';

/**
 * For one seat at a time; a crate caught beyond that is left to the next feature.
 */
const MOST_MAGAZINES = 32;

/**
 * Token and ranging are never both true: launching the range shot swaps them, a miss swaps them
 * back, and a hit leaves both false.
 */
interface Magazine {
  readonly grantId: string;
  readonly power: number;
  available: number;
  flying: number;
  /** Lets one of the shots take all small fish around. */
  token: boolean;
  /** That shot is under way. */
  ranging: boolean;
  /** What the range shot may pay; the rest is paid when the magazine closes. */
  reserve: number;
}

/**
 * Free shots. They cost nothing and win like paid ones, and one of them may be a range shot, which pays from a reserve. A
 * shot that hits nothing comes back.
 */
export class Magazines implements Feature {
  /**
   * Oldest first. A seat without magazines has no entry, as closing the last one deletes it.
   */
  private readonly held = new Map<Seat, Magazine[]>();
  private last = 0;

  constructor(private readonly room: Room) {}

  static of(room: Room): Magazines {
    return room.features.find((feature) => feature instanceof Magazines)!;
  }

  /**
   * The oldest magazine is used first, and its bet replaces the one in the order. While its last
   * shots fly, the seat can't go on to the next magazine.
   */
  arm(seat: Seat, { weapon }: FireOrder): Weapon | undefined {
    const magazine = this.held.get(seat)?.[0];
    if (!magazine) return undefined;
    const { available, token, power, grantId } = magazine;
    // Its last shots are still under way; the client asks again.
    requireValue(available > 0, 'FIRE_TOO_FAST');
    // A range shot asked for without a token becomes an ordinary free shot.
    return freeWeapon(weapon === RANGE_SHOT && token ? RANGE_SHOT : FREE_SHOT, power, grantId);
  }

  launched(shot: Shot): void {
    this.move(shot, -1);
  }

  prize(hit: Hit): Prize | undefined {
    // The magazine is expected to be there because step leaves it open while a shot is flying.
    if (hit.shot.weapon.type === RANGE_SHOT) return rangePrize(this.room, hit, this.magazineOf(hit.shot)!);
    return hit.fish.species.symbolId === CRATE ? this.grantPrize(hit) : undefined;
  }

  after(shot: Shot, hit: Hit | undefined): undefined {
    const magazine = this.magazineOf(shot);
    if (!magazine) return;
    if (!hit) this.move(shot, 1);
    else {
      // A hit uses the shot up, so it isn't returned to available.
      magazine.flying -= 1;
      if (shot.weapon.type === RANGE_SHOT) magazine.ranging = false;
    }
  }

  step(now: ServerMs): void {
    for (const [seat, magazines] of this.held) {
      for (const magazine of magazines) {
        if (magazine.available === 0 && magazine.flying === 0) this.close(seat, magazine, now);
      }
    }
  }

  owes(seat: Seat): number {
    return (this.held.get(seat) ?? []).reduce((sum, magazine) => sum + this.owedFor(magazine), 0);
  }

  /**
   * Shots still in flight are paid for as well, since owedFor counts them.
   */
  leave(seat: Seat, now: ServerMs): void {
    for (const magazine of this.held.get(seat) ?? []) this.close(seat, magazine, now);
  }

  /** The rows of a player's own state. */
  rowsOf(seat: Seat): Mirror7011SourceMagazine[] {
    return (this.held.get(seat) ?? []).map((magazine) => {
      const { grantId, power, available, flying, token } = magazine;
      return {
        id: grantId,
        ownerSeat: seat.number,
        nativeType: 5,
        lockedPower: power,
        remaining: available + flying,
        remainingUnits: String(wholeHundredths(this.owedFor(magazine))),
        availableShots: available,
        rangeTokens: token ? 1 : 0,
        inFlight: flying,
        closing: false,
        revision: 0,
        ruleVersion: STAMP.ruleVersion,
        countUnit: 'shots',
      };
    });
  }

  /**
   * The seat's own cannon and the paid ones carry no grantId, so their shots match no magazine.
   */
  private magazineOf({ seat, weapon }: Shot): Magazine | undefined {
    return this.held.get(seat)?.find(({ grantId }) => grantId === weapon.grantId);
  }

  /** A shot leaves its magazine or comes back. What a range shot would win on its own goes with it to the reserve. */
  private move(shot: Shot, by: -1 | 1): void {
    const magazine = this.magazineOf(shot);
    if (!magazine) return;
    magazine.available += by;
    magazine.flying -= by;
    if (shot.weapon.type !== RANGE_SHOT) return;
    magazine.token = by === 1;
    magazine.ranging = !magazine.token;
    // At a bet of 100 and a return share of 0.96, a launch adds 96 to the reserve and a miss takes
    // it off again.
    magazine.reserve -= by * this.worth(1, magazine.power);
  }

  /** The reserve holds the worth of a range shot that flies. */
  private owedFor({ available, flying, ranging, power, reserve }: Magazine): number {
    // The flying range shot is left out of the count because its worth already sits in the
    // reserve. With ten shots at 100 and a reserve of 2000, 960 + 2000 is owed before its launch
    // and 864 + 2096 after.
    return this.worth(available + flying - Number(ranging), power) + reserve;
  }

  private worth(shots: number, power: number): number {
    return Math.floor(shots * power * this.room.rules.returnShare);
  }

  private grantPrize(hit: Hit): Prize | undefined {
    const { fish, shot, at } = hit;
    const { power } = shot.weapon;
    const held = this.held.get(shot.seat) ?? [];
    if (held.length >= MOST_MAGAZINES) return undefined;
    const parts = [{ fish, units: 0 }];
    // Covers the highest multiple that canHit allows a range shot, so the first fish can be paid
    // in full.
    const reserve = RANGE_HIGHEST * power;
    return {
      parts,
      multiple: fish.multiple,
      worth: this.worth(fish.multiple, power) + reserve,
      // Nothing is granted until this runs; asking for the prize changes no state.
      win: () => {
        this.last += 1;
        const grantId = `magazine_${this.last}`;
        this.held.set(shot.seat, [
          ...held,
          { grantId, power, available: fish.multiple, flying: 0, token: true, ranging: false, reserve },
        ]);
        // The game shows a reward of 0, as the prize lies in the magazine and not in units paid
        // now.
        const game = { kind: 'free-grant', grantedCount: fish.multiple, stageRewards: ['0'] } as const;
        const special = Specials.of(this.room).open(hit, game, 0);
        return { ...captureFields(parts, at), ...special, grant: { grantId, power, remaining: fish.multiple } };
      },
    };
  }

  private close(seat: Seat, magazine: Magazine, at: ServerMs): void {
    const { grantId } = magazine;
    // Makes a new list and leaves the old one as it is, because step and leave are still looping
    // over that.
    const left = this.held.get(seat)!.filter((other) => other !== magazine);
    if (left.length > 0) this.held.set(seat, left);
    else this.held.delete(seat);
    const reward = payable(seat.purse, this.owedFor(magazine));
    const reserve = wholeHundredths(magazine.reserve);
    // Comes before the message is built so that the balance told includes this payment.
    award(seat.purse, reward);
    const paid: Fields = {
      grantId,
      reward: String(reward),
      unusedRefundUnits: String(reward - reserve),
      reserveReleaseUnits: String(reserve),
      removedProjectileIds: [],
      balanceUnits: String(seat.purse.balance),
    };
    tell(this.room, { kind: 'm7011-owned-paid', ...STAMP, ...ofSeat(seat), at, ...paid });
  }
}
