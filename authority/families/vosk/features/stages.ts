import { reachesInto } from '../../../../v2/src/combat/fishingGeometry';
import type { Fields } from '../../../../v2/src/primitives';
import type { AuthorityFeatureGrant, AuthorityFish, ServerMs } from '../../../../v2/src/records/authority';
import { VOSK_BLASTS } from '../../../../v2/src/vosk/blasts';
import { POND } from '../../../../v2/src/vosk/lightning-motion';
import type { VoskSourceId } from '../../../../v2/src/vosk/products';
import { ofSeat, tell } from '../../../rooms/events';
import { distance } from '../../../rooms/flight';
import type { Fish, Hit, Prize, Room, Seat } from '../../../rooms/room';
import { bonusOf, prizeOf } from '../bonuses';
import { pondPlace } from '../course';
import { multipleAt } from '../fish-row';
import { type Budget, type BudgetTerms, type GrantBook, grantRow, termsOf } from '../grants';
import { rewardParts, victimsOf } from '../parts';
import { screenNumbers } from '../screens';
import { RULE_VERSION, type TablePart } from '../table';

type Parts = Prize['parts'];

interface Timing {
  /** From the capture to each stage. */
  readonly stagesMs: readonly number[];
  /** How long its player may look at it. */
  readonly lastsMs: number;
}

/** The player picks and spins meanwhile; most are done by the time that it is paid. */
const TIMING: Readonly<Record<string, Timing>> = {
  Secret: { stagesMs: [8000], lastsMs: 26_000 },
  Roulette: { stagesMs: [11_000], lastsMs: 26_000 },
  RedEnvelope: { stagesMs: [12_000], lastsMs: 31_000 },
  // It takes off with the first stage at the latest, and then lands every second.
  Bomb: { stagesMs: [1200, 2200, 4200], lastsMs: 15_000 },
};

/** The bombs that land with the second and the third stage. The one between them takes nobody. */
const DEADLY = [VOSK_BLASTS[0]!, VOSK_BLASTS[2]!];
const BLAST = { reach: 2400, most: 9, highestMultiple: 12 };

interface Stages {
  readonly budget: Budget;
  readonly kind: string;
  readonly sourceSymbolId: number;
  /** What each stage takes. */
  readonly waves: readonly Parts[];
  readonly capturedFish: readonly AuthorityFish[];
  readonly presentation: Fields | undefined;
  readonly item: Fields | undefined;
  readonly startedAt: ServerMs;
  stage: number;
}

/** Purses, roulettes, envelopes and bombs that are settled by the clock, stage by stage. */
export class StagedBonuses implements TablePart {
  private open: Stages[] = [];
  private readonly sourceId: VoskSourceId;

  constructor(
    private readonly room: Room,
    private readonly book: GrantBook,
  ) {
    this.sourceId = room.rules.sourceId as VoskSourceId;
  }

  /** Starts a game from the backpack: no fish came with it. */
  give(terms: Omit<BudgetTerms, 'expiresAt'>, kind: string, sourceSymbolId: number, item: Fields): Budget {
    const { now } = this.room;
    const budget = this.book.open({ ...terms, expiresAt: now + TIMING[kind]!.lastsMs });
    const waves = kind === 'Bomb' ? VOSK_BLASTS.map(() => []) : [[]];
    this.start({ budget, kind, sourceSymbolId, waves, capturedFish: [], item }, now);
    return budget;
  }

  prize(hit: Hit): Prize | undefined {
    const { room } = this;
    const { fish, shot, at } = hit;
    const bonus = bonusOf(room, fish);
    if (bonus?.paid !== 'stages') return undefined;
    const { kind } = bonus;
    const { power } = shot.weapon;
    const prey = kind === 'Bomb' ? preyOf(room, hit) : [];
    const caught = [fish, ...prey];
    const parts = caught.map((each) => ({ fish: each, units: multipleAt(this.sourceId, each, at) * power }));
    const total = parts.reduce((sum, { units }) => sum + units, 0);
    const win = (): Fields => {
      const budget = this.book.open(termsOf(hit, total, TIMING[kind]!.lastsMs));
      const capturedFish = caught.map((each) => room.rules.fishRow(each, at));
      const waves = kind === 'Bomb' ? wavesOf(parts, at) : [parts];
      const { symbolId: sourceSymbolId } = fish.species;
      const stages = this.start({ budget, kind, sourceSymbolId, waves, capturedFish, item: undefined }, at);
      // Only the fish that was hit is caught before the player's eyes; the others swim on, and fall to the bombs.
      for (const each of prey) room.prey.add(each);
      return { sourceFeature: kind, parts: [], grant: rowOf(stages) };
    };
    const unpaid = caught.map((each) => ({ fish: each, units: 0 }));
    return prizeOf(room, bonus, { parts: unpaid, multiple: fish.multiple, win }, total);
  }

