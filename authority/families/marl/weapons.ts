/*
 * Holds the weapons that players win by catching a weapon fish, from the capture until the award
 * is paid out. The capture itself pays nothing: win makes a weapon that owes the whole sum, a
 * request aims it and plans its strikes, and step carries them out when they are due. Each strike
 * pays for the fish it catches, and the last one pays whatever is left. A weapon that isn't used
 * in time, or whose player leaves, is paid out without a strike. A weapon stays in the list while
 * its pending sum is above zero.
 */
import { gunAngle, WIDEST_WEAPON } from '../../../v2/src/mirror-marl/aim';
import type { MarlSourceId } from '../../../v2/src/mirror-marl/sources';
import {
  areBombPoints,
  CHAIN_LINKS,
  isWeaponSymbol,
  WEAPON_USE_MS,
  type WeaponSymbol,
} from '../../../v2/src/mirror-marl/weapons';
import { cannonSeats } from '../../../v2/src/mirror-marl/world/contract';
import { fail, requireValue, type Fields } from '../../../v2/src/primitives';
import type { AuthorityFeatureGrant, ServerMs } from '../../../v2/src/records/authority';
import type { FeatureStep } from '../../../v2/src/records/commands/authority';
import type { Point } from '../../../v2/src/records/geometry';
import { ofSeat, tell } from '../../rooms/events';
import { directionTo } from '../../rooms/flight';
import { inReach } from '../../rooms/hits';
import type { Feature, Fish, Hit, Prize, Room, Seat } from '../../rooms/room';
import type { FeatureRequests } from '../../rooms/requests';
import { GrantList, pay, pendingOf, type Debt } from './grants';
import { STAMP } from './rule-records';
import { toSea } from './sea';
import { besideRay, catchWithin, ordinaryFish, partsOf, sumOf } from './victims';

/**
 * Added to the deadline for use, to give the time at which the grant expires.
 */
const KEPT_MS = 10_000;
const STRIKE_MS = 900;
const BOMB_EVERY_MS = 1000;
/**
 * Measured to one side of the ray, so the beam sweeps twice as much across.
 */
const BEAM_WIDTH = 110;
const BOMB_REACH = 240;

interface Weapon extends Debt {
  readonly grantId: string;
  readonly symbolId: WeaponSymbol;
  readonly power: number;
  readonly shotSeq: number;
  readonly createdAt: ServerMs;
  readonly total: number;
  stage: number;
  /** The strikes to come, once it is used. */
  strikes?: Strike[];
}

type Use = FeatureStep<'marl-weapon-use'>;

interface Aimed {
  readonly info: Fields;
  readonly strikes: Strike[];
}

/** One stage of a weapon's award. */
interface Strike {
  readonly at: ServerMs;
  /** Whom it hits at that moment. */
  victims(): readonly Fish[];
}

/** The weapon fish: electric beam, three bombs, lightning chain. Each pays its award to the unit. */
export class Weapons implements Feature {
  private weapons: Weapon[] = [];
  private readonly cannons: readonly Point[];

  constructor(
    private readonly room: Room,
    sourceId: MarlSourceId,
  ) {
    this.cannons = cannonSeats(sourceId);
    // A function and not the array itself, because step and leave put a new array in its place.
    GrantList.of(room).add(() => this.weapons.map(rowOf));
  }

  readonly requests = {
    'marl-weapon-use': (seat, command, now) => {
      const weapon =
        this.weapons.find((held) => held.seat === seat && held.grantId === command.grantId) ??
        fail('MARL_WEAPON_UNKNOWN');
      // The strikes stay set, even when the list has run empty, and so mark the weapon as used.
      requireValue(!weapon.strikes, 'MARL_WEAPON_ALREADY_USED');
      // The last millisecond still counts, in agreement with step, which pays out an unused weapon
      // only after it.
      requireValue(now <= weapon.createdAt + WEAPON_USE_MS, 'MARL_WEAPON_EXPIRED');
      this.use(weapon, command, now);
      return {};
    },
  } satisfies FeatureRequests;

