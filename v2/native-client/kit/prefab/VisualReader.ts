/*
 * Turns a prefab's node tree into a flat list of pictures with their pose layers, and picks the
 * clips that will move them. A synchronous walk first records the nodes, parents before children,
 * each layer linked to the one above it. Sprites and self-starting clips are then requested
 * together, and only after that are motions chosen, node by node. Nodes and motions refer to each
 * other by path alone. The lists on the reader are never emptied, so one reader serves one read.
 */
import type { AssetRecord } from '../../../src/packages';
import { prefabChildren, prefabNode } from '../../../src/packages/model/prefab/prefab';
import { fieldsOf, list, numberOr, type Fields } from '../../../src/packages/model/records';
import type { PackageArt } from '../package/PackageArt';
import type { ClipArt, ClipClock } from '../picture/clip-art';
import type { FrameArt } from '../picture/frame-art';
import { PoseLayer } from './PoseLayer';
import { restPoseOf, component, linkedId, vector } from './values';
import type { VisualOptions } from './visual-options';

/** A picture as its node shows it. */
export interface VisualSprite {
  readonly art?: FrameArt;
  /** The size that the picture is stretched to; 0 leaves a side as it is. */
  readonly size: readonly number[];
  readonly anchor: readonly number[];
  readonly glows: boolean;
}

export interface VisualNode {
  readonly path: string;
  readonly layer: PoseLayer;
  readonly sprite?: VisualSprite;
}

/**
 * What the walk keeps of a node, so that its files can be asked for after the whole tree is known.
 */
interface FoundNode {
  readonly path: string;
  readonly layer: PoseLayer;
  readonly data: Fields;
  readonly sprite: Fields | undefined;
}

/** A clip and the node that plays it. */
export interface VisualMotion {
  readonly path: string;
  readonly clip: ClipArt;
  readonly clock: ClipClock;
}

const SIZE_OF_ITS_OWN = 0;
const ADDED_LIGHT = 1;

/**
 * An empty side adds no slash: the root's path is '', so its child "fish" is "fish" and not
 * "/fish". Siblings of the same name share a path.
 */
export const joinPath = (path: string, more: string): string => (path && more ? `${path}/${more}` : path || more);

/** Gathers a prefab's nodes in the order in which they are drawn, and the clips that move them. */
export class VisualReader {
  private readonly found: FoundNode[] = [];
  readonly motions: VisualMotion[] = [];
  /** The clip that was asked for. */
  main: ClipArt | undefined;
  /**
   * Resolved instances, not the raw references to them, so that a node reached twice is taken once
   * and a circle ends.
   */
  private readonly seen = new Set<unknown>();

  constructor(
    private readonly source: PackageArt,
    private readonly document: AssetRecord,
    private readonly options: VisualOptions,
  ) {}

  /** Asks for all files together: each costs a journey. */
  async read(root: unknown): Promise<VisualNode[]> {
    this.visit(root);
    // These clips are requested here only so that they load alongside the sprites. Their results
    // are not kept: readMotions asks for the same ids again.
    const clips = this.found.flatMap(({ data }) => this.ownClip(data) ?? []);
    const [nodes] = await Promise.all([
      Promise.all(this.found.map((node) => this.readNode(node))),
      ...clips.map((id) => this.source.clipOrGap(id)),
    ]);
    // One after the other on purpose: readMotions looks at main to decide whether to go on
    // searching, and motions must follow the order of the nodes, not that in which files arrive.
    for (const { data, path } of this.found) await this.readMotions(data, path);
    return nodes;
  }

  private visit(raw: unknown, path = '', above?: PoseLayer): void {
    const node = prefabNode(this.document, raw);
    const instance = this.document.resolve(raw);
    if (node?.kind !== 'cc.Node' || this.seen.has(instance)) return;
    this.seen.add(instance);
    // A switched-off node takes all below it along, unless its path is listed in activate. The
    // root has nothing above it and is shown even when switched off.
    if (above && node.data._active === false && !this.options.activate?.includes(path)) return;

    const sprite = component(this.document, node.data, 'cc.Sprite');
    const layer = this.layerOf(node.data, sprite, above);
    this.found.push({ path, layer, data: node.data, sprite });
    for (const child of prefabChildren(node.data)) {
      const name = prefabNode(this.document, child)?.data._name;
      // A child without a name has no path, so it is left out with everything below it.
      if (typeof name === 'string') this.visit(child, joinPath(path, name), layer);
    }
  }

  private async readNode({ path, layer, data, sprite }: FoundNode): Promise<VisualNode> {
    return { path, layer, ...(sprite && { sprite: await this.readSprite(data, sprite, path) }) };
  }

