/*
 * Takes the rows of a sync message as unchecked data and gives back those the game may see. Each
 * row goes through four steps, for bosses, Gauss, scope specials and lightning; a step lets rows
 * without its kind of news pass, throws on news that contradicts itself, and drops news already
 * shown. Accepted news also has effects: caught fish are forgotten in the pond, and seats whose
 * weapon has finished are added to `ended`. The set of shown effects is shared by the steps that
 * drop repeats.
 */
import { EXTRA_BET_MODES } from '../../../../../v2/src/mirror-corvo/extra-bets';
import {
  LIGHTNING_BULLET,
  LIGHTNING_FISH,
  NO_FISH,
  type FishWin,
  type GaussNews,
  type ScopeNews,
  type SyncExtension,
  type SyncRow,
} from '../../../../../v2/src/mirror-corvo/messages';
import {
  BOSS_CONTRACT,
  GAUSS_CONTRACT,
  LIGHTNING_CONTRACT,
  SCOPE_CONTRACT,
  type CorvoBossNews,
  type CorvoLightningNews,
} from '../../../../../v2/src/mirror-corvo/room-state';
import { isCorvoBoss, isCorvoVictim } from '../../../../../v2/src/mirror-corvo/source/symbols';
import { RecentMap } from '../../../../../v2/src/projection/recent';
import { isInteger, isRecord, MAX_COINS, requireValue, type Fields } from '../../../../../v2/src/primitives';
import type { Pond } from './Pond';
import type { WorldReport } from './report';

const MOST_REMEMBERED = 2048;
const MOST_ID = 256;
const MOST_PARTS: Readonly<Record<string, number>> = { [SCOPE_CONTRACT]: 257, 'corvo-scope-specials-test-v1': 97 };
const LIGHTNING_CONTRACTS: readonly unknown[] = [LIGHTNING_CONTRACT, 'corvo-lightning-budget-test-v1'];
const LIGHTNING_PHASES: readonly unknown[] = ['grant', 'hit', 'finish', 'meter-close'];
const GAUSS_PHASES: readonly unknown[] = ['grant', 'shot', 'finish'];
const EVOLUTIONS: readonly unknown[] = [0, 2, 3, 4, 5, 8, 10];

/** A record by the names that it should have, with anything in them. */
type Unchecked<Row> = { readonly [Name in keyof Row]?: unknown };
/**
 * All fields are unknown until checked, except that `extension` is there, which `pass` sees to.
 */
type UncheckedRow = Unchecked<SyncRow> & { readonly extension: Unchecked<SyncExtension> };

const isText = (value: unknown, longest = Infinity): value is string =>
  typeof value === 'string' && value.length <= longest;
/**
 * Digits only: a sign, a point or an empty text is refused, so `BigInt` can read whatever passes.
 */
const isAmount = (value: unknown): value is string => isText(value) && /^\d+$/.test(value);
/**
 * Compares as numbers, since as text '1000' would come before '900'. A remainder of '901' from
 * '900' is refused.
 */
const isWithin = (left: unknown, total: unknown) => isAmount(left) && isAmount(total) && BigInt(left) <= BigInt(total);
const isPair = (value: unknown, first: unknown) =>
  Array.isArray(value) && value.length === 2 && value[0] === first && value[1] === 0;

/** Free shots that share one budget, under the one contract that the game knows. */
export function validOwnedGauss(value: unknown): value is Fields {
  if (!isRecord(value)) return false;
  const { contract, ownedBudgetSchema, settlementMode, rulesVersion } = value;
  const { totalBudget, budgetRemaining, unusedRefundPerShot } = value;
  // The three optional fields may be missing, which counts as the expected value; a different
  // value is refused. Amounts are tested for digits before `BigInt`, which throws on other text.
  return (
    contract === GAUSS_CONTRACT &&
    (ownedBudgetSchema ?? 1) === 1 &&
    (settlementMode ?? 'owned-total-budget-v3') === 'owned-total-budget-v3' &&
    (rulesVersion ?? GAUSS_CONTRACT) === GAUSS_CONTRACT &&
    [totalBudget, budgetRemaining, unusedRefundPerShot].every((text) => isAmount(text) && BigInt(text) <= MAX_COINS) &&
    isWithin(budgetRemaining, totalBudget)
  );
}

