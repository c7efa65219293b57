import type { Spot } from '../geometry/angles';

/** One target, as every client of the room makes it by itself. */
export interface SymbolData {
  /** Its kind. */
  readonly tableEntityID: number;
  /** The same on all clients. Those of one team share the hundreds. */
  readonly sn: number;
  /** -1 for one that a developer has put somewhere. */
  readonly symbolPathEntityID: number;
  readonly pathPointArray: readonly (Spot & { readonly rotation: number })[];
  /** All of a team swim as fast, and as far apart, as their leader's kind. */
  readonly leaderSymbolID: number;
  readonly symbolTeamTableDataID: number;
  /** Its place in the formation. */
  readonly index: number;
  readonly totalCount: number;
  /** Seconds of the wave when it is made … */
  readonly elapsedTime: number;
  /** … and when its team has set out. */
  readonly fcElapsedTime: number;
  readonly logMessage: string;
  /** 0: from point to point. Anything else: along a curve. */
  readonly moveType: number;
  readonly pathLength: number;
}

export const MOCK_PATH_ID = -1;
export const MOCK_POSITION = { x: 480, y: 0, z: -1000 } as const;

const DEFAULTS: Omit<SymbolData, 'tableEntityID' | 'sn' | 'leaderSymbolID' | 'symbolTeamTableDataID'> = {
  symbolPathEntityID: MOCK_PATH_ID,
  pathPointArray: [],
  index: 0,
  totalCount: 1,
  elapsedTime: 0,
  fcElapsedTime: 0,
  logMessage: '',
  moveType: 1,
  pathLength: 0,
};

/** By itself, a target leads a team of one. */
export const symbolData = (given: Partial<SymbolData> & Pick<SymbolData, 'tableEntityID' | 'sn'>): SymbolData => ({
  ...DEFAULTS,
  leaderSymbolID: given.tableEntityID,
  symbolTeamTableDataID: given.tableEntityID * 10 + 1,
  ...given,
});
