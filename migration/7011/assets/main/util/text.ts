/*
 * Puts together short texts and asset names, and answers questions about enum objects by name or
 * value.
 */
import { memberName } from '../tables/records/table';
import { TableUtil } from '../tables/TableProxy';

/**
 * "coin" with "png" gives "coin_png"; a name that the tables count as null gives an empty text,
 * without a suffix.
 */
const assetOf = (name: string, kind: string) => (TableUtil.isNull(name) ? '' : `${name}_${kind}`);

export const StringUtil = {
  multipleSign: 'X',
  addXOnLeft: (value: unknown): string => `X${String(value)}`,
  addXOnRight: (value: unknown): string => `${String(value)}X`,
  /** At least that many characters. */
  addZero: (value: unknown, width: number): string => String(value).padStart(width, '0'),
  /** The names that pictures and letters have in the bundles; empty for none. */
  addPNG: (name: string): string => assetOf(name, 'png'),
  addFNT: (name: string): string => assetOf(name, 'fnt'),
  /** "{0}" stands for the first value, and so on. */
  replace: (template: string, ...values: readonly unknown[]): string =>
    values.reduce<string>((text, value, i) => text.replaceAll(`{${i}}`, () => String(value)), template),
  // Lowers only the first count characters: "UIPanel" with 2 gives "uiPanel".
  lowerCamelCase: (text: string, count: number): string => text.slice(0, count).toLowerCase() + text.slice(count),
};

type Enumeration = Readonly<Record<string, unknown>>;

export const EnumUtil = {
  getEnumKeyName: memberName,
  getEnumValue: (members: Enumeration, name: string): unknown => members[name],
  // Compared with undefined, so a member whose value is 0 still exists.
  checkEnumKeyExist: (members: Enumeration, name: string): boolean => members[name] !== undefined,
  // Keys are compared as text, values strictly: in { A: 5 } both "A" and 5 are found, but "5" is
  // not.
  checkEnumValueExist: (members: Enumeration, value: unknown): boolean =>
    Object.hasOwn(members, String(value)) || Object.values(members).includes(value),
};
