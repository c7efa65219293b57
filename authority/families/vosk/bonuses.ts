import type { VoskSourceId } from '../../../v2/src/vosk/products';
import type { Fish, Hit, Prize, Room, Species } from '../../rooms/room';

/** How a feature is paid: with the capture, stage by stage, or shot by shot from a budget. */
type Payment = 'capture' | 'stages' | 'budget';

export interface Bonus {
  readonly kind: string;
  readonly paid: Payment;
}

const bonus = (kind: string, ...payments: Payment[]): Bonus[] => payments.map((paid) => ({ kind, paid }));
const MONEY = bonus('Money', 'capture');

type Carriers = Readonly<Record<number, readonly Bonus[]>>;

const REEF: Carriers = {
  13: MONEY,
  15: MONEY,
  16: MONEY,
  27: [
    ...bonus('Secret', 'capture', 'stages'),
    ...bonus('FreeSpin', 'budget'),
    ...bonus('Roulette', 'capture', 'stages'),
  ],
  28: bonus('Laser', 'budget'),
  29: bonus('Bomb', 'stages', 'stages', 'stages', 'capture'),
  30: bonus('Lightning', 'capture'),
  31: bonus('GrowUp', 'capture'),
};

/** What a fish may bring when it is caught. */
export const CARRIERS: Readonly<Record<VoskSourceId, Carriers>> = {
  14003: REEF,
  38001: REEF,
  38002: {
    18: bonus('RedEnvelope', 'capture', 'stages'),
    19: bonus('BigThree', 'capture'),
    20: bonus('BigFour', 'capture'),
    21: bonus('WendWheel', 'capture'),
    22: bonus('Boss', 'capture'),
  },
  38003: {},
};

/** The name by which the development setting knows a feature. */
export const isShown = ({ show }: Room, kind: string) => show !== undefined && show === kind.toLowerCase();

/** Of some kinds a few fish pay more than the others. These carry money, and look like it. */
export const isMoneyKind = (sourceId: VoskSourceId, { symbolId }: Species) =>
  CARRIERS[sourceId][symbolId]?.[0]?.kind === 'Money';
export const carriesMoney = ({ species, multiple }: Fish) => multiple > species.prizes[0]!.multiple;

/** What this very fish brings. It is settled when it is born. */
export function bonusOf(room: Room, fish: Fish): Bonus | undefined {
  const { species, generation } = fish;
  const all = CARRIERS[room.rules.sourceId as VoskSourceId][species.symbolId] ?? [];
  const shown = all.filter(({ kind }) => isShown(room, kind));
  const possible = shown.length > 0 ? shown : all;
  const bonus = possible[generation % possible.length];
  return bonus?.kind === 'Money' && !carriesMoney(fish) ? undefined : bonus;
}

/** A prize for what a fish brings. The feature that is to be shown comes with the first hit. */
export const prizeOf = (room: Room, { kind }: Bonus, prize: Prize, worth: number): Prize => ({
  ...prize,
  worth: isShown(room, kind) ? 0 : worth,
});

/** Nobody can win it. */
export const OUT_OF_REACH = Infinity;

export const symbolOf = ({ fish }: Hit) => fish.species.symbolId;
