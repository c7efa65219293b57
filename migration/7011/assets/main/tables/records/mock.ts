/*
 * Types the tables of ready-made values that tools work with: texts, sound ids and waiting times.
 * Most entries of MOCK_TABLES share MockTextRow, so one reader can serve many tables and only the
 * table's name tells what a text is meant for. The object is spread last into TABLES by the
 * records index, so a key used here as well as in another group would replace the other one.
 */
import { rows, single, type Row, type NotedRow } from './table';

/** Rows of `MockDefault`: what tools start with. */
export const MockDefaultTableEnum = {
  MockSCSync: 1,
  MockSCBroadcast: 2,
  MockCoin: 3,
  MockScore: 4,
  MockSymbol: 5,
  MockBonus: 6,
  MockBroadcast: 7,
  MockBillboard: 8,
  MockMedal: 9,
  MockLog: 10,
  MockEffect: 11,
  MockSound: 12,
  MockSlash: 13,
  MockBonus3D: 14,
} as const;

/**
 * Rows are found by the numbers of MockDefaultTableEnum. Its names are also names of tables in
 * MOCK_TABLES, except MockSlash, which has a default but no table of its own. The value is a
 * string even where a number is meant.
 */
export interface MockDefaultTableData extends Row {
  readonly defaultValue: string;
}

export interface MockTextRow extends NotedRow {
  readonly text: string;
}

/**
 * Extends the text row, so whatever reads MockTextRow also takes MockSymbol and MockSCSync rows;
 * only code that needs `pathID` must tell them apart.
 */
export interface MockPathRow extends MockTextRow {
  readonly pathID: number;
}

export interface MockSoundTableData extends NotedRow {
  readonly soundID: number;
}

export interface MockSpeakSoundTableData extends NotedRow {
  readonly speakSoundID: number;
}

export interface MockWaitRow extends NotedRow {
  readonly waitTime: number;
}

export interface MockAutoPlayConfigTableData {
  readonly id: number;
  readonly attackButtonComponentNameArray: readonly string[];
}

export const MOCK_TABLES = {
  MockDefault: rows<MockDefaultTableData>(),
  MockCoin: rows<MockTextRow>(),
  MockCoin3D: rows<MockTextRow>(),
  MockScore: rows<MockTextRow>(),
  MockBonus: rows<MockTextRow>(),
  MockBillboard: rows<MockTextRow>(),
  MockMedal: rows<MockTextRow>(),
  MockEffect: rows<MockTextRow>(),
  MockSCBroadcast: rows<MockTextRow>(),
  MockSCJackpotBroadcast: rows<MockTextRow>(),
  MockSCErrorCode: rows<MockTextRow>(),
  MockSCRoomLogin: rows<MockTextRow>(),
  MockSCUserInfo: rows<MockTextRow>(),
  MockDrawer: rows<MockTextRow>(),
  MockError: rows<MockTextRow>(),
  MockLog: rows<MockTextRow>(),
  MockSCChangeBalance: rows<MockTextRow>(),
  MockSCJPBroadcast: rows<MockTextRow>(),
  MockSCQuickRoomLogin: rows<MockTextRow>(),
  MockBroadcast: rows<MockTextRow>(),
  MockBonus3D: rows<MockTextRow>(),
  MockBulletTip: rows<MockTextRow>(),
  MockFCValue: rows<MockTextRow>(),
  MockPoolLevel: rows<MockTextRow>(),
  MockRank: rows<MockTextRow>(),
  MockSymbol: rows<MockPathRow>(),
  MockSCSync: rows<MockPathRow>(),
  MockSound: rows<MockSoundTableData>(),
  MockSpeakSound: rows<MockSpeakSoundTableData>(),
  MockAutoLoginLogout: rows<MockWaitRow>(),
  MockAutoPlayAndLoginLogout: rows<MockWaitRow>(),
  MockAutoPlayConfig: single<MockAutoPlayConfigTableData>(),
};
