/*
 * Reads the help's prefab into a tree of plain nodes and loads the labels and pictures that it
 * names. readHelp fetches the prefab and the tables together, has readNode build the tree, and
 * only then knows which pictures to ask for. A missing root or a missing needed label stops the
 * read with an error, while a missing picture is just left out of the maps. HelpBook uses the
 * nodes themselves as keys, so the tree must stay the same objects.
 */
import { MIRROR7011_ASSETS, MIRROR7011_HELP_MARK, MIRROR7011_SCRIPTS } from '../../../../../src/mirror7011/art';
import type { AssetDocument } from '../../../../../src/packages/model/asset-source';
import { componentsOf, prefabChildren, prefabNode } from '../../../../../src/packages/model/prefab/prefab';
import { fieldsOf, list, numberOr, type Fields } from '../../../../../src/packages/model/records';
import { fail, requireValue } from '../../../../../src/primitives';
import { M7011Loader, type M7011Source, type M7011Sprite } from '../../../art';

/** A node of the help's prefab. Places are y downwards. */
export interface HelpNode {
  readonly name: string;
  readonly x: number;
  readonly y: number;
  readonly scaleX: number;
  readonly scaleY: number;
  readonly width: number;
  readonly height: number;
  /** Where its origin lies in its box, in shares. */
  readonly anchorX: number;
  readonly anchorY: number;
  readonly active: boolean;
  readonly children: readonly HelpNode[];
  /** The id of its picture, and the number of one that has another face in each language. */
  readonly sprite?: string;
  readonly image?: number;
  /** How its text is written. */
  readonly text?: Fields;
  /** A text with marks in it, which has a look of its own. */
  readonly markup: boolean;
  readonly textKey?: number;
}

export interface HelpArt {
  readonly root: HelpNode;
  readonly sprites: ReadonlyMap<string, M7011Sprite>;
  readonly images: ReadonlyMap<number, M7011Sprite>;
  readonly labels: ReadonlyMap<number, string>;
}

/**
 * Both ends are included; the needed id must be among the rows, or readHelp fails as a whole.
 */
const LABELS = { from: 500, to: 911, needed: 901 };

/** The node itself or the first below it, in the order of the prefab. */
export function findHelpNode(node: HelpNode, name: string): HelpNode | undefined {
  if (node.name === name) return node;
  for (const child of node.children) {
    const found = findHelpNode(child, name);
    if (found) return found;
  }
  return undefined;
}

/**
 * For nodes that must exist: the error carries the name that wasn't found.
 */
export const helpNode = (node: HelpNode, name: string): HelpNode =>
  findHelpNode(node, name) ?? fail(`M7011_HELP_NODE:${name}`);

export async function readHelp(source: M7011Source): Promise<HelpArt> {
  const loader = new M7011Loader(source);
  const [prefab, { I18n, Sprite }] = await Promise.all([loader.prefab(MIRROR7011_ASSETS.help), source.tables()]);
  const root = readNode(prefab, prefab.instances[1]) ?? fail('M7011_HELP_NODE');
  const labels = new Map(
    list(I18n).flatMap((row): [number, string][] => {
      const { id, language_cn: words } = fieldsOf(row);
      const isOurs = typeof id === 'number' && id >= LABELS.from && id <= LABELS.to && typeof words === 'string';
      return isOurs ? [[id, words]] : [];
    }),
  );
  requireValue(labels.has(LABELS.needed), 'M7011_HELP_LOCALIZATION');
  const names = new Map(list(Sprite).map((row) => [fieldsOf(row).id, fieldsOf(row).pngName]));
  // HelpBook mounts its frame from the same node. Hidden nodes count too, since it shows a page
  // even if the prefab has switched it off.
  const shown = [...below(helpNode(root, 'Node'))];
  // A set, so a picture used by several nodes is read once.
  const sprites = new Set(shown.flatMap(({ sprite }) => sprite ?? []));
  const images = new Set(shown.flatMap(({ image }) => image ?? []));
  const [readSprites, readImages] = await Promise.all([
    readAll(sprites, (id) => source.frameOrGap(id)),
    readAll(images, (key) => {
      const name = names.get(key);
      // A key without a name becomes a failed read, so that source.optional gets both cases in the
      // same way.
      const reading = typeof name === 'string' ? loader.spriteAt(imageRef(name)) : Promise.reject(new Error('no name'));
      return source.optional(`help image ${key}`, reading);
    }),
  ]);
  return { root, labels, sprites: readSprites, images: readImages };
}

