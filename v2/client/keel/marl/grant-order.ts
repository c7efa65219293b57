/** What a player won, with the shot that won it. */
export interface WonGrant {
  readonly grantId: string;
  readonly createdAt: number;
  readonly shotSeq: number;
}

/** Grants are played in the order in which they were won; it must be the same for everybody. */
export const byWinning = (a: WonGrant, b: WonGrant): number =>
  a.createdAt - b.createdAt || a.shotSeq - b.shotSeq || (a.grantId < b.grantId ? -1 : Number(a.grantId > b.grantId));
