import type { Mirror7011ClaimRoute, Mirror7011SourceState } from '../../../v2/src/mirror7011/source-state';
import { requireValue, type Fields } from '../../../v2/src/primitives';
import type { ServerMs } from '../../../v2/src/records/authority';
import { nothingElse } from '../../../v2/src/records/commands/fields';
import { award, payable } from '../../accounts/purse';
import { oneOf } from '../../random';
import { PerSeat } from '../../rooms/PerSeat';
import type { Feature, Hit, Room, Seat, Shot } from '../../rooms/room';
import type { FeatureRequests } from '../../rooms/requests';
import { bowlSpecial } from './bowl-special';
import { Jackpots } from './jackpots';
import { Specials } from './specials';

/** What goes into the owner's bowls of every stake that a hit spends; the prizes return as much less. */
export const BOWL_SHARE = 0.03;
/** Paid hits that fill a bowl. */
const THRESHOLD = 250;
/** What a hit counts while the development setting shows the bowls. */
const SHOWN_STEP = 50;

interface Bowl {
  readonly route: 'fa' | 'cai';
  progress: number;
  units: number;
}

interface Claim {
  readonly id: string;
  readonly revision: number;
  readonly route: Mirror7011ClaimRoute;
  /** The bet that its game counts in. */
  readonly power: number;
}

interface Owner {
  readonly bowls: readonly [fa: Bowl, cai: Bowl];
  claim?: Claim | undefined;
  /** A full bowl keeps the amount that it was offered with: what comes now is for the next one. */
  overflow: number;
}

const emptyBowls = (): Owner => ({
  bowls: [
    { route: 'fa', progress: 0, units: 0 },
    { route: 'cai', progress: 0, units: 0 },
  ],
  overflow: 0,
});

const isFull = ({ progress }: Bowl) => progress === THRESHOLD;

/** Each player's two treasure bowls. Paid hits fill them; he may empty a full one, or both together for one game. */
export class Bowls implements Feature {
  private readonly owners = new PerSeat<Owner>(emptyBowls);
  private lastClaim = 0;

  constructor(private readonly room: Room) {}

  static of(room: Room): Bowls {
    return room.features.find((feature) => feature instanceof Bowls)!;
  }

  readonly requests = {
    'm7011-bowl-collect': (seat, { specialId, expectedRevision, choice, ...rest }, now) => {
      nothingElse(rest);
      const owner = this.owners.of(seat);
      const { claim, bowls } = owner;
      const isOffered = claim && claim.id === specialId && claim.revision === expectedRevision;
      requireValue(isOffered, 'M7011_BOWL_NOT_OFFERED');
      const fits = (choice === 0 || choice === 1) && (claim.route === 'dual' || claim.route === bowls[choice].route);
      requireValue(fits, 'M7011_BOWL_CHOICE');
      return this.collect(seat, owner, claim, choice, now);
    },
  } satisfies FeatureRequests;

  after({ seat, weapon }: Shot, hit: Hit | undefined): undefined {
    if (!hit || weapon.cost === 0) return;
    const owner = this.owners.of(seat);
    const units = payable(seat.purse, weapon.cost * BOWL_SHARE);
    const open = owner.bowls.filter((bowl) => !isFull(bowl));
    if (open.length === 0) {
      owner.overflow += units;
      return;
    }
    const { random, show } = this.room;
    const bowl = oneOf(random, open);
    const step = show === 'bowl' || show === 'jackpot' ? SHOWN_STEP : 1;
    bowl.progress = Math.min(THRESHOLD, bowl.progress + step);
    bowl.units += units;
    if (isFull(bowl)) this.offer(owner, bowl, this.countInBets(owner, weapon.power));
  }

  owes(seat: Seat): number {
    const { bowls, overflow } = this.owners.get(seat) ?? emptyBowls();
    return bowls[0].units + bowls[1].units + overflow;
  }

  leave(seat: Seat): void {
    award(seat.purse, this.owes(seat));
    this.owners.delete(seat);
  }

  /** The bowls' part of a player's own state. */
  fieldsOf(seat: Seat) {
    const { bowls, claim } = this.owners.of(seat);
    const [fa, cai] = bowls;
    const isDual = claim?.route === 'dual';
    return {
      threshold: THRESHOLD,
      faProgress: fa.progress,
      caiProgress: cai.progress,
      faBudgetUnits: String(fa.units),
      caiBudgetUnits: String(cai.units),
      dualReady: isDual,
      ...(isDual && { ownedBowlUnits: String(fa.units + cai.units) }),
      ...(claim && { claimId: claim.id, claimRevision: claim.revision, claimRoute: claim.route }),
    } satisfies Partial<Mirror7011SourceState>;
  }

  /** Full bowls pay whole times the player's bet, or of a smaller one where one holds less; the rest is for the next one. */
  private countInBets(owner: Owner, power: number): number {
    const full = owner.bowls.filter(isFull);
    const most = Math.min(power, ...full.map(({ units }) => units));
    const bet = this.room.bets.findLast((each) => each <= most);
    if (bet === undefined) return this.room.bets[0]!;
    for (const bowl of full) {
      const rest = bowl.units % bet;
      bowl.units -= rest;
      owner.overflow += rest;
    }
    return bet;
  }

  private offer(owner: Owner, { route }: Bowl, power: number): void {
    const { claim } = owner;
    if (claim) owner.claim = { ...claim, revision: claim.revision + 1, route: 'dual', power };
    else owner.claim = { id: `claim_${++this.lastClaim}`, revision: 1, route, power };
  }

  private collect(seat: Seat, owner: Owner, { id, route, power }: Claim, choice: 0 | 1, now: ServerMs): Fields {
    const emptied: readonly Bowl[] = route === 'dual' ? owner.bowls : [owner.bowls[choice]];
    const units = emptied.reduce((sum, bowl) => sum + bowl.units, 0);
    for (const bowl of emptied) Object.assign(bowl, { progress: 0, units: 0 });
    emptied[0]!.units = owner.overflow;
    owner.overflow = 0;
    owner.claim = undefined;

    const jackpot = Jackpots.of(this.room).draw();
    const specials = Specials.of(this.room);
    const state = bowlSpecial(this.room, {
      id: specials.nextId(),
      seat,
      claimId: id,
      route,
      choice,
      units,
      power,
      jackpot,
      now,
    });
    specials.add(seat, state, now);
    award(seat.purse, Number(state.totalReward));
    return {
      sessionId: seat.sessionId,
      claimId: id,
      reward: state.totalReward,
      poolAwarded: jackpot?.units ?? '0',
      balanceUnits: String(seat.purse.balance),
      state,
    };
  }
}
