import type { MarlSourceId } from './sources';

/** What a game of the family has. Authority and clients ask here, and never for its number. */
export interface MarlTraits {
  /** Caught hearts bring a festival fish: to each player one of his own, or one that all share. */
  readonly festival: 'own' | 'shared' | undefined;
  /**
   * Three fish bring weapons. The game calls these by their fish's symbols, or by numbers of their own: then the older
   * beam is one of them.
   */
  readonly weapons: 'by-symbol' | 'by-number' | undefined;
  /** Paid shots charge a laser. The older beam shows as one too. */
  readonly laser: boolean;
  /** One fish grows in four levels, and pays more with each. */
  readonly growth: boolean;
  /** Wheels, circles and pearls that are played out before they are paid; special and free shots; raised prizes. */
  readonly secondStage: boolean;
  /** Some awards are counted from a base that each tier has. */
  readonly tierBases: boolean;
  /** Players see at which fish the others aim. */
  readonly sharedAims: boolean;
}

const NONE: MarlTraits = {
  festival: undefined,
  weapons: undefined,
  laser: false,
  growth: false,
  secondStage: false,
  tierBases: false,
  sharedAims: false,
};

export const MARL_TRAITS: Readonly<Record<MarlSourceId, MarlTraits>> = {
  5001: { ...NONE, weapons: 'by-number', growth: true },
  5004: { ...NONE, festival: 'own', laser: true, tierBases: true },
  5005: { ...NONE, festival: 'shared' },
  5009: { ...NONE, weapons: 'by-symbol', growth: true, secondStage: true, sharedAims: true },
};
