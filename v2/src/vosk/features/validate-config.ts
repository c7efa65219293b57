/*
 * Checks a whole feature configuration against fixed tables and refuses it with an error code at
 * the first rule that doesn't fit. The entry function checks the header, then each game, and hands
 * the features, props and lucky rules to helpers. EXPECTED and BONUS fix which kinds a game has,
 * how each is played and paid, and its code, so a new kind needs entries there as well as in the
 * configuration. Complete coverage is proved by an exact list length together with a ban on
 * duplicates.
 */
import { identity, integer, requireValue } from '../../primitives';
import { isVoskSource, VOSK_PRODUCTS, type VoskSourceId } from '../products';
import type {
  VoskFeatureFlow,
  VoskFeatureRule,
  VoskFeaturesConfig,
  VoskLuckyRule,
  VoskPelkoPropRule,
  VoskRewardTiming,
} from './config';

const PROVENANCE = 'candidate-test-not-original-server';
const LONGEST_MS = 600_000;

type Settlement = readonly [flow: VoskFeatureFlow, rewardTiming: VoskRewardTiming];

/**
 * Shared by the kinds that have nothing to play: their event starts in 'ready', and finishing it
 * adds no payment.
 */
const DISPLAY: Settlement = ['display', 'included'];
const FREE_SHOTS: Settlement = ['free-shots', 'per-shot'];

const FIRST_GAMES: Readonly<Record<string, Settlement>> = {
  Secret: ['choice', 'end'],
  Roulette: ['wheel', 'end'],
  FreeSpin: FREE_SHOTS,
  Laser: ['aimed', 'end'],
  Bomb: ['bomb-waves', 'end'],
  Lightning: ['aimed', 'end'],
  Money: DISPLAY,
  GrowUp: ['growth', 'included'],
};

/** The features of each game, and how each is played and paid: the hosted games know no others. */
const EXPECTED: Readonly<Record<VoskSourceId, Readonly<Record<string, Settlement>>>> = {
  14003: FIRST_GAMES,
  38001: { ...FIRST_GAMES, FreeBullets: FREE_SHOTS },
  38002: {
    RedEnvelope: ['choice', 'end'],
    BigThree: DISPLAY,
    BigFour: DISPLAY,
    WendWheel: ['wheel', 'included'],
    Boss: DISPLAY,
    FreeBullets: FREE_SHOTS,
  },
  38003: { Lightning: DISPLAY, Bomb: DISPLAY, Boss: DISPLAY },
};

/**
 * Money and GrowUp have no number here, so their lookup gives undefined and their rules must leave
 * bonusCode out.
 */
const FIRST_CODES = { Secret: 1, Roulette: 2, FreeSpin: 3, Laser: 4, Bomb: 5, Lightning: 6 };

/** The hosted games' numbers of their features. */
const BONUS: Readonly<Record<VoskSourceId, Readonly<Record<string, number>>>> = {
  14003: FIRST_CODES,
  38001: { ...FIRST_CODES, FreeBullets: 7 },
  38002: { RedEnvelope: 18, BigThree: 19, BigFour: 20, WendWheel: 21, Boss: 22, FreeBullets: 2 },
  38003: {},
};

/** Refuses rules that the presentations can't play. */
export function validateVoskFeaturesConfig(config: VoskFeaturesConfig): void {
  const { schema, version, provenance, targetRtpBps, games, pelkoProps, luckyBonus, gaps } = config;
  const isOwn = schema === 1 && provenance === PROVENANCE && targetRtpBps === 8000;
  requireValue(isOwn, 'VOSK_FEATURE_PROVENANCE');
  identity(version);
  requireValue(isList(games, 4), 'VOSK_FEATURE_GAMES');
  const sources = new Set<number>();
  for (const { sourceId, productId, features } of games) {
    // Four entries, each a known source not seen before, must be the four sources of EXPECTED. The
    // source is checked first because it then serves as the key for the product.
    const isNew = isVoskSource(sourceId) && !sources.has(sourceId) && VOSK_PRODUCTS[sourceId] === productId;
    requireValue(isNew, 'VOSK_FEATURE_SCOPE');
    sources.add(sourceId);
    validateFeatures(sourceId, features);
  }
  validateProps(pelkoProps);
  validateLucky(luckyBonus, targetRtpBps);
  // At least one gap must be listed for the whole configuration, while a single feature's list may
  // be empty.
  requireValue(Array.isArray(gaps) && gaps.length > 0, 'VOSK_FEATURE_GAPS_REQUIRED');
}

