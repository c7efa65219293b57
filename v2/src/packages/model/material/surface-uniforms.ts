import { fail, requireValue } from '../../../primitives';
import { isFinite, list, type Fields } from '../records';
import { colorOf, propertiesOf } from './properties';

export interface SurfaceUniform {
  readonly name: string;
  /** One to four numbers. */
  readonly values: readonly number[];
}

/** A property as the effect declares it. */
export type DeclaredProperty = Fields & { readonly name: string };

/** How many numbers a property of that type has. */
const WIDTHS: Readonly<Record<number, number>> = { 13: 1, 14: 2, 15: 3, 16: 4 };

/** What the numbers of a surface's program come to: the effect's own, then the material's. */
export function surfaceUniforms(properties: readonly DeclaredProperty[], material: Fields): SurfaceUniform[] {
  const own = propertiesOf(material);
  const numeric = properties.filter(({ type }) => WIDTHS[type as number]);
  const values = new Map<string, readonly unknown[]>();
  for (const each of numeric) if (!each.handleInfo) values.set(each.name, list(each.value));
  for (const property of numeric) {
    const { name } = property;
    const set = typeof own.numbers[name] === 'number' ? [own.numbers[name]] : storedNumbers(own.value(name), property);
    const numbers = set ?? list(property.value);
    requireValue(numbers.length && numbers.every(isFinite), `M7011_SOURCE_WORLD_SHADER_UNIFORM:${name}`);
    if (!property.handleInfo) values.set(name, numbers);
    else if (set) lay(numbers, property, values);
  }
  return Array.from(values, ([name, numbers]) => ({ name, values: numbers as number[] }));
}

/** The numbers that a material sets; nothing where it sets none of the property's form. */
function storedNumbers(stored: unknown, { type, value, linear }: DeclaredProperty): readonly unknown[] | undefined {
  const color = colorOf(stored);
  if (color) {
    // Colours marked so are stored as the screen shows them.
    const shown = linear ? color.map((each, i) => (i < 3 ? each * each : each)) : color;
    return shown.slice(0, WIDTHS[type as number] === 3 ? 3 : 4);
  }
  return Array.isArray(stored) && stored.length === list(value).length + 1 ? stored.slice(1) : undefined;
}

/** Some properties are names for a part of another one. */
function lay(
  numbers: readonly unknown[],
  { name, handleInfo }: DeclaredProperty,
  values: Map<string, readonly unknown[]>,
): void {
  const [target, offset] = list(handleInfo) as [string, number];
  const whole = values.get(target);
  if (!whole || !(offset >= 0) || offset + numbers.length > whole.length)
    return fail(`M7011_SOURCE_WORLD_SHADER_HANDLE:${name}`);
  values.set(target, [...whole.slice(0, offset), ...numbers, ...whole.slice(offset + numbers.length)]);
}