/** A page goes without the pictures that the package lacks. */
async function readAll<Key>(keys: Iterable<Key>, read: (key: Key) => Promise<M7011Sprite | undefined>) {
  const found = await Promise.all(Array.from(keys, async (key) => [key, await read(key)] as const));
  // A key without a picture stays out of the map, and mount in HelpBook then draws nothing for it.
  return new Map(found.flatMap(([key, sprite]) => (sprite ? [[key, sprite] as const] : [])));
}

/**
 * A name such as 'a_{0}' becomes 'a_cn' and is looked up in batch2_cn; a name without the gap is
 * used as it is, in batch2.
 */
const imageRef = (name: string) =>
  name.includes('{0}')
    ? { bundle: 'batch2_cn', path: `texture/help/${name.replace('{0}', 'cn')}/spriteFrame` }
    : { bundle: 'batch2', path: `battle/2d/texture/help/spriteFrame/${name}/spriteFrame` };

function* below(node: HelpNode): Iterable<HelpNode> {
  yield node;
  for (const child of node.children) yield* below(child);
}

function readNode(document: AssetDocument, raw: unknown): HelpNode | undefined {
  const data = prefabNode(document, raw)?.data;
  if (!data) return undefined;
  // Keyed by kind, so of two components of one kind the later one counts.
  const components = new Map(componentsOf(document, data).map((each) => [each.kind, each.data]));
  const of = (kind: string): Fields => components.get(kind) ?? {};
  // The numbers of a pair start at place 1: x or width is item 1, y or height item 2.
  const axis = (value: unknown, place: number, otherwise: number) => numberOr(list(value)[place], otherwise);
  const box = of('cc.UITransform');
  const name = String(data._name ?? '');
  // The Checkmark takes a fixed entry in place of its own. Either way the number is an index into
  // the prefab's dependencies.
  const place = name === 'Checkmark' ? MIRROR7011_HELP_MARK : of('cc.Sprite')._spriteFrame;
  const sprite = typeof place === 'number' ? document.dependencies[place]?.uuid : undefined;
  const { key: image } = of(MIRROR7011_SCRIPTS.helpImage);
  const { key: textKey } = of(MIRROR7011_SCRIPTS.helpText);
  const markup = components.get('cc.RichText');
  const text = markup ?? components.get('cc.Label');
  // The prefab counts y upwards, so y changes its sign and anchorY is turned round: 0.25 from
  // below becomes 0.75 from above. Children that can't be read are left out.
  return {
    name,
    x: axis(data._lpos, 1, 0),
    y: -axis(data._lpos, 2, 0),
    scaleX: axis(data._lscale, 1, 1),
    scaleY: axis(data._lscale, 2, 1),
    width: axis(box._contentSize, 1, 0),
    height: axis(box._contentSize, 2, 0),
    anchorX: axis(box._anchorPoint, 1, 0.5),
    anchorY: 1 - axis(box._anchorPoint, 2, 0.5),
    active: data._active !== false,
    children: prefabChildren(data).flatMap((child) => readNode(document, child) ?? []),
    markup: markup !== undefined,
    ...(sprite && { sprite }),
    ...(typeof image === 'number' && { image }),
    ...(typeof textKey === 'number' && { textKey }),
    ...(text && { text }),
  };
}