  prize({ fish, shot, at }: Hit): Prize | undefined {
    const { symbolId } = fish.species;
    if (!isWeaponSymbol(symbolId)) return undefined;
    const { power } = shot.weapon;
    // A fish of 5 hit with a power of 100 is worth 500. That sum is told as the prize's worth
    // while its part shows 0 units, since the weapon pays it later.
    const total = fish.multiple * power;
    return {
      parts: [{ fish, units: 0 }],
      multiple: fish.multiple,
      worth: total,
      win: () => {
        const weapon: Weapon = {
          grantId: GrantList.of(this.room).nextId(),
          seat: shot.seat,
          symbolId,
          power,
          shotSeq: shot.order.seq,
          createdAt: at,
          total,
          pending: total,
          stage: 0,
        };
        this.weapons.push(weapon);
        return { grant: rowOf(weapon), parts: partsOf([{ fish, units: 0 }]) };
      },
    };
  }

  step(now: ServerMs): void {
    for (const weapon of this.weapons) {
      const { strikes, createdAt } = weapon;
      if (!strikes && now > createdAt + WEAPON_USE_MS) this.finish(weapon, now);
      // A late step carries out several strikes one after the other. The strike is taken off the
      // list first, as an empty list is how the last one is known.
      while (strikes?.[0] && now >= strikes[0].at) this.strike(weapon, strikes.shift()!, now);
    }
    // Done after the loop, so that the list isn't changed while it is being walked.
    this.weapons = this.weapons.filter(({ pending }) => pending > 0);
  }

  owes(seat: Seat): number {
    return pendingOf(this.weapons, seat);
  }

  /** What he hasn't used is his all the same. */
  leave(seat: Seat, now: ServerMs): void {
    // This includes a weapon in the midst of its strikes: the rest is paid at once and the strikes
    // to come are dropped.
    for (const weapon of this.weapons) if (weapon.seat === seat) this.finish(weapon, now);
    this.weapons = this.weapons.filter(({ pending }) => pending > 0);
  }

  private use(weapon: Weapon, command: Use, now: ServerMs): void {
    // The aim is checked here and may be refused; the strikes are stored afterwards, so a refused
    // weapon can be used again.
    const { info, strikes } = this.aims[weapon.symbolId](weapon.seat, command, now);
    weapon.strikes = strikes;
    const weaponInfo = { lifeTime: 3, bomb: [], fish_id: '0', related_fish: [], ...info };
    tell(this.room, { kind: 'marl-weapon-use', ...eventOf(weapon), at: now, weaponInfo });
  }

