/** One of the special things that a hit may bring: "SF_48" opens a wheel. */
export interface SpecialFeatureResult {
  readonly specialFeatureType: string;
  readonly totalWin: number;
  readonly flag?: boolean;
}

export interface MechanismResult {
  /** "MN_056" */
  readonly mechanismType: string;
  /** Thousandths of a credit. */
  readonly totalWin: number;
  readonly specialFeatureResults: readonly SpecialFeatureResult[];
}

/** What the server says of one hit. */
export interface SCSyncProtocolData {
  readonly playerId: number;
  isSelf: boolean;
  readonly ts: number;
  readonly historyId?: string;
  readonly targetSN: number;
  readonly creditBalance: number;
  readonly spinRequest: {
    /** What the shot has cost. */
    readonly credit: number;
    readonly bulletInfo: { readonly bulletType: string; readonly credit: number };
  };
  readonly spinResult?: { readonly mechanismResult: MechanismResult };
}

/** The codes of all that a hit brings: its mechanism's, then those of its special features. */
export function getMathType({ spinResult }: SCSyncProtocolData): string[] {
  if (!spinResult) return [];
  const { mechanismType, specialFeatureResults } = spinResult.mechanismResult;
  return [mechanismType, ...specialFeatureResults.map(({ specialFeatureType }) => specialFeatureType)];
}
