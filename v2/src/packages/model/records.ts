import type { Instance } from '../import-document';
import { isRecord } from '../../primitives';

/*
 * Package documents hold whatever their makers stored. These readers take what has the right form and leave out the rest.
 */

export type Fields = Readonly<Record<string, unknown>>;

export const list = (value: unknown): readonly unknown[] => (Array.isArray(value) ? value : []);

export const fieldsOf = (value: unknown): Fields => (isRecord(value) ? value : {});

export const isFinite = (value: unknown): value is number => Number.isFinite(value);

export const numberOr = (value: unknown, otherwise: number): number => (isFinite(value) ? value : otherwise);

/** The numbers of a vector, quaternion or matrix: lists that begin with the number of their kind. */
export function packed(value: unknown, kind: number, count: number): readonly number[] | undefined {
  if (!Array.isArray(value) || value.length !== count + 1 || value[0] !== kind) return undefined;
  const numbers: unknown[] = value.slice(1);
  return numbers.every(isFinite) ? numbers : undefined;
}

export const ofKind = (instance: Instance | undefined, kind: string): Instance | undefined =>
  instance?.kind === kind ? instance : undefined;