export const isMode = (value: unknown): boolean => (EXTRA_BET_MODES as readonly unknown[]).includes(value);

/** Checks what the game is told of special wins, and drops what it was told before. */
export class SyncFilters {
  /** Seats whose won weapon has ended. */
  readonly ended = { gauss: new Set<number>(), lightning: new Set<number>() };
  private readonly shown = new RecentMap<string, true>(MOST_REMEMBERED);

  constructor(
    private readonly pond: Pond,
    private readonly report: WorldReport,
  ) {}

  /** The rows that the game is to see. */
  pass(entity: readonly unknown[]): UncheckedRow[] {
    // The empty extension comes first, so a row's own one replaces it and a row without one can
    // still be taken apart by the steps.
    const rows = entity.map((row) => ({ extension: {}, ...(row as Fields) }) as UncheckedRow);
    // One that is broken keeps all from being shown, so it is found before anything has changed.
    for (const { extension } of rows)
      requireValue(
        extension.v2Gauss === undefined || validOwnedGauss(extension.v2Gauss),
        'MIRROR_CORVO_GAUSS_PRESENTATION',
      );
    // The steps are arrow functions held in fields, so they keep `this` when passed around as
    // values.
    const steps = [this.acceptBoss, this.acceptGauss, this.acceptSpecial, this.acceptLightning];
    // A step goes through all rows that are left before the next one starts, so a dropped row
    // isn't seen by later steps.
    return steps.reduce((left, step) => left.filter((row) => step(row)), rows);
  }

  private isNews(news: unknown): boolean {
    const { contract, effectId } = news as Unchecked<GaussNews>;
    // The contract is part of the key, so the same effect id under two contracts makes two
    // different pieces of news.
    const key = `${String(contract)}:${String(effectId)}`;
    if (this.shown.has(key)) {
      this.report.duplicates++;
      return false;
    }
    this.shown.set(key, true);
    return true;
  }

  private readonly acceptBoss = ({ extension: { v2Boss: boss }, fishID, winPoint }: UncheckedRow): boolean => {
    if (boss === undefined) return true;
    const {
      contract,
      symbolId,
      baseMultiple,
      totalMultiple,
      extraOdds,
      evoOdds,
      removeFish,
      captured,
      phase,
      rewardUnits,
    } = boss as Unchecked<CorvoBossNews>;
    // One value settles the rest. With 8, the symbol must be 104 or above, the fish removed and
    // captured, and the phase 'evolution'; with 0, the fish stays and the phase is 'hit'.
    const evolves = Number(evoOdds) > 0;
    requireValue(
      contract === BOSS_CONTRACT &&
        isCorvoBoss(symbolId) &&
        isInteger(baseMultiple, 1) &&
        isInteger(totalMultiple, baseMultiple) &&
        extraOdds === 0 &&
        EVOLUTIONS.includes(evoOdds) &&
        (!evolves || symbolId >= 104) &&
        removeFish === evolves &&
        captured === removeFish &&
        phase === (evolves ? 'evolution' : 'hit') &&
        isAmount(rewardUnits) &&
        isInteger(winPoint, 1),
      'MIRROR_CORVO_BOSS_PRESENTATION',
    );
    if (removeFish) this.pond.forget(String(fishID));
    return true;
  };

  private readonly acceptGauss = ({ extension, fishID, winPoint, location }: UncheckedRow): boolean => {
    const { v2Gauss: gauss, v2Boss: boss, addExtraBullet, fishListInfos } = extension;
    if (gauss === undefined) return true;
    const { effectId, grantId, phase, freeCount, addedFreeCount, removeFish } = gauss as Unchecked<GaussNews>;
    requireValue(
      isText(effectId, MOST_ID) &&
        isText(grantId) &&
        GAUSS_PHASES.includes(phase) &&
        isInteger(freeCount, 0, 300) &&
        isInteger(winPoint),
      'MIRROR_CORVO_GAUSS_PRESENTATION',
    );
    if (phase === 'grant') {
      const [first] = Array.isArray(fishListInfos) ? (fishListInfos as Unchecked<FishWin>[]) : [];
      // The fish that brought the weapon must be the row's own fish, with the same win.
      const isCarrier = first?.fishType === 203 && first.winPoint === winPoint && first.fishID === fishID;
      // The pair tells the shots added now, which may differ from the total: 30 free shots of
      // which 10 are added need [10, 0]. Without `addedFreeCount` it must be [30, 0].
      const isCounted = freeCount >= 1 && isPair(addExtraBullet, addedFreeCount ?? freeCount);
      requireValue(isCounted && isCarrier, 'MIRROR_CORVO_GAUSS_GRANT');
    }
    // Asked only after the checks, so a refused row isn't remembered as shown.
    if (!this.isNews(gauss)) return false;
    // A boss in the same row that isn't removed outweighs `removeFish`. The boss step has already
    // checked that value.
    const stays = isRecord(boss) && boss.removeFish === false;
    if (removeFish && fishID !== NO_FISH && !stays) this.pond.forget(String(fishID));
    if (phase === 'finish') this.ended.gauss.add(Number(location));
    return true;
  };

