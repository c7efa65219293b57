/*
 * Paints a node tree at one moment of its clips. First the clips of all animated nodes are sampled
 * into maps of changed values, keyed by node and then by path below that node. Then the tree is
 * walked from the root down, and each node prefers a changed value to its stored one. Every node
 * paints its sprite, its label and then its children. Source images are kept between calls.
 */
import { readFileSync } from 'node:fs';
import { Image } from '@napi-rs/canvas';
import { sampleVoskChannel, lastKeyAt, type AssetRecord, type Clip } from '../../../v2/src/packages';
import { apart, caption, picture, type Canvas, type Pen } from '../../kit';
import type { OpenedBundle } from './opened';

type Fields = Readonly<Record<string, unknown>>;

/** What clips have changed, by node path. */
type Changes = Map<string, Map<string, number | string | null>>;

/**
 * Anything that is not an array counts as empty, so callers need not check for absent fields.
 */
const list = (value: unknown): readonly unknown[] => (Array.isArray(value) ? value : []);
/**
 * The first entry of a stored array does not belong to the value and is dropped: [t, 10, 20] gives
 * [10, 20].
 */
const numbers = (value: unknown, fallback: readonly number[]) =>
  (Array.isArray(value) ? value.slice(1) : fallback) as number[];

/** Draws prefabs and scenes from the files of a bundle, as the game's engine shows them. */
export class PreviewStage {
  private readonly images = new Map<string, Image>();

  constructor(private readonly bundle: OpenedBundle) {}

  /** The names of the clips that some node of it knows. */
  clipsOf(record: AssetRecord): string[] {
    // A set, because several nodes may know a clip of the same name.
    const found = new Set<string>();
    for (const { clips } of this.players(record)) for (const clip of clips) if (clip.name) found.add(clip.name);
    return [...found];
  }

  /**
   * Goes through the instances of the record rather than down the tree, so it also finds animated
   * nodes that are inactive.
   */
  private *players(record: AssetRecord): Generator<{ raw: unknown; clips: Clip[] }> {
    for (const raw of record.instances) {
      const node = record.fields(raw);
      if (node?.kind !== 'cc.Node') continue;
      const animation = this.component(record, node.data, 'cc.Animation');
      if (!animation) continue;
      // The list holds positions among the record's dependencies, not ids.
      const clips = list(animation._clips).map((at) => this.bundle.clip(record.dependencies[at as number]!.uuid));
      yield { raw, clips };
    }
  }

  private component(record: AssetRecord, node: Fields, kind: string): Fields | undefined {
    return list(node._components)
      .map((raw) => record.fields(raw))
      .find((each) => each?.kind === kind)?.data;
  }

  /** Draws a tree from one of its nodes on, with the clip of that name and those that play by themselves. */
  draw(pen: Pen, record: AssetRecord, root: unknown, motion: string | undefined, seconds: number): void {
    // Filled completely before anything is painted, since a clip on one node can change nodes far
    // below it. The keys are resolved instances, and node() resolves its references the same way
    // to find them.
    const changes = new Map<unknown, Changes>();
    for (const { raw, clips } of this.players(record)) {
      const animation = this.component(record, record.fields(raw)!.data, 'cc.Animation')!;
      // The named clip wins. A node that does not know it plays its first clip if it is set to
      // play on load, and otherwise keeps its stored values.
      const clip = clips.find(({ name }) => name === motion) ?? (animation.playOnLoad ? clips[0] : undefined);
      if (clip) changes.set(record.resolve(raw), sampled(clip, seconds));
    }
    this.node(pen, record, root, changes, [], true);
  }

  private node(
    pen: Pen,
    record: AssetRecord,
    raw: unknown,
    all: ReadonlyMap<unknown, Changes>,
    above: readonly { changes: Changes; path: string }[],
    isRoot = false,
  ): void {
    const node = record.fields(raw)!.data;
    // An inactive root is painted all the same; otherwise a prefab that starts hidden would give
    // an empty picture.
    if (node._active === false && !isRoot) return;
    const own = all.get(record.resolve(raw));
    // Adds this node's own clip with an empty path, behind those of the nodes above it.
    const reached = [...above, ...(own ? [{ changes: own, path: '' }] : [])];
    const change = (what: string) => {
      // Searches backwards, so the nearest animated node wins. Only undefined moves on to the next
      // one; null is a real value and is returned.
      for (const { changes, path } of reached.toReversed()) {
        const value = changes.get(path)?.get(what);
        if (value !== undefined) return value;
      }
      return undefined;
    };
    const number = (what: string, fallback: number) => (change(what) as number | undefined) ?? fallback;
    // The root's stored place is ignored so that it lands where the caller put the pen. A clip can
    // still move it.
    const [x = 0, y = 0] = isRoot ? [0, 0] : numbers(node._lpos, [0, 0]);
    const [scaleX = 1, scaleY = 1] = numbers(node._lscale, [1, 1]);
    const opacity = this.component(record, node, 'cc.UIOpacity')?._opacity as number | undefined;
    apart(pen, () => {
      // Heights grow upwards in the nodes but downwards on the canvas, so y and the angle change
      // sign: a node at y -190 is painted 190 below its parent's origin.
      pen.translate(number('position0', x), -number('position1', y));
      pen.rotate((-number('eulerAngles2', numbers(node._euler, [0, 0, 0])[2] ?? 0) * Math.PI) / 180);
      pen.scale(number('scale0', scaleX), number('scale1', scaleY));
      // Multiplied into what the parent left, so opacity passes down: 128 inside 128 leaves about
      // a quarter.
      pen.globalAlpha *= Math.max(0, number('opacity0', opacity ?? 255)) / 255;
      // The children would inherit zero, so the whole branch can be skipped.
      if (pen.globalAlpha <= 0) return;
      this.sprite(pen, record, node, change('frame') as string | null | undefined);
      this.label(pen, record, node);
      for (const child of list(node._children)) {
        const name = record.fields(child)!.data._name as string;
        // Lengthens each path by the child's name, so a clip two levels up finds its node under a
        // path like Wheel/Ring. The animated node's own empty path becomes just the name, without
        // a slash.
        const below = reached.map(({ changes, path }) => ({ changes, path: path ? `${path}/${name}` : name }));
        this.node(pen, record, child, all, below);
      }
    });
  }