const isList = (value: unknown, length: number) => Array.isArray(value) && value.length === length;

const requireEvidence = (evidence: unknown) =>
  requireValue(typeof evidence === 'string' && evidence !== '', 'VOSK_FEATURE_EVIDENCE');

function validateFeatures(sourceId: VoskSourceId, features: readonly VoskFeatureRule[]): void {
  const expected = EXPECTED[sourceId];
  // As many rules as expected kinds, none unknown and none twice, means that each kind has its
  // rule: six for 38002, three for 38003.
  requireValue(isList(features, Object.keys(expected).length), 'VOSK_FEATURE_COVERAGE');
  const kinds = new Set<string>();
  for (const rule of features) {
    const { kind, flow, rewardTiming, bonusCode } = rule;
    // Object.hasOwn keeps inherited names such as 'toString' from passing as kinds.
    requireValue(Object.hasOwn(expected, kind) && !kinds.has(kind), 'VOSK_FEATURE_KIND');
    kinds.add(kind);
    const [expectedFlow, expectedTiming] = expected[kind]!;
    requireValue(flow === expectedFlow && rewardTiming === expectedTiming, 'VOSK_FEATURE_SETTLEMENT');
    requireValue(bonusCode === BONUS[sourceId][kind], 'VOSK_FEATURE_BONUS_CODE');
    validateCounts(rule);
    requireEvidence(rule.evidence);
    requireValue(Array.isArray(rule.gaps), 'VOSK_FEATURE_EVIDENCE');
  }
}

function validateCounts({ flow, timeoutMs, choices, rounds, shots, weaponId }: VoskFeatureRule): void {
  // From a tenth of a second to ten minutes.
  integer(timeoutMs, 100, LONGEST_MS);
  if (flow === 'choice') {
    integer(choices, 2, 32);
    // A choice can't be picked twice, so more rounds than choices could never be played out: with
    // 5 choices, 5 rounds pass and 6 are refused.
    integer(rounds, 1, choices);
  }
  if (flow === 'wheel' || flow === 'bomb-waves') integer(rounds, 1, 32);
  if (flow === 'free-shots') integer(shots, 1, 256);
  // The weapon is optional for every flow, and -1 is an accepted value.
  if (weaponId !== undefined) integer(weaponId, -1, 100);
}

function validateProps(props: readonly VoskPelkoPropRule[]): void {
  requireValue(isList(props, 3), 'VOSK_PROP_RULES');
  const types = new Set<number>();
  for (const { type, cooldownMs, durationMs, evidence } of props) {
    // Three props with distinct types from 1 to 3 cover each type once.
    integer(type, 1, 3);
    requireValue(!types.has(type), 'VOSK_PROP_DUPLICATE');
    types.add(type);
    integer(cooldownMs, 1, LONGEST_MS);
    // Unlike the cooldown, a duration may be 0.
    integer(durationMs, 0, LONGEST_MS);
    requireEvidence(evidence);
  }
}

function validateLucky(rules: readonly VoskLuckyRule[], targetRtpBps: number): void {
  requireValue(isList(rules, 2), 'VOSK_LUCKY_RULES');
  const sources = new Set<number>();
  for (const { sourceId, eventCode, provenance, enabled, closePolicy, meterShots, budgetBps, evidence } of rules) {
    // Two rules for two possible sources, without repeats, leave one rule for each.
    requireValue((sourceId === 14003 || sourceId === 38001) && !sources.has(sourceId), 'VOSK_FEATURE_SCOPE');
    sources.add(sourceId);
    const isOwn =
      eventCode === 74 &&
      provenance === PROVENANCE &&
      typeof enabled === 'boolean' &&
      closePolicy === 'settle-reserved-candidate';
    requireValue(isOwn, 'VOSK_LUCKY_PROVENANCE');
    integer(meterShots, 1, 1_000_000);
    // The budget may take up the whole target, which is 8000 by the time this runs, but not exceed
    // it.
    integer(budgetBps, 0, targetRtpBps);
    requireEvidence(evidence);
  }
}