  /** How each weapon strikes, and what is told of it. */
  private readonly aims: Record<WeaponSymbol, (seat: Seat, command: Use, now: ServerMs) => Aimed> = {
    51: (seat, { aimX: x, aimY: y }, now) => {
      const base = this.cannons[seat.number]!;
      const aim = { x, y };
      const direction = directionTo(base, aim);
      const isHit = (fish: Fish) => besideRay(base, direction, toSea(fish.place)) < BEAM_WIDTH;
      // Looked up when the beam strikes and not when it is aimed, so fish that have swum into it
      // by then count. Those nearest to the cannon are caught first, while the award lasts.
      const victims = () => ordinaryFish(this.room, base).flatMap(({ fish }) => (isHit(fish) ? [fish] : []));
      return { info: { angel: this.angleTo(seat, aim) }, strikes: [{ at: now + STRIKE_MS, victims }] };
    },
    52: (seat, { points = [] }, now) => {
      requireValue(areBombPoints(points), 'MARL_WEAPON_AIM');
      const bombs = points.map(({ x, y }) => ({ x, y }));
      const info = {
        angel: this.angleTo(seat, bombs[0]!),
        bomb: bombs.map((at) => ({ ...at, angel: this.angleTo(seat, at) })),
      };
      // Makes a separate search for each bomb, run when that bomb goes off.
      const near = (point: Point) => () =>
        ordinaryFish(this.room, point).flatMap(({ fish, apart }) => (apart < BOMB_REACH ? [fish] : []));
      // Three bombs fall 1000, 2000 and 3000 ms after use.
      return { info, strikes: bombs.map((point, i) => ({ at: now + BOMB_EVERY_MS * (i + 1), victims: near(point) })) };
    },
    53: (seat, { targetFishId }, now) => {
      const target = this.room.fish.get(targetFishId ?? '');
      const isThere = target?.species.kind === 'fish' && inReach(this.room, target);
      requireValue(isThere, 'MARL_WEAPON_TARGET_UNAVAILABLE');
      // Unlike the other weapons, the lightning picks its fish at once, because their ids are told
      // with its use. Those that have gone by the time it strikes are passed over by catchWithin.
      const chain = ordinaryFish(this.room, toSea(target.place)).flatMap(({ fish }) => (fish === target ? [] : [fish]));
      const links = chain.slice(0, CHAIN_LINKS);
      const info = { fish_id: target.id, related_fish: links.map(({ id }) => id) };
      const victims = () => [target, ...links];
      return {
        info: { angel: this.angleTo(seat, toSea(target.place)), ...info },
        strikes: [{ at: now + STRIKE_MS, victims }],
      };
    },
  };

  /** Degrees from straight into the sea, as the games count them. */
  private angleTo({ number }: Seat, point: Point): number {
    const angle = gunAngle(number, this.cannons[number]!, point);
    return Math.min(WIDEST_WEAPON, Math.max(-WIDEST_WEAPON, angle));
  }

  private strike(weapon: Weapon, strike: Strike, now: ServerMs): void {
    const isLast = weapon.strikes!.length === 0;
    // A bomb goes off when it is paid, so each leaves something for the next.
    const budget = isLast ? weapon.pending : weapon.pending - weapon.power;
    this.award(weapon, catchWithin(this.room, strike.victims(), weapon.power, budget), isLast, now);
  }

  private finish(weapon: Weapon, now: ServerMs): void {
    this.award(weapon, [], true, now);
  }

  private award(weapon: Weapon, caught: ReturnType<typeof catchWithin>, final: boolean, now: ServerMs): void {
    const sum = sumOf(caught);
    // If the last strike finds 500 pending and catches 300, the other 200 are added to the first
    // fish. Without a catch they are told as unmatched. An earlier stage leaves its rest pending.
    const rest = final ? weapon.pending - sum : 0;
    const [first, ...others] = caught;
    // Clients show what belongs to no fish only where none was caught.
    const victims = first ? [{ ...first, units: first.units + rest }, ...others] : [];
    weapon.stage += 1;
    tell(this.room, {
      kind: 'marl-weapon-award',
      ...eventOf(weapon),
      at: now,
      stage: weapon.stage,
      final,
      parts: partsOf(victims),
      unmatchedRewardUnits: String(first ? 0 : rest),
      ...pay(weapon, sum + rest),
    });
  }
}

const eventOf = ({ seat, grantId, symbolId, shotSeq }: Weapon) => ({
  ...STAMP,
  ...ofSeat(seat),
  grantId,
  symbolId,
  shotSeq,
});

/**
 * What a client is told of a weapon; it counts as active from its use on, not from its capture.
 */
const rowOf = (weapon: Weapon): AuthorityFeatureGrant => ({
  type: 'marl-weapon',
  ...eventOf(weapon),
  power: weapon.power,
  createdAt: weapon.createdAt,
  useDeadlineAt: weapon.createdAt + WEAPON_USE_MS,
  expiresAt: weapon.createdAt + WEAPON_USE_MS + KEPT_MS,
  totalAwardUnits: String(weapon.total),
  pendingUnits: String(weapon.pending),
  active: weapon.strikes !== undefined,
});