  private sprite(pen: Pen, record: AssetRecord, node: Fields, changed: string | null | undefined): void {
    const sprite = this.component(record, node, 'cc.Sprite');
    const link = sprite?._spriteFrame;
    // The stored link is used only if no clip speaks about the frame. A clip that sets it to null
    // leaves the sprite without a picture.
    const id = changed === undefined && typeof link === 'number' ? record.dependencies[link]!.uuid : changed;
    if (!sprite || !id) return;
    const { image, rect, offset, originalSize } = this.bundle.frame(id);
    // Only size mode 0 takes the size from the node's UITransform; the others show the frame at
    // its original size.
    const size = sprite._sizeMode === 0 ? this.component(record, node, 'cc.UITransform')?._contentSize : undefined;
    const [w, h] = numbers(size, [originalSize.width, originalSize.height]) as [number, number];
    // Measured against the original size, not the trimmed rectangle, so the trimmed margins
    // stretch along with the picture.
    const [stretchX, stretchY] = [w / originalSize.width, h / originalSize.height];
    apart(pen, () => {
      pen.scale(stretchX, stretchY);
      if (sprite._dstBlendFactor === 1) pen.globalCompositeOperation = 'lighter';
      // The offset leads from the middle of the original picture to the middle of the trimmed
      // part, with y upwards. A part of 40 by 20 with offset (5, 10) starts at -15, -20.
      const [left, top] = [offset.x - rect.width / 2, -offset.y - rect.height / 2];
      const drawn = this.tinted(image, rect, numbers(sprite._color, [0xffffffff])[0]!);
      pen.drawImage(drawn, left, top);
    });
  }

  private tinted(
    file: string,
    { x, y, width, height }: { x: number; y: number; width: number; height: number },
    rgba: number,
  ): Canvas {
    let image = this.images.get(file);
    if (!image) {
      this.images.set(file, (image = new Image()));
      image.src = readFileSync(file);
    }
    return picture(width, height, (pen) => {
      pen.drawImage(image, x, y, width, height, 0, 0, width, height);
      // Only the three colour bytes are compared: white needs no tint, and the highest byte is
      // ignored.
      if ((rgba & 0xffffff) === 0xffffff) return;
      // The fill below also colours the transparent pixels. This untinted copy is laid over it
      // with destination-in, which brings back the old transparency.
      const cut = picture(width, height, (own) => own.drawImage(pen.canvas, 0, 0));
      pen.globalCompositeOperation = 'multiply';
      // Red is in the lowest byte: 0xff0000ff becomes rgb(255 0 0).
      pen.fillStyle = `rgb(${rgba & 255} ${(rgba >> 8) & 255} ${(rgba >> 16) & 255})`;
      pen.fillRect(0, 0, width, height);
      pen.globalCompositeOperation = 'destination-in';
      pen.drawImage(cut, 0, 0);
    });
  }

  private label(pen: Pen, record: AssetRecord, node: Fields): void {
    const label = this.component(record, node, 'cc.Label');
    if (label?._string)
      caption(pen, label._string as string, 0, 0, { size: label._fontSize as number, fill: ['#ffe278'] });
  }
}

function sampled({ duration, wrapMode, frames, channels }: Clip, seconds: number): Changes {
  // Mode 2 starts over: a clip of 3 seconds asked for second 4 is read at 1. In other modes the
  // time stops at the end of the clip.
  const at = wrapMode === 2 ? seconds % duration : Math.min(seconds, duration);
  const changes: Changes = new Map();
  const set = (path: string, what: string, value: number | string | null) => {
    if (!changes.has(path)) changes.set(path, new Map());
    changes.get(path)!.set(what, value);
  };
  for (const { path, keys } of frames) {
    const key = keys[lastKeyAt(keys, at)];
    // Where no key is found for this time, nothing is set and the node keeps its stored picture.
    if (key) set(path, 'frame', key.frame);
  }
  for (const [path, own] of channels ?? [])
    for (const { property, component, keys } of own) set(path, `${property}${component}`, sampleVoskChannel(keys, at));
  return changes;
}
