import { chunkStart, containerChunk, HEADER_SIZE, viewOf } from '../../v2/src/packages/clip-container';
import { isRecord } from '../../v2/src/primitives';
import { readSkeletonBinary } from '../../v2/src/skeleton';
import type { PackageFiles } from './package-files';

/** A word that stays, or what stays of any word: an ending, for instance. */
export type Kept = string | RegExp;

/** Words of the formats themselves, which assets may happen to be called by. */
const FORMAT = new Set(
  `active alpha animations anchor assets attachment attachments blend bones clippingpolygon color constant cubic dark
  data default deform drawOrder duration events false frame func height hull import length linear linkedmesh loop
  material mesh name native null offset opacity params parent path point position quat region rotate rotation scale
  shear skin skins slots spine stepped target time transform translate triangles true type uvs value vertices
  width`.split(/\s+/),
);
/** A vertex's values. */
const CHANNEL = /^a_[a-z]/;
/** What belongs to the engine, and scripts that are known by their ids. */
const FORMAT_CLASS = /^(?:cc|sp|dragonBones)\.|^CC[A-Z]|^[\da-f]{5}[\w+/]{18}$/;
/** An asset's, in short. It may hold slashes. */
const ID = /^[\da-f]{2}[\w+/]{20}(?:@[\da-f]+)*$/;
const NAMES_UNDER = /^(?:animations|bones|slots|skins|attachments|deform|ik|events|desc)$/;
/** A changed property has a path too, which is none of names. */
const IS_NAME = /^(?!propertyPath$).*(?:name|names|path)$/i;
const SHORTEST = 3;
/** A binary skeleton tells its version near its beginning. */
const VERSION = /[34]\.\d/;

/** Another word of the same length: files may tell lengths. Digits stay, as they order things. */
export function disguisedWord(word: string, keep: readonly Kept[] = []): string {
  if (word.length < SHORTEST || FORMAT.has(word) || CHANNEL.test(word) || keep.includes(word)) return word;
  const letters = Array.from(word, (letter) =>
    letter.replace(/[a-z]/i, (each) => {
      const first = each < 'a' ? 65 : 97;
      return String.fromCharCode(first + ((each.charCodeAt(0) - first + 13) % 26));
    }),
  );
  const whole = [...word];
  const parts = keep.filter((each) => typeof each !== 'string');
  for (const part of [/\.(?:png|webp|jpe?g)$/, ...parts]) {
    const { index, 0: found } = part.exec(word) ?? { index: 0, 0: '' };
    for (let i = index; i < index + found.length; i++) letters[i] = whole[i]!;
  }
  return letters.join('');
}

/**
 * Gives all that bundles of the editor's format name another name, the same everywhere in the package: assets by the parts
 * of their paths, nodes, bones, clips, pictures of atlases and the game's own components. Ids, files' names, folders of
 * bundles and scripts stay.
 */
export function renameBundles(files: PackageFiles, keep: readonly Kept[]): PackageFiles {
  const parsed = parseAll(files);
  const names = namesIn(parsed);
  const word = (text: string) => (names.has(text) ? disguisedWord(text, keep) : text);
  const rename = (text: string) => (ID.test(text) ? text : text.split('/').map(word).join('/'));
  return new Map(parsed.map(([path, content]) => [path, content.write(rename)]));
}

/** Takes assets out of the bundles' lists, which name only what scripts ask for. Their files stay. */
export function unlist(files: PackageFiles, isUnknown: (path: string, type: string) => boolean): PackageFiles {
  const entries = Array.from(files, ([path, bytes]) => {
    if (!isConfig(path)) return [path, bytes] as const;
    const config = JSON.parse(decode(bytes)) as { types: string[]; paths: Record<string, [string, number]> };
    const rows = Object.entries(config.paths).filter(([, [asset, type]]) => !isUnknown(asset, config.types[type]!));
    return [path, encode(JSON.stringify({ ...config, paths: Object.fromEntries(rows) }))] as const;
  });
  return new Map(entries);
}

type Rename = (text: string) => string;

interface Parsed {
  /** Plain data, in which names are found. */
  readonly value?: unknown;
  write(rename: Rename): Uint8Array;
}

const parseAll = (files: PackageFiles) => Array.from(files, ([path, bytes]) => [path, parse(path, bytes)] as const);

function namesIn(files: Iterable<readonly [path: string, content: Parsed]>): Set<string> {
  const names = new Set<string>();
  for (const [path, content] of files) collect(path, content, names);
  return names;
}

const encode = (text: string) => new TextEncoder().encode(text);
const decode = (bytes: Uint8Array) => new TextDecoder().decode(bytes);
const isConfig = (path: string) => /\/config[^/]*\.json$/.test(path);
const isImport = (path: string, value: unknown) => path.includes('/import/') && Array.isArray(value);

function parse(path: string, bytes: Uint8Array): Parsed {
  if (path.endsWith('.json')) {
    const value: unknown = JSON.parse(decode(bytes));
    const write = isConfig(path) ? renamedConfig : isImport(path, value) ? renamedImport : renamed;
    return { value, write: (rename) => encode(JSON.stringify(write(value, rename))) };
  }
  if (path.endsWith('.cconb')) {
    const length = viewOf(bytes).getUint32(12, true);
    const value: unknown = JSON.parse(decode(bytes.subarray(HEADER_SIZE, HEADER_SIZE + length)));
    return { value, write: (rename) => container(encode(JSON.stringify(renamed(value, rename))), bytes) };
  }
  const value = path.includes('/native/') ? skeletonIn(bytes) : undefined;
  return { value, write: (rename) => (value ? renamedBinary(bytes, rename) : bytes) };
}

