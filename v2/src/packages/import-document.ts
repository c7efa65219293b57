import { fail, isRecord, requireValue } from '../primitives';

/** How a field's value is stored, in documents that say so. */
export type FieldCode =
  /** plain data */
  | 'd'
  /** a vector, size or colour: a list that begins with the number of its kind */
  | 'p'
  /** another object of the same asset */
  | 'o'
  /** another asset, by its place among the dependencies */
  | 'a';

/** An object of an asset: a node, a component, or the asset itself. */
export interface Instance {
  readonly kind: string;
  readonly data: Readonly<Record<string, unknown>>;
  /** By field. Lists have the code of what they hold. */
  readonly codes?: Readonly<Record<string, FieldCode>>;
}

export interface Dependency {
  /** Short or full; empty where the document has none. */
  readonly uuid: string;
  /** The field that it stands in, or its place in a list. */
  readonly field: string | number | undefined;
}

export interface AssetRecord {
  /** The asset itself, then the objects that it is made of. Nodes that lie within others are listed too. */
  readonly instances: readonly unknown[];
  readonly dependencies: readonly Dependency[];
  /** Reads an instance or the number of one; nothing where that holds no object. */
  fields(raw: unknown): Instance | undefined;
  /** The instance that a number stands for; anything else stays. */
  resolve(raw: unknown): unknown;
}

type List = readonly unknown[];
const list = (value: unknown): List => (Array.isArray(value) ? value : []);

/** To an object, or the object itself. */
export const isReference = (value: unknown): boolean => typeof value === 'number' || Array.isArray(value);

/** How a reader calls what goes wrong. */
export interface ImportCodes {
  /** The file is of another version, or lacks the asset. */
  readonly format: string;
  /** The asset is empty. */
  readonly instances: string;
  /** The game's files count no versions, and nothing follows the last field of a mask. */
  readonly isPlain?: boolean;
}

const CODES: ImportCodes = { format: 'PACKAGE_IMPORT_FORMAT', instances: 'PACKAGE_IMPORT_INSTANCES' };

/** An asset's record in a parsed import file, which holds one asset or, where a position is given, a pack of several. */
export function readImport(document: unknown, position?: number, codes = CODES): AssetRecord {
  if (isRecord(document) && position !== undefined) return readImport(texturesOf(document, codes), position, codes);
  const [version, ids, names, classes, masks, first] = list(document);
  const record = position === undefined ? list(document).slice(5) : list(first)[position];
  if ((version !== 1 && !codes.isPlain) || !Array.isArray(record)) return fail(codes.format);
  requireValue(list(record[0]).length, codes.instances);
  const shared = { ids: list(ids), names: list(names), classes: list(classes), masks: list(masks) };
  return new ReadRecord(record, shared, codes.isPlain);
}

/** Textures have packs of their own: a list of each one's settings and images. */
function texturesOf({ type, data }: Readonly<Record<string, unknown>>, { format }: ImportCodes): List {
  if (type !== 'cc.Texture2D' || !Array.isArray(data)) return fail(format);
  const records = data.map((texture) => {
    const [base, mipmaps] = Array.isArray(texture) ? (texture as List) : [texture];
    return [[{ base, mipmaps }]];
  });
  return [1, [], [], [], [], records];
}

interface Shared {
  readonly ids: List;
  readonly names: List;
  readonly classes: List;
  readonly masks: List;
}

const DEEPEST = 64;

class ReadRecord implements AssetRecord {
  readonly instances: unknown[];
  readonly dependencies: Dependency[];
  /** Triples, whose last number is an instance. */
  private readonly references: List;
  /** What objects refer to without holding it: by the object, then by the field. */
  private readonly links = new Map<unknown, Map<string, unknown>>();

  constructor(
    record: List,
    private readonly shared: Shared,
    private readonly isPlain = false,
  ) {
    const [instances, , references, , keys, ids] = record;
    this.references = list(references);
    this.instances = [...list(instances)];
    this.readLinks();
    this.dependencies = list(ids).map((id, i) => ({ uuid: this.idOf(id), field: this.fieldOf(list(keys)[i]) }));
    this.listNestedNodes();
  }

