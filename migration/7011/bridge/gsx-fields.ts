import type { Fields } from '../../../v2/src/primitives';

const GETTERS = [
  'get',
  'getInt',
  'getLong',
  'getDouble',
  'getBool',
  'getUtfString',
  'getByteArray',
  'getIntArray',
  'getLongArray',
] as const;

export type GsxFields = Record<(typeof GETTERS)[number], (name: string) => unknown> & {
  containsKey(name: string): boolean;
  isNull(name: string): boolean;
};

/** An event's fields as the game reads those of its own server: every getter gives them as they are. */
export function mirror7011GsxFields(fields: Fields): GsxFields {
  const has = (name: string) => Object.hasOwn(fields, name);
  const get = (name: string) => (has(name) ? fields[name] : null);
  return {
    ...(Object.fromEntries(GETTERS.map((name) => [name, get])) as Record<(typeof GETTERS)[number], typeof get>),
    containsKey: has,
    isNull: (name) => get(name) === null || get(name) === undefined,
  };
}