function skeletonIn(bytes: Uint8Array): unknown {
  if (!VERSION.test(String.fromCharCode(...bytes.subarray(0, 48)))) return undefined;
  try {
    return readSkeletonBinary(bytes);
  } catch {
    // Any numbers may look like one.
    return undefined;
  }
}

function container(json: Uint8Array, old: Uint8Array): Uint8Array {
  const chunk = containerChunk(old);
  const start = chunkStart(json.length);
  const made = new Uint8Array(start + 4 + chunk.length);
  made.set(old.subarray(0, HEADER_SIZE));
  made.set(json, HEADER_SIZE);
  made.set(chunk, start + 4);
  const view = viewOf(made);
  view.setUint32(8, made.length, true);
  view.setUint32(12, json.length, true);
  view.setUint32(start, chunk.length, true);
  return made;
}

const PLAIN = /^[ -~]+$/;

/** Binary skeletons write a text's length, counted from one, before it. */
function renamedBinary(bytes: Uint8Array, rename: Rename): Uint8Array {
  const made = bytes.slice();
  for (let i = 0; i < bytes.length; i++) {
    const length = bytes[i]! - 1;
    if (length < SHORTEST || length > 126 || i + length >= bytes.length) continue;
    const text = String.fromCharCode(...bytes.subarray(i + 1, i + 1 + length));
    const other = PLAIN.test(text) ? rename(text) : text;
    if (other === text) continue;
    made.set(encode(other), i + 1);
    i += length;
  }
  return made;
}

/** What stands in a list has fields; only what stands alone is known by names. */
const within = (value: unknown, field: string) => (isRecord(value) ? '' : field);

/** Attachments lie below their slots. */
const below = (field: string, key: string) => (field === 'attachments' ? 'slots' : key);

const list = (value: unknown): readonly unknown[] => (Array.isArray(value) ? value : []);

/** What the values of an asset's records are called by: of an object's list, by the place; of any other, nothing. */
type FieldsOf = (value: readonly unknown[]) => readonly string[] | undefined;

const fieldsIn =
  ([, , , classes, masks]: readonly unknown[]): FieldsOf =>
  (value) => {
    const [mask, ...values] = value;
    const [kind, ...places] = list(typeof mask === 'number' ? list(masks)[mask] : undefined);
    // One more stands in each mask.
    if (places.length !== values.length + 1) return undefined;
    const fields = list(list(list(classes)[Number(kind)])[1]);
    return ['', ...values.map((_, i) => String(fields[Number(places[i])]))];
  };

const NO_FIELDS: FieldsOf = () => undefined;

function collect(path: string, { value }: Parsed, names: Set<string>): void {
  const add = (text: string) => {
    for (const part of text.split('/')) names.add(part);
  };
  if (isConfig(path)) {
    const { paths } = value as { paths?: Readonly<Record<string, readonly unknown[]>> };
    for (const [asset] of Object.values(paths ?? {})) add(String(asset));
    return;
  }
  const document = isImport(path, value) ? list(value) : undefined;
  for (const [kind] of list(document?.[3]).map(list)) if (!FORMAT_CLASS.test(String(kind))) names.add(String(kind));
  const fieldsOf = document ? fieldsIn(document) : NO_FIELDS;
  const visit = (each: unknown, field: string): void => {
    if (typeof each === 'string') {
      if (IS_NAME.test(field)) add(each);
      if (field === '_atlasText') for (const line of each.match(/^[^\s:]+(?: [^\s:]+)*$/gm) ?? []) add(line);
    } else if (Array.isArray(each)) {
      const fields = fieldsOf(each);
      for (const [i, inner] of each.entries()) visit(inner, fields?.[i] ?? within(inner, field));
    } else if (isRecord(each)) {
      for (const [key, inner] of Object.entries(each)) {
        if (NAMES_UNDER.test(field)) add(key);
        visit(inner, below(field, key));
      }
    }
  };
  visit(document?.slice(5) ?? value, '');
}

const renamedConfig = (config: unknown, rename: Rename) => {
  const { paths } = config as { paths: unknown };
  return { ...(config as object), paths: renamed(paths, rename) };
};

/** Before the records stand the version, ids, fields' names and classes. */
function renamedImport(value: unknown, rename: Rename): unknown {
  const document = list(value);
  const [version, ids, names, classes, masks, ...records] = document;
  const others = list(classes).map((each) => {
    const [kind, ...fields] = list(each);
    return [FORMAT_CLASS.test(String(kind)) ? kind : rename(String(kind)), ...fields];
  });
  const fieldsOf = fieldsIn(document);
  return [version, ids, names, others, masks, ...records.map((each) => renamed(each, rename, fieldsOf))];
}

function renamed(value: unknown, rename: Rename, fieldsOf = NO_FIELDS, field = ''): unknown {
  // An atlas has a name or a setting a line.
  if (typeof value === 'string') return value.split('\n').map(rename).join('\n');
  if (Array.isArray(value)) {
    const fields = fieldsOf(value);
    return value.map((each, i) => renamed(each, rename, fieldsOf, fields?.[i] ?? within(each, field)));
  }
  if (!isRecord(value)) return value;
  const word = NAMES_UNDER.test(field) ? rename : (key: string) => key;
  return Object.fromEntries(
    Object.entries(value).map(([key, each]) => [word(key), renamed(each, rename, fieldsOf, below(field, key))]),
  );
}
