import { carrierRows, type VoskFeatureKind } from '../../../v2/src/vosk/carriers';
import { VOSK_FEATURES } from '../../../v2/src/vosk/features/config';
import type { VoskSourceId } from '../../../v2/src/vosk/products';
import type { Fish, Hit, Prize, Room, Species } from '../../rooms/room';

/** How a feature is paid: with the capture, stage by stage, or shot by shot from a budget. */
type Payment = 'capture' | 'stages' | 'budget';

export interface Bonus {
  readonly kind: string;
  readonly paid: Payment;
}

/** How each feature is paid; what may be paid in several ways takes turns. */
const PAYMENTS: Readonly<Record<VoskFeatureKind, readonly Payment[]>> = {
  Money: ['capture'],
  Secret: ['capture', 'stages'],
  FreeSpin: ['budget'],
  Roulette: ['capture', 'stages'],
  Laser: ['budget'],
  Bomb: ['stages', 'stages', 'stages', 'capture'],
  Lightning: ['capture'],
  GrowUp: ['capture'],
  RedEnvelope: ['capture', 'stages'],
  BigThree: ['capture'],
  BigFour: ['capture'],
  WendWheel: ['capture'],
  Boss: ['capture'],
};

type Bonuses = ReadonlyMap<number, readonly Bonus[]>;

function bonusesOf(sourceId: VoskSourceId): Bonuses {
  const bonuses = new Map<number, Bonus[]>();
  for (const [kind, symbols] of carrierRows(sourceId)) {
    const own = PAYMENTS[kind].map((paid) => ({ kind, paid }));
    for (const symbolId of symbols) bonuses.set(symbolId, [...(bonuses.get(symbolId) ?? []), ...own]);
  }
  return bonuses;
}

/** What a fish may bring when it is caught. The carriers of 38003 have features of their own. */
const BONUSES: Readonly<Record<VoskSourceId, Bonuses>> = {
  14003: bonusesOf(14003),
  38001: bonusesOf(38001),
  38002: bonusesOf(38002),
  38003: new Map(),
};

/** The name by which the development setting knows a feature. */
export const isShown = ({ show }: Room, kind: string) => show !== undefined && show === kind.toLowerCase();

/** Of some kinds a few fish pay more than the others. These carry money, and look like it. */
export const isMoneyKind = (sourceId: VoskSourceId, { symbolId }: Species) =>
  BONUSES[sourceId].get(symbolId)?.[0]?.kind === 'Money';
export const carriesMoney = ({ species, multiple }: Fish) => multiple > species.prizes[0]!.multiple;

/** What this very fish brings. It is settled when it is born. */
export function bonusOf(room: Room, fish: Fish): Bonus | undefined {
  const { species, generation } = fish;
  const all = BONUSES[room.rules.sourceId as VoskSourceId].get(species.symbolId) ?? [];
  const shown = all.filter(({ kind }) => isShown(room, kind));
  const possible = shown.length > 0 ? shown : all;
  const bonus = possible[generation % possible.length];
  return bonus?.kind === 'Money' && !carriesMoney(fish) ? undefined : bonus;
}

/** Whether the fish brings a game that takes its player's cannon over. What only shows with the capture doesn't. */
export function takesCannon(room: Room, fish: Fish): boolean {
  const kind = bonusOf(room, fish)?.kind;
  const rules = VOSK_FEATURES.games.find(({ sourceId }) => sourceId === room.rules.sourceId)?.features;
  return rules?.some((rule) => rule.kind === kind && rule.rewardTiming !== 'included') ?? false;
}

/** A prize for what a fish brings. The feature that is to be shown comes with the first hit. */
export const prizeOf = (room: Room, { kind }: Bonus, prize: Prize, worth: number): Prize => ({
  ...prize,
  worth: isShown(room, kind) ? 0 : worth,
});

/** Nobody can win it. */
export const OUT_OF_REACH = Infinity;

export const symbolOf = ({ fish }: Hit) => fish.species.symbolId;
