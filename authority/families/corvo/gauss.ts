/*
 * Runs the free shots that a caught gauss fish brings, and keeps their money apart from the purse
 * until it is won. A capture opens a grant for the seat, arm() makes weapons that carry its id,
 * and prize() uses that id to charge later hits to the grant. A prize changes the grant only when
 * its win() runs; win() leaves a note in `won`, which after() turns into news for the players.
 * Whether the shots run out, time ends or the player leaves, finish() pays the remainder into the
 * purse.
 */
import { CORVO_GAUSS_REFILLS, CORVO_GAUSS_SPEED } from '../../../v2/src/mirror-corvo/cannon';
import type { CorvoRoomEvent } from '../../../v2/src/mirror-corvo/room-state';
import { MIRROR_CORVO_GAUSS_SYMBOL } from '../../../v2/src/mirror-corvo/source';
import { requireValue, type Fields } from '../../../v2/src/primitives';
import type { ServerMs } from '../../../v2/src/records/authority';
import { award } from '../../accounts/purse';
import { weighted } from '../../random';
import { ofSeat, tell } from '../../rooms/events';
import { miss } from '../../rooms/hits';
import type { Feature, FireOrder, Fish, Hit, Prize, Room, Seat, Shot } from '../../rooms/room';
import type { FeatureRequests } from '../../rooms/requests';
import { FILLING_SHOTS, gaussNews, gaussRow, type GaussGrant } from './gauss-grant';
import type { CorvoWeapon } from './gunnery';
import { PLANE_SCALE } from './plane';

const INTERVAL_MS = 200;
/** A cannon that is left lying is settled by then. */
const LASTS_MS = 60_000;
/** How many refills a cannon is paid for beforehand. */
const REFILLS = [
  { count: 0, weight: 55 },
  { count: 1, weight: 28 },
  { count: 2, weight: 11 },
  { count: 3, weight: 4 },
  { count: CORVO_GAUSS_REFILLS, weight: 2 },
];
/** One hit in so many on another gauss fish brings a refill that is paid for. */
const HITS_TO_REFILL = 3;

/**
 * `added` is set only when a hit brings a filling; without it after() reports a plain shot.
 */
interface Won {
  readonly grant: GaussGrant;
  readonly units: number;
  readonly added?: number;
}

/**
 * The gauss cannon: free shots that win from a budget of their own. The capture that brings it pays for the budget and
 * for its refills, so whatever the shots hit, the player gets exactly that.
 */
export class GaussCannons implements Feature {
  /**
   * One cannon for each seat at most: while a seat is in here, no further one is opened for it.
   */
  private readonly grants = new Map<Seat, GaussGrant>();
  private lastGrant = 0;
  /** What the hit that is being settled has won. */
  private won: Won | undefined;

  constructor(private readonly room: Room) {}

  readonly requests = {
    finishGauss: (seat, _, now) => {
      this.leave(seat, now);
      return {};
    },
  } satisfies FeatureRequests;

  holds(seat: Seat): boolean {
    return this.grants.has(seat);
  }

  /**
   * The shot costs the player nothing, yet its stake is the full bet, so that it is weighed like a
   * paid one. The bet is the one that won the cannon, not the one in the order.
   */
  arm(seat: Seat, { weapon }: FireOrder): CorvoWeapon | undefined {
    if (weapon !== 'gauss') return undefined;
    const grant = this.grants.get(seat);
    requireValue(grant && grant.shots > 0, 'MIRROR_CORVO_BULLET_LIMIT');
    const { power, basisPower, extraBetMode, grantId } = grant;
    return {
      type: 0,
      power,
      cost: 0,
      stake: power,
      intervalMs: INTERVAL_MS,
      speed: CORVO_GAUSS_SPEED * PLANE_SCALE,
      grantId,
      launch: { basisPower, extraBetMode },
      wager: grant,
      // Reads the grant when asked, so shots already in flight change too once the last refill has
      // come.
      passes: (symbolId) => symbolId === MIRROR_CORVO_GAUSS_SYMBOL.id && grant.refills === CORVO_GAUSS_REFILLS,
    };
  }

