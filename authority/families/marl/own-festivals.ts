/*
 * Keeps a festival for each seat. Hearts that a player wins add to his score and put units aside;
 * at the full score a fish of his own is placed in the room, after a warning. He claims it by a
 * request, and if it leaves the room first, or he does, he is paid the same reserve. All of these
 * end in close, which takes the fish away, clears the score and pays, so a reserve is paid once.
 */
import { MARL_OWNED_TANABATA } from '../../../v2/src/mirror-marl/contracts';
import {
  OWNED_TANABATA_TERMS,
  TANABATA_SCORE,
  TANABATA_SYMBOL,
  TANABATA_WARNING_MS,
} from '../../../v2/src/mirror-marl/owned-tanabata';
import { requireValue } from '../../../v2/src/primitives';
import type { AuthorityFeatureGrant, ServerMs } from '../../../v2/src/records/authority';
import { ofSeat, tell } from '../../rooms/events';
import { PerSeat } from '../../rooms/PerSeat';
import type { Feature, Hit, Prize, Room, Seat } from '../../rooms/room';
import type { FeatureRequests } from '../../rooms/requests';
import { festivalFish, heartScore } from './festival';
import { heartOf, type MarlFish } from './fish-row';
import { GrantList, pay, type Debt } from './grants';
import { RULE_VERSION } from './rule-records';

/** Share of a heart's prize that goes to the festival fish instead. */
const RESERVE = 0.2;

interface Festival extends Debt {
  score: number;
  revision: number;
  generation: number;
  fish?: MarlFish;
}

/** Every player collects for a festival fish of his own, which only he sees and nobody can shoot at. */
export class OwnFestivals implements Feature {
  private readonly festivals = new PerSeat<Festival>((seat) => ({
    seat,
    pending: 0,
    score: 0,
    revision: 1,
    generation: 0,
  }));

  constructor(private readonly room: Room) {
    // The phase in a row is judged by the room's clock, not by the time of a request.
    GrantList.of(room).add(() => [...this.festivals.values()].map((festival) => rowOf(festival, room.now)));
  }

  readonly requests = {
    'marl-tanabata-interact': (seat, { fishId }, now) => {
      const festival = this.festivals.of(seat);
      const { fish } = festival;
      requireValue(fish && fish.id === fishId, 'MARL_TANABATA_OWNER_ONLY');
      // The fish is in the room from the warning on, but can be claimed only from its birth until
      // just before it expires.
      requireValue(now >= fish.bornAt && now < fish.expiresAt, 'MARL_TANABATA_FREE_NOT_READY');
      const paid = this.close(festival);
      const part = { fishId: fish.id, symbolId: TANABATA_SYMBOL, reward: paid.reward };
      const caught = { captured: true, symbolId: TANABATA_SYMBOL, fishId: fish.id, capturedFishIds: [fish.id] };
      tell(this.room, { kind: 'impact', ...eventOf(seat), at: now, ...caught, parts: [part], ...paid });
      return { balanceUnits: paid.balanceUnits };
    },
  } satisfies FeatureRequests;

  prize({ fish, shot, at }: Hit): Prize | undefined {
    const festival = this.festivals.of(shot.seat);
    // While his fish is there a player's hearts collect nothing, and later features may decide
    // their prize.
    if (heartOf(fish) === 0 || festival.fish) return undefined;
    const units = fish.multiple * shot.weapon.power;
    // At a multiple of 20 and a bet of 100 the heart pays 2000 in full, 400 more are put aside,
    // and its worth is 2400. Rounding down keeps units whole, so a prize below 5 reserves nothing.
    const reserve = Math.floor(units * RESERVE);
    return {
      parts: [{ fish, units }],
      multiple: fish.multiple,
      worth: units + reserve,
      win: () => {
        this.collect(festival, reserve, at);
        return { marlTanabataReservedUnits: String(reserve) };
      },
    };
  }

  step(now: ServerMs): void {
    const { room } = this;
    for (const seat of room.seats) if (seat.goneAt === undefined) this.festivals.of(seat);
    for (const festival of this.festivals.values()) {
      const { fish } = festival;
      if (!fish) continue;
      // A claimed fish is already cleared from the festival, so one that is missing here left
      // unclaimed.
      if (!room.fish.has(fish.id)) this.payOut(festival, now);
      else if (now >= fish.bornAt && room.now < fish.bornAt) festival.revision += 1;
    }
  }

  owes(seat: Seat): number {
    return this.festivals.get(seat)?.pending ?? 0;
  }

  leave(seat: Seat, now: ServerMs): void {
    // Pays before the festival is deleted, as the amount is kept nowhere else.
    this.payOut(this.festivals.of(seat), now);
    this.festivals.delete(seat);
  }

  private collect(festival: Festival, reserve: number, at: ServerMs): void {
    const { room } = this;
    festival.pending += reserve;
    festival.revision += 1;
    festival.score += heartScore(room);
    if (festival.score < TANABATA_SCORE) return;
    // Score beyond the goal is dropped, not carried over to the next festival.
    festival.score = TANABATA_SCORE;
    festival.generation += 1;
    festival.fish = festivalFish(room, at + TANABATA_WARNING_MS, festival.seat.sessionId);
  }

  /** The fish has left, or its player: what was put aside for it is his. */
  private payOut(festival: Festival, at: ServerMs): void {
    // A score alone is worth nothing, so it goes without an event. A fish with an empty reserve
    // must still be closed, or it would stay tied to the festival.
    if (festival.pending === 0 && !festival.fish) return;
    const paid = this.close(festival);
    tell(this.room, { kind: 'marl-tanabata-owned-tail', ...eventOf(festival.seat), at, ...paid });
  }

  /**
   * Callers that need the fish afterwards must take hold of it first. The generation stays, so it
   * goes on counting the player's fish.
   */
  private close(festival: Festival) {
    if (festival.fish) this.room.fish.delete(festival.fish.id);
    delete festival.fish;
    festival.score = 0;
    festival.revision += 1;
    return pay(festival, festival.pending);
  }
}

const eventOf = (seat: Seat) => ({
  mechanic: 'marl-tanabata-owned',
  contract: MARL_OWNED_TANABATA,
  ruleVersion: RULE_VERSION,
  ...ofSeat(seat),
});

/**
 * Without a fish the three times are 0; the warning's start is reckoned back from the birth.
 */
function rowOf(festival: Festival, now: ServerMs): AuthorityFeatureGrant {
  const { seat, score, revision, generation, pending, fish } = festival;
  return {
    ...OWNED_TANABATA_TERMS,
    ruleVersion: RULE_VERSION,
    grantId: `festival_${seat.sessionId}`,
    ...ofSeat(seat),
    phase: !fish ? 'collecting' : now < fish.bornAt ? 'warning' : 'active',
    totalScore: TANABATA_SCORE,
    score,
    warningAt: fish ? fish.bornAt - TANABATA_WARNING_MS : 0,
    spawnAt: fish?.bornAt ?? 0,
    endAt: fish?.expiresAt ?? 0,
    revision,
    generation,
    budgetUnits: String(pending),
    ...(fish && { bossFishId: fish.id }),
  };
}
