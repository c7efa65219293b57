/*
 * Finds the clip that a model job asks for, the rig that the clip moves and the curves that play
 * by themselves. The clip from `readClip` goes into `bindSkin` with a mesh node, which adds the
 * rig and the root's placement to make one binding. Reads that pass through `orGap` turn an error
 * into a line of `gaps` and an undefined result, so the model can be shown without the motion.
 */
import type { AssetDocument, BinaryLoader, OriginalAssetRef, OriginalAssetSource } from '../asset-source';
import type { M7011SkinBinding } from '../mesh/decode';
import { readM7011Clip, type M7011Clip } from '../motion/clip';
import { readM7011Rig, type M7011Rig } from '../motion/rig';
import { once } from '../once';
import type { Point3 } from '../space/vector';
import { readAutoplay, type Autoplay } from './autoplay';
import { meshNodes, type MeshNode } from './mesh-nodes';
import type { ModelJob } from './model-job';

/** A skeleton may be described by one of the first nested prefabs alone. */
const SEARCHED = 2;

/** Reads what moves models. What fails here leaves a gap and no more. */
export class AnimationReader {
  /** One line for each animation that is missing or broken. */
  readonly gaps: string[] = [];
  private readonly clips = new Map<string, Promise<M7011Clip>>();

  /** With `sourceSampleRate` clips keep their own rate. */
  constructor(
    private readonly source: OriginalAssetSource,
    private readonly readBinary: BinaryLoader,
    private readonly sourceSampleRate: boolean,
  ) {}

  async readClip({ ref, options, prefab, document, nested }: ModelJob): Promise<M7011Clip | undefined> {
    const { source } = this;
    const wanted = options.clipName?.toLowerCase();
    // Asking for no clip is not a gap. Without this return, a dependency that has no name would
    // also give undefined below and count as a match.
    if (wanted === undefined) return undefined;
    const findIn = ({ dependencies }: AssetDocument) =>
      dependencies.find(({ uuid }) => {
        const name = source.hasAsset(uuid, 'cc.AnimationClip') ? source.assetName?.(uuid) : undefined;
        // Only the last part of the name is compared, in lower case: 'animation/Beat' answers to
        // 'beat'.
        return name?.split('/').at(-1)!.toLowerCase() === wanted;
      })?.uuid;
    let id = findIn(prefab) ?? findIn(document);
    // Nested prefabs are searched only if the job has no separate document. Once an id is found,
    // `??=` reads no further prefab.
    if (!id && document === prefab)
      for (const each of nested.slice(0, SEARCHED)) id ??= findIn(await source.read(each, ref.bundle));
    const file = id && source.animationFile?.(id, ref.bundle);
    if (!file) {
      this.gaps.push(`${ref.path} clip missing ${wanted}`);
      return undefined;
    }
    const pending = once(this.clips, file, async () => {
      const { sampleRate, ...clip } = readM7011Clip(await this.readBinary(file));
      return this.sourceSampleRate && sampleRate !== undefined ? { ...clip, sampleRate } : clip;
    });
    // The gap is noted outside the shared read, so each model that asks for a broken clip gets a
    // line with its own path.
    return this.orGap(pending, `${ref.path} `);
  }

  readAutoplay(ref: OriginalAssetRef): Promise<Autoplay | undefined> {
    return this.orGap(readAutoplay(this.source, this.readBinary, ref), `${ref.path} autoplay: `);
  }

  async bindSkin(job: ModelJob, node: MeshNode, clip: M7011Clip | undefined): Promise<M7011SkinBinding | undefined> {
    if (!clip?.tracks.size || !node.skeleton) return undefined;
    const { options, root, scale, ref } = job;
    const rig = await this.orGap(this.readRig(job, node, node.skeleton), `${ref.path} `);
    // Sizes the root's place and scale but leaves its turn alone: a root at (10, 0, 0) under a
    // scale of 10 gives a base at (100, 0, 0).
    const by = ({ x, y, z }: Point3): Point3 => ({ x: x * scale.s.x, y: y * scale.s.y, z: z * scale.s.z });
    const base = { p: by(root.p), q: root.q, s: by(root.s) };
    const { includeSkinRoot: includeRoot, globalJoints } = options;
    return rig && { rig, clip, base, includeRoot, globalJoints };
  }

  private async readRig(job: ModelJob, node: MeshNode, skeletonId: string): Promise<M7011Rig> {
    const { source } = this;
    const { document, prefab, nested, ref } = job;
    const skeleton = await source.read(skeletonId, ref.bundle);
    try {
      return readM7011Rig(document, skeleton, node.skinRoot);
    } catch (failure) {
      for (const id of document === prefab ? nested.slice(0, SEARCHED) : []) {
        // A nested prefab that fails is passed over, so that the next one gets its try.
        const rig = await this.readNestedRig(id, skeletonId, skeleton, ref).catch(() => undefined);
        if (rig) return rig;
      }
      // The first failure is the one reported, as it concerns the model's own document.
      throw failure;
    }
  }

  private async readNestedRig(id: string, skeletonId: string, skeleton: AssetDocument, { bundle }: OriginalAssetRef) {
    const inner = await this.source.read(id, bundle);
    // The skin root belongs to the document it was read from, so the nested prefab's own node with
    // the same skeleton has to supply it.
    const same = meshNodes(inner).find((each) => each.skeleton === skeletonId);
    return same && readM7011Rig(inner, skeleton, same.skinRoot);
  }

  private async orGap<Value>(pending: Promise<Value>, where: string): Promise<Value | undefined> {
    try {
      // The `await` is needed: a promise returned as it is would reject past this catch.
      return await pending;
    } catch (error) {
      this.gaps.push(where + (error instanceof Error ? error.message : String(error)));
      return undefined;
    }
  }
}