  /**
   * Counts a shot when it starts, not when it lands: the first of 30 leaves a freeCount of 29.
   */
  launched(shot: Shot): void {
    const grant = this.grantOf(shot);
    if (!grant) return;
    grant.shots -= 1;
    Object.assign(shot.weapon.launch!, { freeCount: grant.shots });
  }

  prize(hit: Hit): Prize | undefined {
    const { shot, fish } = hit;
    const grant = this.grantOf(shot);
    if (fish.species.symbolId !== MIRROR_CORVO_GAUSS_SYMBOL.id) return grant && this.fromBudget(grant, hit);
    if (grant) return this.refill(grant, hit);
    // Shots that were fired before the cannon was won catch further ones as plain fish.
    return this.holds(shot.seat) ? undefined : this.opening(hit);
  }

  /**
   * Clears the note before anything else, so that one hit's win can't be told with the next shot.
   * The opening shot carries no grant id, so its grant can come only from the note.
   */
  after(shot: Shot, hit: Hit | undefined): Fields | undefined {
    const { won } = this;
    this.won = undefined;
    const grant = won?.grant ?? this.grantOf(shot);
    if (!hit || !grant) return undefined;
    const { units = 0, added } = won ?? {};
    const phase = added === undefined ? 'shot' : 'grant';
    return { gauss: gaussNews(grant, phase, String(shot.order.seq), { hit: units, unmatched: 0 }, added) };
  }

  step(now: ServerMs): void {
    for (const grant of this.grants.values()) {
      // An empty cannon waits for its last shots, which may still win from the budget or bring a
      // refill.
      const isSpent = grant.shots === 0 && this.flying(grant).length === 0;
      if (isSpent || now >= grant.expiresAt) this.finish(grant, now);
    }
  }

  /** The capture that has brought a cannon: its medal goes on counting from that reward. */
  keeps({ gauss, captured }: CorvoRoomEvent): boolean {
    // A refill is told as a grant too, but by then its win() has raised the count to at least 1.
    const isOpening = captured === true && gauss?.phase === 'grant' && gauss.triggerCount === 0;
    return isOpening && [...this.grants.values()].some(({ grantId }) => grantId === gauss.grantId);
  }

  state() {
    return { features: Array.from(this.grants.values(), gaussRow) };
  }

  /**
   * The same sum that finish() would pay out now; 0 without a cannon.
   */
  owes(seat: Seat): number {
    const { left = 0, reserve = 0 } = this.grants.get(seat) ?? {};
    return left + reserve;
  }

  leave(seat: Seat, now: ServerMs): void {
    const grant = this.grants.get(seat);
    if (grant) this.finish(grant, now);
  }

  private grantOf({ seat, weapon }: Shot): GaussGrant | undefined {
    return weapon.grantId === undefined ? undefined : this.grants.get(seat);
  }

  private flying({ grantId }: GaussGrant): Shot[] {
    return [...this.room.shots].filter(({ weapon }) => weapon.grantId === grantId);
  }

  /**
   * Prices the fish together with all it brings. With a bet of 100, a return share of 0.5, a
   * multiple of 20 and two refills, a filling is 30 * 50 = 1500 and the reserve 3000, so the prize
   * is worth 2000 + 1500 + 3000 = 6500.
   */
  private opening({ fish, shot, at }: Hit): Prize {
    const { room } = this;
    const { seat, weapon } = shot;
    const { power, basisPower, extraBetMode } = (weapon as CorvoWeapon).wager;
    const units = fish.multiple * power;
    const filling = FILLING_SHOTS * shotWorth(room, power);
    const refills = room.show === 'gauss' ? CORVO_GAUSS_REFILLS : weighted(room.random, REFILLS).count;
    const reserve = filling * refills;
    return {
      parts: [{ fish, units }],
      multiple: fish.multiple,
      worth: units + filling + reserve,
      win: () => {
        const budget = { filling, total: filling, left: filling, reserve, shots: FILLING_SHOTS, refills: 0 };
        const grantId = `gauss_${++this.lastGrant}`;
        const grant = { grantId, seat, power, basisPower, extraBetMode, ...budget, expiresAt: at + LASTS_MS };
        this.grants.set(seat, grant);
        this.won = { grant, units, added: FILLING_SHOTS };
        return {};
      },
    };
  }

