import { ATTACK_TABLES } from './attack';
import { BULLET_TABLES } from './bullets';
import { EFFECT_TABLES } from './effects';
import { FORT_TABLES } from './forts';
import { MOCK_TABLES } from './mock';
import { PRESENTATION_TABLES } from './presentations';
import { REQUEST_TABLES } from './requests';
import { RESOURCE_TABLES } from './resources';
import { ROOM_TABLES } from './rooms';
import { SCENERY_TABLES } from './scenery';
import { SCREEN_TABLES } from './screens';
import { SET_TABLES } from './sets';
import { SOUND_TABLES } from './sounds';
import type { Table } from './table';
import { TARGET_TABLES } from './targets';
import { WAVE_TABLES } from './waves';

export * from './attack';
export * from './bullets';
export * from './effects';
export * from './forts';
export * from './mock';
export * from './presentations';
export * from './requests';
export * from './resources';
export * from './rooms';
export * from './scenery';
export * from './screens';
export * from './sets';
export * from './sounds';
export * from './table';
export * from './targets';
export * from './waves';

/** Every table of the game. */
export const TABLES = {
  ...TARGET_TABLES,
  ...WAVE_TABLES,
  ...BULLET_TABLES,
  ...REQUEST_TABLES,
  ...ATTACK_TABLES,
  ...FORT_TABLES,
  ...ROOM_TABLES,
  ...PRESENTATION_TABLES,
  ...SET_TABLES,
  ...SOUND_TABLES,
  ...EFFECT_TABLES,
  ...SCENERY_TABLES,
  ...SCREEN_TABLES,
  ...RESOURCE_TABLES,
  ...MOCK_TABLES,
};

export type TableName = keyof typeof TABLES;

/** The rows of every table by the table's name. */
export type TableRecords = {
  [Name in TableName]: (typeof TABLES)[Name] extends Table<infer Type> ? Type : never;
};

type Shaped<Shape> = {
  [Name in TableName]: (typeof TABLES)[Name]['shape'] extends Shape ? Name : never;
}[TableName];

/** Tables with one row only, which is asked for without an id. */
export type SingleTable = Shaped<'single'>;

/** Tables whose rows give one of their columns "key0", "key1" …, and may share an id. */
export type MapTable = Shaped<'map'>;

/** The rows of some tables, by the tables' names. */
export type TableValues = { readonly [Name in TableName]?: readonly TableRecords[Name][] };
