import { assets } from '../../../../../engine/index';
import { sourcePack } from '../../../../src/numeric/source-packs';
import type { PymPackMeta } from '../pack-meta';
import { usePackageAccess } from '../package-access';
import { plainPackages } from '../plain-packages';
import { SELECTION_7001 } from '../selection-7001';
import { FIGURE_ATLAS, figureFile } from './figure';

/** What is loaded stays for the life of the program: every collection has addresses of its own. */
let collections = 0;

/** Resource name to what its file holds: JSON, or a function that gives bytes. */
type Files = Readonly<Record<string, unknown>>;

interface Extras {
  readonly files?: Files;
  readonly tables?: Readonly<Record<string, readonly object[]>>;
  readonly sheets?: readonly object[];
  readonly late?: PymPackMeta['late'];
}

/** Its figures are "Figure" and the game's symbols that lie in it. */
function skeleton(id: number, name: string): Files {
  const figures = ['Figure'];
  const labels = new Set<string>();
  for (const { art, sourceSymbol } of sourcePack(id).symbols) {
    if (art.type !== 'dragonbones' || art.config.dragonBonesName !== name) continue;
    const { moveLabelName: swim, dieLabelName, stoneLabelName } = sourceSymbol;
    figures.push(art.config.armatureName);
    for (const label of [swim, dieLabelName, stoneLabelName, ...[1, 2, 3].map((level) => `${swim}_LV${level}`)])
      labels.add(label);
  }
  return {
    [`${name}_ske_json`]: figureFile(figures, labels),
    [`${name}_tex_json`]: FIGURE_ATLAS.regions,
    [`${name}_tex_png`]: FIGURE_ATLAS.image,
  };
}

const skeletons = (id: number, names: readonly string[]): Files =>
  Object.assign({}, ...names.map((name) => skeleton(id, name)));

const symbolSkeletons = (id: number) =>
  sourcePack(id).symbols.flatMap(({ art }) => (art.type === 'dragonbones' ? art.config.dragonBonesName : []));

/** "Figure_ske_json" lies in "Figure_ske.json". */
export const fileOf = (resource: string): string => resource.replace(/_(?=[a-z0-9]+$)/, '.');

const inPage = typeof document !== 'undefined';

/** Node decodes no pictures: there they have a size and nothing else. */
class BlankBitmap {
  readonly width = 40;
  readonly height = 20;
  close(): void {}
}

/** For tests in Node that need no picture's colours. */
export function blankPictures(): void {
  Object.assign(globalThis, { ImageBitmap: BlankBitmap, createImageBitmap: async () => new BlankBitmap() });
  // What is drained shows an empty canvas, which takes a page.
  assets.drain = () => {};
}

/** Game packages in memory. Every armature is the same small figure; its picture can be seen only in a page. */
export class TinyPacks {
  version = 1;
  /** Resources that can't be read. */
  readonly missing = new Set<string>();
  private readonly base = `memory:${(collections += 1)}/`;
  private readonly contents = new Map<string, unknown>();

  constructor(extras: Extras = {}) {
    const fonts7001 = SELECTION_7001.fonts.map((name) => [`${name}_fnt`, { frames: {} }]);
    const fixed = SELECTION_7001.skeletons({ resources: {}, sheets: [], tables: {} });
    this.add(7001, { ...Object.fromEntries(fonts7001), ...skeletons(7001, [...symbolSkeletons(7001), ...fixed]) });
    const fish7003 = skeletons(7003, ['Figure', ...symbolSkeletons(7003)]);
    this.add(7003, { ...fish7003, Digits_fnt: { frames: {} }, ...extras.files }, extras);
    this.add(7004, skeletons(7004, ['Figure', ...symbolSkeletons(7004)]));
  }

  private add(id: number, files: Files, { tables, sheets = [], late = {} }: Extras = {}): void {
    for (const [name, content] of Object.entries(files))
      this.contents.set(`${this.base}${id}/${fileOf(name)}`, content);
    const resources = Object.fromEntries(Object.keys(files).map((name) => [name, fileOf(name)]));
    const meta = { resources, sheets, late, tables: { Pack: [{ id }], ...tables } };
    this.contents.set(`${this.base}${id}/dragon${id}/meta.json`, meta);
  }

  install(): void {
    if (!inPage) blankPictures();
    assets.source = { bytes: (url) => this.bytes(url) };
    usePackageAccess({ ...plainPackages(this.base), cacheKey: (game) => `${this.base}${game}:${this.version}` });
  }

  /** The next load reads the file anew, or doesn't find it. */
  lose(id: number, resource: string): void {
    const url = `${this.base}${id}/${fileOf(resource)}`;
    assets.release(url);
    this.missing.add(url);
  }

  private async bytes(url: string): Promise<ArrayBuffer> {
    const content = this.missing.has(url) ? undefined : this.contents.get(url);
    if (typeof content === 'function') return inPage ? content() : new ArrayBuffer(0);
    if (!content) throw new Error('MISSING');
    return new TextEncoder().encode(JSON.stringify(content)).buffer;
  }
}
