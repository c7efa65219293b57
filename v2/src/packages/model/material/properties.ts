import { KINDS } from '../../kinds';
import { fieldsOf, list, type Fields } from '../records';

/** What a material sets in its first pass. */
export interface MaterialProperties {
  /** Plain numbers by name. */
  readonly numbers: Fields;
  /** Anything else: a list that begins with the number of its kind. */
  value(name: string): unknown;
}

/** Packages store the plain numbers first; every other property takes three places: name, type and value. */
export function propertiesOf({ _props }: Fields): MaterialProperties {
  const block = list(list(list(_props)[0])[0]);
  return {
    numbers: fieldsOf(block[0]),
    value(name) {
      const at = block.indexOf(name, 1);
      return at < 0 ? undefined : block[at + 2];
    },
  };
}

/** The flags that a material sets in its first pass. */
export const definesOf = ({ _defines }: Fields): Fields => fieldsOf(list(_defines)[0]);

/** Red, green, blue and alpha from 0 to 1. */
export type Rgba = readonly [number, number, number, number];

export const WHITE: Rgba = [1, 1, 1, 1];

/** A stored colour: one whole number with red in its lowest byte. */
export function colorOf(value: unknown): Rgba | undefined {
  const [kind, bits] = list(value);
  if (kind !== KINDS.color || typeof bits !== 'number') return undefined;
  return [0, 8, 16, 24].map((shift) => ((bits >>> shift) & 255) / 255) as unknown as Rgba;
}

/** A pass of an effect's technique; nothing where it has none. */
export function firstPass({ techniques }: Fields, technique: unknown = 0): Fields | undefined {
  const pass = list(fieldsOf(list(techniques)[technique as number]).passes)[0];
  return pass === undefined ? undefined : fieldsOf(pass);
}

/** The value that a pass gives a property by itself. */
export const defaultOf = (pass: Fields | undefined, name: string): readonly unknown[] =>
  list(fieldsOf(fieldsOf(pass?.properties)[name]).value);
