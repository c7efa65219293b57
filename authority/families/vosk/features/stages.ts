import type { Fields } from '../../../../v2/src/primitives';
import type { AuthorityFeatureGrant, AuthorityFish, ServerMs } from '../../../../v2/src/records/authority';
import { VOSK_BLASTS } from '../../../../v2/src/vosk/blasts';
import type { VoskSourceId } from '../../../../v2/src/vosk/products';
import { ofSeat, tell } from '../../../rooms/events';
import { distance } from '../../../rooms/flight';
import type { Fish, Hit, Prize, Room, Seat } from '../../../rooms/room';
import { bonusOf, prizeOf } from '../bonuses';
import { multipleAt } from '../fish-row';
import { type Budget, type BudgetTerms, type GrantBook, grantRow, termsOf } from '../grants';
import { rewardParts, victimsOf } from '../parts';
import { toPond } from '../pond';
import { screenNumbers } from '../screens';
import { RULE_VERSION, type TablePart } from '../table';

type Parts = Prize['parts'];

interface Timing {
  /** From the capture to the first stage, and from one stage to the next. */
  readonly firstMs: number;
  readonly nextMs: number;
  /** How long its player may look at it. */
  readonly lastsMs: number;
}

/** The player picks and spins meanwhile; most are done by the time that it is paid. */
const TIMING: Readonly<Record<string, Timing>> = {
  Secret: { firstMs: 8000, nextMs: 0, lastsMs: 26_000 },
  Roulette: { firstMs: 11_000, nextMs: 0, lastsMs: 26_000 },
  RedEnvelope: { firstMs: 12_000, nextMs: 0, lastsMs: 31_000 },
  Bomb: { firstMs: 2000, nextMs: 1600, lastsMs: 15_000 },
};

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
  stage: number;
  nextAt: ServerMs;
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
    const caught = [fish, ...(kind === 'Bomb' ? victimsOf(room, hit, BLAST) : [])];
    const parts = caught.map((each) => ({ fish: each, units: multipleAt(this.sourceId, each, at) * power }));
    const total = parts.reduce((sum, { units }) => sum + units, 0);
    const win = (): Fields => {
      const budget = this.book.open(termsOf(hit, total, TIMING[kind]!.lastsMs));
      const capturedFish = caught.map((each) => room.rules.fishRow(each, at));
      const waves = kind === 'Bomb' ? wavesOf(parts) : [parts];
      const { symbolId: sourceSymbolId } = fish.species;
      const stages = this.start({ budget, kind, sourceSymbolId, waves, capturedFish, item: undefined }, at);
      // Only the fish that was hit is caught before the player's eyes; the others fall to the bombs.
      return { sourceFeature: kind, parts: [], grant: rowOf(stages) };
    };
    const unpaid = caught.map((each) => ({ fish: each, units: 0 }));
    return prizeOf(room, bonus, { parts: unpaid, multiple: fish.multiple, win }, total);
  }

  step(now: ServerMs): void {
    for (const stages of this.open) if (now >= stages.nextAt) this.settle(stages, now);
    this.open = this.open.filter(({ stage, waves }) => stage < waves.length);
  }

  grants(): AuthorityFeatureGrant[] {
    return this.open.map(rowOf);
  }

  leave(seat: Seat, now: ServerMs): void {
    this.open = this.book.closeAll(this.open, seat, now);
  }

  private start(fields: Omit<Stages, 'stage' | 'nextAt' | 'presentation'>, now: ServerMs): Stages {
    const { kind, budget } = fields;
    const presentation = screenNumbers(this.room.random, kind, budget.total, budget.power);
    const stages = { ...fields, presentation, stage: 0, nextAt: now + TIMING[kind]!.firstMs };
    this.open.push(stages);
    return stages;
  }

  private settle(stages: Stages, now: ServerMs): void {
    const { budget, kind, sourceSymbolId, waves } = stages;
    const parts = waves[stages.stage]!;
    stages.stage += 1;
    stages.nextAt = now + TIMING[kind]!.nextMs;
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

/** Each fish falls to the bomb that lands nearest to it; the one that brought them is the first. */
function wavesOf([root, ...others]: Parts): Parts[] {
  const waves: { fish: Fish; units: number }[][] = VOSK_BLASTS.map(() => []);
  for (const part of others) {
    const place = toPond(part.fish.place);
    const away = VOSK_BLASTS.map((blast) => distance(blast, place));
    waves[away.indexOf(Math.min(...away))]!.push(part);
  }
  waves[0]!.unshift(root!);
  return waves;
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
