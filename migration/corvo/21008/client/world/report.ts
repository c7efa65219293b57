import { noFaults, type Faults } from '../steps';

/** For a look behind the scenes: what the page has done to the game. */
export interface WorldReport extends Faults {
  spawned: number;
  removed: number;
  ended: number;
  duplicates: number;
  /** Fish can be put into the game. */
  ready: boolean;
  pendingShots: number;
  /** Shots that were held back because too many were open. */
  capacityWaits: number;
}

export const emptyReport = (): WorldReport => ({
  ...noFaults(),
  spawned: 0,
  removed: 0,
  ended: 0,
  duplicates: 0,
  ready: false,
  pendingShots: 0,
  capacityWaits: 0,
});
