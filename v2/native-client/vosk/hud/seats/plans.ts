import type { Size } from '../../../kit/controls/pictures';

/** Where something stands that lies at the upper or the lower edge, by the half that its cannon is in. */
export interface Edges {
  readonly top: number;
  readonly bottom: number;
}

/** How a game arranges its four seats. */
export interface SeatPlan {
  readonly wait: Edges & { readonly size: Size };
  readonly plate: Edges & {
    readonly size: Size;
    /** How far it stands from the middle of the stage. */
    readonly aside: number;
    readonly coin: { readonly side: number; readonly x: number };
    readonly balance: { readonly size: number; readonly x: number };
  };
  readonly bet: Edges & { readonly size: Size };
  /** From the bet's middle inwards. Not every game shows names. */
  readonly name?: { readonly size: Size; readonly inwards: number };
  /** The buttons that change the weapon: their side, and their place at the cannon. */
  readonly step: { readonly side: number; readonly across: number; readonly bottom: number };
}

export const QUILL_SEATS: SeatPlan = {
  wait: { size: [440, 256], top: 60, bottom: 964 },
  plate: {
    size: [315, 55],
    aside: 780,
    top: 40,
    bottom: 986,
    coin: { side: 56, x: -135 },
    balance: { size: 36, x: 15 },
  },
  bet: { size: [140, 60], top: 42, bottom: 990 },
  step: { side: 128, across: 167, bottom: 961 },
};

export const WEND_SEATS: SeatPlan = {
  wait: { size: [320, 90], top: 84.4, bottom: 996 },
  plate: {
    size: [296, 74],
    aside: 767.3,
    top: 60,
    bottom: 996,
    coin: { side: 60, x: -104 },
    balance: { size: 32, x: 28 },
  },
  bet: { size: [190, 56], top: 72, bottom: 1008 },
  name: { size: [190, 49], inwards: 54 },
  step: { side: 120, across: 140, bottom: 961.6 },
};
