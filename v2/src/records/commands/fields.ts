import { isInteger, isText, requireValue, type Fields } from '../../primitives';

/** One field of a command: what it must be, and the code that refuses anything else. */
export interface Field<Value = unknown> {
  readonly accepts: (value: unknown) => value is Value;
  readonly code: string;
  readonly isOptional?: true;
}

export type FieldTable = Readonly<Record<string, Field>>;
export type CommandTable = Readonly<Record<string, FieldTable>>;

type OptionalNames<Table> = {
  [Name in keyof Table]: Table[Name] extends { isOptional: true } ? Name : never;
}[keyof Table];
type ValueOf<Row> = Row extends Field<infer Value> ? Value : never;
type Flat<Value> = { [Name in keyof Value]: Value[Name] };

/** The record that a table reads. */
export type RecordOf<Table> = Flat<
  { [Name in Exclude<keyof Table, OptionalNames<Table>>]: ValueOf<Table[Name]> } & {
    [Name in OptionalNames<Table>]?: ValueOf<Table[Name]> | undefined;
  }
>;

export const field = <Value>(accepts: (value: unknown) => value is Value, code: string): Field<Value> => ({
  accepts,
  code,
});

export const optional = <Value>(row: Field<Value>) => ({ ...row, isOptional: true }) as const;

/** Reads a record from outside. What the table doesn't name stays behind. */
export function readFields<Table extends FieldTable>(table: Table, body: Fields): RecordOf<Table> {
  const read: Fields = {};
  for (const [name, { accepts, code, isOptional }] of Object.entries(table)) {
    const value = body[name];
    if (value === undefined && isOptional) continue;
    requireValue(accepts(value), code);
    read[name] = value;
  }
  return read as RecordOf<Table>;
}

/**
 * Beside the type of a record that is handed on whole: a field that the receiver doesn't know is the compiler's error. It is
 * either dropped by its name or added to the receiver's table.
 */
export type Only<Given, Known> = { readonly [Name in Exclude<keyof Given, keyof Known>]?: never };

export function without<Given extends object, Name extends keyof Given>(
  given: Given,
  ...names: readonly Name[]
): Omit<Given, Name> {
  const rest = { ...given };
  for (const name of names) delete rest[name];
  return rest;
}

/**
 * Takes what is left of a command once its fields are in use. A new field is the compiler's error here: nobody carries out a
 * command as if it had said no more than before.
 */
export function nothingElse<Rest extends object>(_rest: Rest & Record<keyof Rest, never>): void {}

const LONGEST_NAME = 80;

/** For what is left out, not refused, where it can't be used. */
export const isAnything = (_value: unknown): _value is unknown => true;
export const isNumber = (value: unknown): value is number => typeof value === 'number';
export const isFiniteNumber = (value: unknown): value is number => Number.isFinite(value);
export const isCount = (value: unknown): value is number => isInteger(value);
export const isPositive = (value: unknown): value is number => isInteger(value, 1);
export const isString = (value: unknown): value is string => typeof value === 'string';
export const isName = (value: unknown): value is string => isText(value, LONGEST_NAME);
export const isBoolean = (value: unknown): value is boolean => typeof value === 'boolean';