  /**
   * Without a reserve there is nothing to refill from, so the hit wins nothing.
   */
  private refill(grant: GaussGrant, { fish, shot, at }: Hit): Prize {
    const { filling, reserve, power, refills } = grant;
    if (reserve === 0 || refills === CORVO_GAUSS_REFILLS) return nothing(fish);
    const units = fish.multiple * power;
    return {
      parts: [{ fish, units }],
      multiple: fish.multiple,
      worth: HITS_TO_REFILL * this.room.rules.returnShare * shot.weapon.stake,
      // Moves one filling from the reserve to the budget and takes the fish's reward out of it.
      // With a filling of 1500, a reward of 300, 200 left and 3000 in reserve, 1400 and 1500
      // remain: 3200 has become 2900, less by just the reward.
      win: () => {
        grant.reserve -= filling;
        grant.total += filling;
        grant.left += filling - units;
        grant.shots += FILLING_SHOTS;
        grant.refills += 1;
        grant.expiresAt = at + LASTS_MS;
        this.won = { grant, units, added: FILLING_SHOTS };
        return {};
      },
    };
  }

  /** What the shot would win by itself, as long as the budget can pay it. */
  private fromBudget(grant: GaussGrant, hit: Hit): Prize {
    const prize = this.ownPrize(hit);
    const units = prize.parts.reduce((sum, part) => sum + part.units, 0);
    // Keeps the budget from going below zero; a reward of exactly what is left is still paid.
    if (units > grant.left) return nothing(hit.fish);
    return {
      ...prize,
      win: () => {
        grant.left -= units;
        this.won = { grant, units };
        return prize.win?.() ?? {};
      },
    };
  }

  private ownPrize(hit: Hit): Prize {
    for (const feature of this.room.features) {
      // Skips this feature, whose prize() would lead straight back here without end. The first
      // other feature with an answer decides.
      const prize = feature === this ? undefined : feature.prize?.(hit);
      if (prize) return prize;
    }
    const { fish, shot } = hit;
    return { parts: [{ fish, units: fish.multiple * shot.weapon.power }], multiple: fish.multiple };
  }

  /** Pays what is left, with an event of its own. */
  private finish(grant: GaussGrant, at: ServerMs): void {
    const { room } = this;
    const { seat, left, reserve } = grant;
    // Ends the flying shots while the grant is still listed, so none of them can win from money
    // that is about to be paid out.
    for (const shot of this.flying(grant)) miss(room, shot, at);
    const unmatched = left + reserve;
    // Refills that never came count towards the total now, since they are paid as well.
    grant.total += reserve;
    grant.left = 0;
    grant.shots = 0;
    this.grants.delete(seat);
    // Comes before the event, which reports the new balance.
    award(seat.purse, unmatched);
    tell(room, {
      kind: 'impact',
      ...ofSeat(seat),
      at,
      captured: false,
      fishId: 'gauss-unused',
      reward: String(unmatched),
      gauss: gaussNews(grant, 'finish', 'finish', { hit: 0, unmatched }),
      balanceUnits: String(seat.purse.balance),
    });
  }
}

/** Nobody can win it, not even where the development setting lets every hit win. */
const nothing = ({ multiple }: Fish): Prize => ({
  parts: [],
  multiple,
  worth: Infinity,
  win: () => ({ captured: false }),
});

/**
 * Rounded down to whole units, so a filling always divides evenly among its 30 shots: a bet of 5
 * at a share of 0.5 gives 2 a shot and 60 in all.
 */
const shotWorth = ({ rules }: Room, power: number) => Math.floor(power * rules.returnShare);
