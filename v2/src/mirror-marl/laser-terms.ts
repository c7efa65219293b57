import { MARL_LASER5004_CONTRACT } from './contracts';

/** How the laser of 5004 is funded. There is one way only; a client that knew another would show wrong charges. */
export const MARL_LASER_TERMS = {
  contract: MARL_LASER5004_CONTRACT,
  provenance: 'derived',
  enabled: true,
  /** Share of each stake that funds the beam, in hundredths of a percent. */
  budgetBps: 200,
  ordinaryTargetBps: 7800,
  /** A laser is charged after stakes of so many times the bet. */
  chargeCostOdds: 500,
  /** The most that one beam may pay, in bets. */
  maxGrantCostOdds: 5000,
  durationMs: 3000,
} as const;