  /** From the triple on that the last number tells, each names an object, its field and the instance that it means. */
  private readLinks(): void {
    const { references, links, instances } = this;
    if (references.length % 3 !== 1) return;
    for (let i = 3 * Number(references.at(-1)); i + 3 < references.length; i += 3) {
      const owner = instances[Number(references[i])];
      const field = this.fieldOf(references[i + 1]);
      if (typeof field !== 'string') continue;
      if (!links.has(owner)) links.set(owner, new Map());
      links.get(owner)!.set(field, references[i + 2]);
    }
  }

  resolve(raw: unknown): unknown {
    return typeof raw === 'number' ? this.instances[this.indexOf(raw)] : raw;
  }

  fields(raw: unknown): Instance | undefined {
    const object = this.resolve(raw);
    const [maskIndex, ...values] = list(object);
    if (typeof maskIndex !== 'number') return undefined;
    // A mask is the class, one entry for each value, and one more.
    const mask = list(this.shared.masks[maskIndex]);
    const [kind, properties, codes] = list(this.shared.classes[mask[0] as number]);
    const fits = this.isPlain ? values.length < mask.length : values.length === mask.length - 2;
    if (typeof kind !== 'string' || !Array.isArray(properties) || !fits) return undefined;
    const instance = { kind, data: {} as Record<string, unknown>, codes: {} as Record<string, FieldCode> };
    for (const [i, value] of values.entries()) {
      const property = mask[i + 1] as number;
      const name: unknown = properties[property];
      if (typeof name !== 'string') continue;
      instance.data[name] = this.valueOf(name, value, object);
      if (typeof codes === 'string') instance.codes[name] = codes[property] as FieldCode;
    }
    for (const [name, target] of this.links.get(object) ?? []) {
      instance.data[name] = target;
      instance.codes[name] = 'o';
    }
    return instance;
  }

  private valueOf(name: string, value: unknown, owner: unknown): unknown {
    // Whoever looks for a node's children by their parent compares plain indexes.
    if (name === '_parent' && typeof value === 'number') return this.indexOf(value);
    return name === '_children' ? this.childrenIn(value, owner) : value;
  }

  /** Some packages wrap the list of children in another one. A nameless first child looks just so. */
  private childrenIn(value: unknown, parent: unknown): unknown {
    const [first] = list(value);
    const isWrapped = Array.isArray(first) && first.every(isReference) && !this.isChild(first, parent);
    return isWrapped ? first : value;
  }

  /** A node that stands for another prefab has no name, but it names its parent or that prefab. */
  private isChild(value: unknown, parent: unknown): boolean {
    const { kind, data } = this.fields(value) ?? {};
    if (kind !== 'cc.Node' || !data) return false;
    return this.resolve(data._parent) === parent || this.fields(data._prefab)?.kind === 'cc.PrefabInfo';
  }

  private indexOf(reference: number): number {
    return reference < 0 ? Number(this.references[3 * (-reference - 1) + 2]) : reference;
  }

  private idOf(id: unknown): string {
    const found = typeof id === 'number' ? this.shared.ids[id] : id;
    return typeof found === 'string' ? found : '';
  }

  private fieldOf(key: unknown): string | number | undefined {
    if (typeof key !== 'number') return typeof key === 'string' ? key : undefined;
    return key < 0 ? -key - 1 : (this.shared.names[key] as string | undefined);
  }

  private listNestedNodes(): void {
    const known = new Set<unknown>(this.instances);
    const seen = new Set<unknown>();
    const visit = (value: unknown, depth: number): void => {
      if (!Array.isArray(value) || seen.has(value) || depth > DEEPEST) return;
      seen.add(value);
      if (!known.has(value) && this.fields(value)?.kind === 'cc.Node') {
        known.add(value);
        this.instances.push(value);
      }
      for (const inner of value) visit(inner, depth + 1);
    };
    for (const instance of this.instances) visit(instance, 0);
  }
}
