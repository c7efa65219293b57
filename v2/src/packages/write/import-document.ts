import { compressId } from '../ids';
import type { FieldCode } from '../import-document';
import { AssetLink, AssetObject, Packed, type Data, type FieldValue } from './values';

/** What an asset's record is written from. */
export interface AssetDraft {
  /** The asset itself; plain data for a sprite frame. */
  readonly head: AssetObject | Data;
  /** Assets that plain data needs, by the names that they are known by there. */
  readonly links?: Readonly<Record<string, AssetLink>>;
}

/** The import file of one asset. */
export function writeImport(asset: AssetDraft): unknown[] {
  const shared = new SharedLists();
  const record = writeRecord(asset, shared);
  return [...shared.write(), ...record];
}

/** One import file for several assets, read by their places in the list. */
export function writePack(assets: readonly AssetDraft[]): unknown[] {
  const shared = new SharedLists();
  const records = assets.map((asset) => writeRecord(asset, shared));
  return [...shared.write(), records];
}

function writeRecord({ head, links = {} }: AssetDraft, shared: SharedLists): unknown[] {
  const objects = new Map<AssetObject, number>();
  const instances: unknown[] = [];
  /** Triples, of which readers take the last number. */
  const references: number[] = [];
  const keys: number[] = [];
  const ids: number[] = [];

  const indexOf = (object: AssetObject): number => {
    if (!objects.has(object)) objects.set(object, objects.size);
    return objects.get(object)!;
  };
  const depend = ({ id }: AssetLink, key: number): number => {
    keys.push(key);
    return ids.push(shared.ids.at(compressId(id))) - 1;
  };
  const refer = (object: AssetObject): number => -references.push(0, 0, indexOf(object)) / 3;

  function encode(value: FieldValue, name: string): [code: FieldCode | undefined, raw: unknown] {
    const first: unknown = Array.isArray(value) ? value.find((each) => each !== null) : value;
    // Nothing tells the field's kind here; another object of the class may.
    if (first === null || first === undefined) return [undefined, value];
    if (value instanceof AssetObject) return ['o', indexOf(value)];
    if (value instanceof AssetLink) return ['a', depend(value, shared.names.at(name))];
    if (value instanceof Packed) return ['p', value.numbers];
    // A plain list of numbers might read as an object itself, so lists refer through the table.
    if (first instanceof AssetObject)
      return ['o', (value as (AssetObject | null)[]).map((each) => (each ? refer(each) : null))];
    if (first instanceof AssetLink)
      return ['a', (value as (AssetLink | null)[]).map((each, i) => (each ? depend(each, -i - 1) : null))];
    if (Array.isArray(first) && first[0] instanceof AssetLink)
      return ['a', (value as AssetLink[][]).map((links) => links.map((each, i) => depend(each, -i - 1)))];
    if (first instanceof Packed) return ['p', (value as Packed[]).map((each) => each.numbers)];
    return ['d', value];
  }

  if (head instanceof AssetObject) indexOf(head);
  else instances.push(head);
  for (const [name, each] of Object.entries(links)) depend(each, shared.names.at(name));
  // The map grows while its objects name new ones.
  for (const { kind, fields } of objects.keys()) {
    const named = Object.entries(fields).filter(([, value]) => value !== undefined);
    const values = named.map(([name, value]) => [name, ...encode(value, name)] as const);
    instances.push([shared.mask(kind, values), ...values.map(([, , raw]) => raw)]);
  }
  return [instances, 0, references, 0, keys, ids];
}

type Field = readonly [name: string, code: FieldCode | undefined, raw: unknown];

/** What all records of a file refer to. */
class SharedLists {
  readonly ids = new Numbered();
  readonly names = new Numbered();
  private readonly classes: { kind: string; codes: Map<string, FieldCode | undefined> }[] = [];
  private readonly masks = new Numbered();

  /** The number of the mask that says which class an object has and which fields follow. */
  mask(kind: string, fields: readonly Field[]): number {
    // Fields of one name that hold different things make a class of their own.
    const fits = ([name, code]: Field, codes: Map<string, FieldCode | undefined>) =>
      !code || (codes.get(name) ?? code) === code;
    let index = this.classes.findIndex(
      (each) => each.kind === kind && fields.every((field) => fits(field, each.codes)),
    );
    if (index < 0) index = this.classes.push({ kind, codes: new Map() }) - 1;
    const { codes } = this.classes[index]!;
    for (const [name, code] of fields) codes.set(name, code ?? codes.get(name));
    const order = [...codes.keys()];
    return this.masks.at(JSON.stringify([index, ...fields.map(([name]) => order.indexOf(name)), 0]));
  }

  write(): unknown[] {
    const classes = this.classes.map(({ kind, codes }) => [
      kind,
      [...codes.keys()],
      Array.from(codes.values(), (code) => code ?? 'd').join(''),
    ]);
    return [1, this.ids.list, this.names.list, classes, this.masks.list.map((mask): unknown => JSON.parse(mask))];
  }
}

/** Texts by number, each once. */
class Numbered {
  private readonly numbers = new Map<string, number>();

  at(text: string): number {
    if (!this.numbers.has(text)) this.numbers.set(text, this.numbers.size);
    return this.numbers.get(text)!;
  }

  get list(): string[] {
    return [...this.numbers.keys()];
  }
}