  private readonly acceptSpecial = ({ extension, fishID, winPoint }: UncheckedRow): boolean => {
    const { v2ScopeSpecial: special, fishListInfos: parts } = extension;
    if (special === undefined) return true;
    const { contract, effectId, symbolId } = special as Unchecked<ScopeNews>;
    // An unknown contract allows 0 parts while at least 1 is needed, so this also refuses
    // contracts that aren't in the table.
    const most = MOST_PARTS[String(contract)] ?? 0;
    requireValue(
      isText(effectId, MOST_ID) &&
        isInteger(symbolId, 200, 202) &&
        Array.isArray(parts) &&
        isInteger(parts.length, 1, most) &&
        isInteger(winPoint, 1),
      'MIRROR_CORVO_SPECIAL_PRESENTATION',
    );
    const rows = parts as Unchecked<FishWin>[];
    const [first, ...others] = rows;
    // The list isn't empty by now, so `first` is there. It must be the special fish itself, each
    // fish may occur once, and the wins must add up to the row's: 20 and 10 for a win of 30.
    requireValue(
      first!.fishID === fishID &&
        first!.fishType === symbolId &&
        new Set(rows.map((part) => part.fishID)).size === rows.length &&
        rows.every((part) => isText(part.fishID) && isInteger(part.winPoint, 1)) &&
        others.every(({ fishType }) => isCorvoVictim(fishType)) &&
        rows.reduce((sum, part) => sum + Number(part.winPoint), 0) === winPoint,
      'MIRROR_CORVO_SPECIAL_PARTS',
    );
    if (!this.isNews(special)) return false;
    // Takes the special fish as well as its victims, since the first part is among the rows.
    for (const part of rows) this.pond.forget(String(part.fishID));
    return true;
  };

  private readonly acceptLightning = (row: UncheckedRow): boolean => {
    const { extension, fishID, winPoint, bulletType, location } = row;
    const { v2Lightning: lightning, enableLightningBullet, addExtraBullet } = extension;
    if (lightning === undefined) return true;
    const { contract, effectId, grantId, phase, totalBudget, budgetRemaining } =
      lightning as Unchecked<CorvoLightningNews>;
    requireValue(
      LIGHTNING_CONTRACTS.includes(contract) &&
        isText(effectId, MOST_ID) &&
        isText(grantId) &&
        LIGHTNING_PHASES.includes(phase) &&
        isWithin(budgetRemaining, totalBudget) &&
        isInteger(winPoint) &&
        bulletType === LIGHTNING_BULLET &&
        enableLightningBullet === (phase === 'grant' || phase === 'hit'),
      'MIRROR_CORVO_LIGHTNING_PRESENTATION',
    );
    // A grant pays nothing and names no real catch: its win is 0 and its pair is [0, 0].
    const isGranted = fishID === LIGHTNING_FISH && winPoint === 0 && isPair(addExtraBullet, 0);
    requireValue(phase !== 'grant' || isGranted, 'MIRROR_CORVO_LIGHTNING_GRANT');
    if (!this.isNews(lightning)) return false;
    // A hit that pays nothing leaves its fish in the pond.
    if (phase === 'hit' && winPoint > 0) this.pond.forget(String(fishID));
    if (phase === 'finish') this.ended.lightning.add(Number(location));
    return true;
  };

  /**
   * Afterwards effects shown before count as new again. The pond is left as it is.
   */
  clear(): void {
    this.shown.clear();
    this.ended.gauss.clear();
    this.ended.lightning.clear();
  }
}
