import { rows, single, type NotedRow, type ClassRow } from './table';

export const BaseSymbolPathTypeEnum = { POINT: 0, BEZIER: 1, ANIMATION: 2 } as const;
/** How what is left of a wave leaves the field. */
export const SymbolWaveTableEnum = { RightToLeft: 1, DownToUp: 2, Dispear: 3 } as const;

export interface SymbolPathTableData extends NotedRow {
  /** 999 stands for a place drawn by lot. */
  readonly pointIDArray: readonly number[];
  /** It may be drawn by lot, in the seas of `sceneArray`. */
  readonly isAuto: boolean;
  readonly isUse: boolean;
  readonly pathAnimationIndex: number;
  /** `BaseSymbolPathTypeEnum` */
  readonly type: number;
  /** Of a path that is a clip; else "null". */
  readonly clipName: string;
  readonly sceneArray: readonly number[];
}

export interface SymbolPathPointTableData {
  readonly id: number;
  readonly x: number;
  readonly y: number;
}

export interface SymbolTeamTableData extends NotedRow {
  /** The leader, whose spacing and speed all take. */
  readonly symbolID1: number;
  readonly symbolID2: number;
  readonly symbolID3: number;
  readonly symbolID4: number;
  readonly symbolNormalMoveStrategyType: number;
  readonly symbolShapeType: number;
  readonly symbolTypeCount: number;
  readonly count: number;
  /** Where each member swims: `Formation`. */
  readonly formationType: number;
  /** Whoever is killed takes the others along. */
  readonly isDieTogether: boolean;
  /** Height above the ground. */
  readonly startY: number;
  readonly previous: number;
  readonly checkCost: boolean;
}

export interface SymbolFormationTypeTableData extends NotedRow {
  readonly symbolShapeType: number;
  readonly symbolTypeCount: number;
  readonly count: number;
}

export interface FormationTableData {
  readonly id: number;
  /** One for each member, in the spaces of the leader. */
  readonly objectArray: readonly { readonly x: number; readonly y: number }[];
}

export interface SymbolWaveConfigTableData {
  readonly id: number;
  readonly note?: string;
  readonly symbolStrategy: number;
}

export interface WaveRow extends NotedRow {
  /** 0 where there is no such team. */
  readonly teamID1: number;
  /** 0: drawn by lot. */
  readonly symbolPathID1: number;
  /** Seconds from the beginning of the wave. */
  readonly elapsedTime1: number;
  readonly teamID2: number;
  readonly symbolPathID2: number;
  readonly elapsedTime2: number;
  readonly teamID3: number;
  readonly symbolPathID3: number;
  readonly elapsedTime3: number;
  readonly teamID4: number;
  readonly symbolPathID4: number;
  readonly elapsedTime4: number;
  /** Only the first is shown. */
  readonly billboardIDArray: readonly number[];
  readonly Ship3D: number;
  readonly teamID_ExtraBet: number;
  readonly symbolPathID_ExtraBet: number;
  readonly elapsedTime_ExtraBet: number;
  readonly teamID_Holiday: number;
  readonly symbolPathID_Holiday: number;
  readonly elapsedTime_Holiday: number;
}

export interface BossAndWeaponFCTableData extends NotedRow {
  /** The wave that always comes as number `id`. */
  readonly flowControlID: number;
}

export const WAVE_TABLES = {
  SymbolPath: rows<SymbolPathTableData>(),
  Symbol104DieFishPath: rows<SymbolPathTableData>(),
  SymbolPathPoint: rows<SymbolPathPointTableData>(),
  SymbolTeam: rows<SymbolTeamTableData>(),
  SymbolFormationType: rows<SymbolFormationTypeTableData>(),
  Formation: rows<FormationTableData>(),
  SymbolWave: rows<ClassRow>(),
  SymbolWaveConfig: single<SymbolWaveConfigTableData>(),
  Room0FC: rows<WaveRow>(),
  Room1FC: rows<WaveRow>(),
  Room2FC: rows<WaveRow>(),
  BossAndWeaponFC: rows<BossAndWeaponFCTableData>(),
};