  step(now: ServerMs): void {
    for (const stages of this.open) if (now >= nextAt(stages)) this.settle(stages, now);
    this.open = this.open.filter(isOpen);
  }

  grants(): AuthorityFeatureGrant[] {
    return this.open.map(rowOf);
  }

  leave(seat: Seat, now: ServerMs): void {
    const isHis = ({ budget }: Stages) => budget.seat === seat;
    // Whatever his bombs have taken falls now: it is paid for.
    for (const stages of this.open.filter(isHis)) while (isOpen(stages)) this.settle(stages, now);
    this.open = this.open.filter((stages) => !isHis(stages));
  }

  private start(fields: Omit<Stages, 'stage' | 'startedAt' | 'presentation'>, startedAt: ServerMs): Stages {
    const { kind, budget, item } = fields;
    // An item is played with the first cannon.
    const cost = item ? this.room.bets[0] : budget.power;
    const presentation = screenNumbers(this.room.random, kind, budget.total, budget.power, cost);
    const stages = { ...fields, presentation, startedAt, stage: 0 };
    this.open.push(stages);
    return stages;
  }

  private settle(stages: Stages, now: ServerMs): void {
    const { budget, kind, sourceSymbolId, waves } = stages;
    const parts = waves[stages.stage]!;
    for (const { fish } of parts) this.room.prey.delete(fish);
    stages.stage += 1;
    const final = stages.stage === waves.length;
    const paid = final ? budget.left : parts.reduce((sum, { units }) => sum + units, 0);
    this.book.pay(budget, paid);
    tell(this.room, {
      kind: 'vosk-stage',
      ...ofSeat(budget.seat),
      at: now,
      grantId: budget.grantId,
      nativeWeaponType: budget.lockedWeapon,
      stage: stages.stage,
      index: stages.stage - 1,
      final,
      sourceFeature: kind,
      sourceSymbolId,
      vosk: { schema: 1, ruleVersion: RULE_VERSION, sourceSymbolId },
      budgetTotal: String(budget.total),
      budgetRemaining: String(budget.left),
      captured: true,
      reward: String(paid),
      parts: rewardParts(parts),
      balanceUnits: String(budget.seat.purse.balance),
    });
    if (final) this.book.list(budget, budget.total, now);
  }
}

const isOpen = ({ stage, waves }: Stages) => stage < waves.length;

const nextAt = ({ kind, startedAt, stage }: Stages): ServerMs => startedAt + TIMING[kind]!.stagesMs[stage]!;

/** Where a fish will be when the first or second of the deadly bombs lands. */
const placeAt = (fish: Fish, wonAt: ServerMs, bomb: number) =>
  pondPlace(fish, wonAt + TIMING.Bomb!.stagesMs[bomb + 1]!);

/** Whoever leaves the pond before the last bomb lands gets away. */
const preyOf = (room: Room, hit: Hit): Fish[] =>
  victimsOf(room, hit, BLAST).filter((fish) => reachesInto(POND, placeAt(fish, hit.at, DEADLY.length - 1), 0));

/** The fish that brought the bombs is paid as they take off. Each other one falls to the bomb that lands nearest to it. */
function wavesOf([root, ...others]: Parts, wonAt: ServerMs): Parts[] {
  const waves: { fish: Fish; units: number }[][] = DEADLY.map(() => []);
  for (const part of others) {
    const away = DEADLY.map((blast, bomb) => distance(blast, placeAt(part.fish, wonAt, bomb)));
    waves[away.indexOf(Math.min(...away))]!.push(part);
  }
  return [[root!], ...waves];
}

const rowOf = (stages: Stages): AuthorityFeatureGrant => {
  const { budget, kind, sourceSymbolId, stage, capturedFish, presentation, item } = stages;
  return {
    // Clients step through a bomb from the backpack like through a game of choice.
    type: kind === 'Bomb' && !item ? 'vosk-bomb' : 'vosk-choice',
    ...grantRow(budget),
    sourceFeature: kind,
    sourceSymbolId,
    stage,
    capturedFish,
    ...(presentation && { presentation }),
    ...item,
  };
};