  private layerOf(node: Fields, sprite: Fields | undefined, above: PoseLayer | undefined): PoseLayer {
    const rest = restPoseOf(this.document, node, sprite);
    // Only the root's place is set to 0, 0; its turn, size, opacity and colour stay.
    return new PoseLayer(above, !above && this.options.centerRoot ? { ...rest, x: 0, y: 0 } : rest);
  }

  /** Clips without a container have no curves, and no name that could be asked for. */
  private readonly isStored = (clip: string): boolean => this.source.animationFile(clip) !== undefined;

  /** The clip that a node begins by itself. */
  private ownClip(node: Fields): string | undefined {
    const player = component(this.document, node, 'cc.Animation');
    const own = player?.playOnLoad === true ? linkedId(this.document, player._defaultClip) : undefined;
    return own && this.isStored(own) ? own : undefined;
  }

  /** A node plays what is asked of it, and besides the clip that it begins by itself. */
  private async readMotions(node: Fields, path: string): Promise<void> {
    const player = component(this.document, node, 'cc.Animation');
    if (!player) return;
    const { motion, loop = true, attachedClips = [], loopingClips = [] } = this.options;
    const own = this.ownClip(node);
    // Without names to look for, only the node's own clip is read. Once main is found, motion
    // alone no longer opens the lists of later nodes.
    const isSearched = (motion && !this.main) || attachedClips.length > 0 || loopingClips.length > 0;
    const listed = isSearched ? list(player._clips).flatMap((place) => linkedId(this.document, place) ?? []) : [];
    // The set keeps a clip that is both listed and the node's own from playing twice.
    const stored = [...new Set([...listed.filter(this.isStored), ...(own ? [own] : [])])];
    const clips = await Promise.all(stored.map((id) => this.source.clipOrGap(id)));
    for (const [i, clip] of clips.entries()) {
      // A gap is skipped here and not filtered out beforehand, since stored[i] must still be the
      // id of clips[i].
      if (!clip) continue;
      const name = clip.name ?? '';
      // The order of the cases decides: motion comes before the lists, and a clip in attachedClips
      // plays once even if the node begins it by itself. If several clips bear the motion's name,
      // all that are read play and the last becomes main.
      if (name === motion) {
        this.main = clip;
        this.play(path, clip, loop);
      } else if (attachedClips.includes(name)) this.play(path, clip, false);
      else if (loopingClips.includes(name) || stored[i] === own) this.play(path, clip, true);
    }
  }

  private play(path: string, clip: ClipArt, loop: boolean): void {
    this.motions.push({ path, clip, clock: { duration: clip.duration, speed: clip.speed, loop } });
  }

  private async readSprite(node: Fields, sprite: Fields, path: string): Promise<VisualSprite> {
    const box = component(this.document, node, 'cc.UITransform');
    const isStretched = sprite._sizeMode === SIZE_OF_ITS_OWN;
    return {
      art: await this.readFrame(sprite, path),
      size: isStretched ? vector(box?._contentSize, [0, 0]) : [0, 0],
      anchor: vector(box?._anchorPoint, [0.5, 0.5]),
      glows: sprite._dstBlendFactor === ADDED_LIGHT || (await this.hasAddingMaterial(sprite)),
    };
  }

  /** Some sprites leave it to a material of their own how they are laid over what is behind them. */
  private async hasAddingMaterial(sprite: Fields): Promise<boolean> {
    // The material's _techIdx picks the blend state, the first where it gives no number, and only
    // that state's first target counts.
    const id = linkedId(this.document, sprite._customMaterial);
    const record = id && (await this.source.optional(`material ${id}`, this.source.read(id, this.options.bundle)));
    const material = record ? record.fields(0)?.data : undefined;
    const state = list(material?._states)[numberOr(material?._techIdx, 0)];
    const [target] = list(fieldsOf(fieldsOf(state).blendState).targets);
    return fieldsOf(target).blendDst === ADDED_LIGHT;
  }

  private async readFrame(sprite: Fields, path: string): Promise<FrameArt | undefined> {
    const { sourceFrames, optionalLayers } = this.options;
    const standIn = sourceFrames?.[path];
    const id = linkedId(this.document, sprite._spriteFrame);
    if (!id) return standIn === undefined ? undefined : this.source.frame(standIn);
    // A path in sourceFrames uses frameUuid, whose failure leads to the named frame. Other paths
    // use frameOrGap, and an error there is swallowed only for optionalLayers. The await is
    // needed: a promise returned bare would reject outside this try.
    try {
      return await (standIn === undefined ? this.source.frameOrGap(id) : this.source.frameUuid(id));
    } catch (error) {
      if (standIn !== undefined) return this.source.frame(standIn);
      if (optionalLayers?.includes(path)) return undefined;
      throw error;
    }
  }
}
