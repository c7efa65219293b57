/*
 * Reads the treasure bowls and the coin shadow from the package and shows their flat planes in the
 * scene. A bowl gets a model for each clip, and the plane effects are then placed by the bone pose
 * found in that same clip, so models and effects share one index, the level. M7011BowlFx shows one
 * level's effects at a time through a single actor, while M7011CoinShadows gives each coin its own
 * actor and tracks those still alive.
 */
import type { M7011DepthWorld } from '../../../../../client/src/depth';
import type { SceneNode } from '../../../../../engine/index';
import { MIRROR7011_ASSETS, type M7011AssetRef } from '../../../../src/mirror7011/art/asset';
import { MIRROR7011_BONES, MIRROR7011_CLIPS } from '../../../../src/mirror7011/art/symbols';
import {
  prefabChildren,
  prefabFields,
  prefabNode,
  prefabOverrideRows,
  prefabProperties,
  transform,
  type M7011Clip,
  type M7011KeyTrack,
  type M7011MeshPart,
  type M7011Model,
  type M7011Transform,
  type Point3,
} from '../../../../src/packages/model';
import type { AssetDocument } from '../../../../src/packages/model/asset-source';
import { componentsOf, nodesOf } from '../../../../src/packages/model/prefab/prefab';
import type { Fields } from '../../../../src/packages/model/records';
import { vector } from '../../../../src/packages/model/space/transform';
import type { Quaternion } from '../../../../src/packages/model/space/vector';
import { fail, requireValue } from '../../../../src/primitives';
import { carried } from '../carried';
import { M7011Actor, type ActorArt } from '../actor/M7011Actor';
import type { SpecialAssets } from '../boards/table-bonus';
import type { M7011Loader } from '../package/M7011Loader';
import { isExtra, nodeNamed } from '../package/prefab-nodes';
import { readPlanes } from './planes';

/** A bowl that fills with treasure, level by level. */
export interface M7011OwnedBowl {
  /**
   * The sum of the layer's and the anchor's local positions; rotation and scale on either node are
   * not taken into account.
   */
  readonly position: Point3;
  /**
   * One model for each entry of MIRROR7011_CLIPS.bowl, in that order, and effects follows the same
   * order.
   */
  readonly levels: readonly M7011Model[];
  /** The glow and the shadow at each level. */
  readonly effects: readonly M7011Model[];
}

/**
 * The name is part of two lookups: Blue reads the binding field juBaoBlue and the replacement
 * asset JuBaoPenBlue. The order here is the order of the bowls returned.
 */
const BOWLS = [
  { name: 'Blue', usual: MIRROR7011_ASSETS.bowlBlue },
  { name: 'Green', usual: MIRROR7011_ASSETS.bowlGreen },
] as const;

/** The blue one, and the green one. */
export async function readM7011OwnedBowls(loader: M7011Loader, assets: SpecialAssets): Promise<M7011OwnedBowl[]> {
  const document = await loader.prefab(MIRROR7011_ASSETS.bowls);
  const layer = nodeNamed(document, 'JuBaoPenLayer') ?? fail('M7011_SOURCE_BOWL_LAYER');
  // The component is recognised by carrying this field, not by its type.
  const binding = componentsOf(document, layer).find(({ data }) => 'juBaoBlue' in data)?.data;
  if (!binding) return fail('M7011_SOURCE_BOWL_LAYER');
  const origin = placeOf(layer);
  return Promise.all(
    BOWLS.map(async ({ name, usual }): Promise<M7011OwnedBowl> => {
      const anchor = prefabNode(document, binding[`juBao${name}`]);
      if (anchor?.kind !== 'cc.Node') return fail(`M7011_SOURCE_BOWL_ANCHOR:${name}`);
      const at = placeOf(anchor.data);
      // A replacement in the given assets wins over the usual bowl, and its effects are read from
      // the same prefab.
      const ref = assets[`JuBaoPen${name}`] ?? usual;
      const levels = await Promise.all(
        MIRROR7011_CLIPS.bowl.map(async (clip) => {
          const model = await loader.model(ref, { clip });
          // A level needs both a clip and a skinned part. The effects rely on this check when they
          // read the clip without testing it again.
          const isAlive = model.clip && model.parts.some(({ skin }) => skin);
          return isAlive ? model : fail(`M7011_SOURCE_BOWL_CLIP:${name}:${clip}`);
        }),
      );
      const position = { x: origin.x + at.x, y: origin.y + at.y, z: origin.z + at.z };
      return { position, levels, effects: await readBowlEffects(loader, ref, levels) };
    }),
  );
}

const placeOf = ({ _lpos }: Fields): Point3 => vector(_lpos) ?? fail('M7011_SOURCE_BOWL_POSITION');

const PLANES = 3;

/** The planes hang on a bone that stands still, in another place at each level. */
async function readBowlEffects(
  loader: M7011Loader,
  ref: M7011AssetRef,
  levels: readonly M7011Model[],
): Promise<M7011Model[]> {
  const document = await loader.prefab(ref);
  const root = prefabNode(document, document.instances[1])?.data;
  const imported = root && prefabNode(document, prefabChildren(root)[0])?.data;
  const bone = nodesOf(document).find(({ _name }) => _name === MIRROR7011_BONES.bowl);
  const extra = bone && childrenOf(document, bone).find(isExtra);
  if (!root || !imported || !extra) return fail(`M7011_SOURCE_BOWL_SHADER_NODES:${ref.path}`);
  const { fileId } = prefabFields(document, imported);
  // Override values are spread last, so they win over what the imported node says itself.
  const changed = { ...imported, ...prefabProperties(document, prefabOverrideRows(document, imported), fileId) };
  // When the imported node is the bone itself, the clip's pose already stands for its transform,
  // so adding it here would apply it twice. Otherwise the imported node lies between the bone and
  // the root and needs its own step.
  const outer = imported === bone ? [transform(root)] : [transform(changed), transform(root)];
  return Promise.all(
    levels.map(async ({ clip }) => {
      // Runs from the inside out: the extra node, the bone as this level's clip holds it, then the
      // nodes around it. Only the bone's step differs between levels.
      const chain = [transform(extra), idlePose(clip!), ...outer];
      const parts = await readPlanes(loader, ref, document, extra, chain);
      // Children that are no planes are dropped silently by readPlanes, so this count is what
      // reveals an incomplete bowl.
      requireValue(parts.length === PLANES, `M7011_SOURCE_BOWL_SHADER_PLANES:${ref.path}`);
      return { parts };
    }),
  );
}

const childrenOf = (document: AssetDocument, node: Fields): Fields[] =>
  prefabChildren(node).flatMap((raw): Fields[] => {
    const child = prefabNode(document, raw);
    return child ? [child.data] : [];
  });

/**
 * Takes the bone's pose from the clip, and fails unless position, rotation and scale all have a
 * track that holds still. The planes are placed once, so a moving bone would leave them behind.
 */
function idlePose({ tracks }: M7011Clip): M7011Transform {
  const { position, rotation, scale } = tracks.get(MIRROR7011_BONES.bowl) ?? {};
  if (!position || !rotation || !scale) return fail('M7011_SOURCE_BOWL_FX_IDLE');
  const [[x = 0, y = 0, z = 0], q, [sx = 1, sy = 1, sz = 1]] = [position, rotation, scale].map(constant) as [
    number[],
    number[],
    number[],
  ];
  return { p: { x, y, z }, q: q as unknown as Quaternion, s: { x: sx, y: sy, z: sz } };
}

/**
 * Compares each value with the same component of the first key. With width 3, the values 0, 1, 0,
 * 0, 1, 0 give 0, 1, 0, but a 2 in the fifth place differs from the 1 at index 1 and fails. The
 * comparison is exact, without tolerance.
 */
function constant({ values, width }: M7011KeyTrack): number[] {
  const stands = values.every((value, i) => value === values[i % width]);
  return stands ? Array.from(values.subarray(0, width)) : fail('M7011_SOURCE_BOWL_FX_DUMMY_TRACK');
}

/** Shows the glow and the shadow of a bowl. */
export class M7011BowlFx {
  private readonly actor: M7011Actor;
  /**
   * The level whose model the actor holds; 0 matches the model given to it in the constructor.
   */
  private level = 0;

  constructor(
    parent: SceneNode,
    private readonly art: ActorArt,
    private readonly levels: readonly M7011Model[],
    private readonly position: Point3,
    world?: M7011DepthWorld,
  ) {
    this.actor = new M7011Actor(art, levels[0] ?? { parts: [] }, world, false, 'bowl');
    parent.add(this.actor.node);
  }

  /** Once a frame. */
  draw(level: number, isEnabled: boolean): void {
    const { actor, levels } = this;
    if (actor.node.destroyed) return;
    actor.node.visible = isEnabled;
    const next = levels[level];
    // While disabled, the stored level stays as it was, so a change of level is caught up at the
    // next enabled draw. A level without a model keeps the former model and pose on show.
    if (!isEnabled || !next) return;
    if (level !== this.level) actor.setModel(next);
    this.level = level;
    // Repeated on each enabled draw, even at an unchanged level, because the place depends on
    // where the camera is now.
    actor.pose(carried(this.art.camera, this.position), 0);
  }

  dispose(): void {
    this.actor.dispose();
  }
}

// ── Coins ──────────────────────────────────────────────────────────────────────────────────────────────────────────

export type M7011CoinShadowArt = M7011Model & { readonly parts: readonly M7011MeshPart[] };

export async function readM7011CoinShadow(loader: M7011Loader, ref: M7011AssetRef): Promise<M7011CoinShadowArt> {
  const document = await loader.prefab(ref);
  const extra = nodesOf(document).find(isExtra) ?? fail('M7011_SOURCE_COIN_SHADOW');
  // The chain ends at the extra node, so the planes are relative to that node's parent, and the
  // coin's position is applied later through draw.
  const parts = await readPlanes(loader, ref, document, extra, [transform(extra)]);
  requireValue(parts.length > 0, 'M7011_SOURCE_COIN_SHADOW');
  return { parts };
}

/** The shadows of coins that fly. */
export class M7011CoinShadows {
  private readonly shadows = new Set<M7011Actor>();

  constructor(
    private readonly parent: SceneNode,
    private readonly art: ActorArt & { readonly coinShadow: M7011CoinShadowArt },
    private readonly world?: M7011DepthWorld,
  ) {}

  /** For one coin, which draws it where it is, turned by degrees about the upright axis. */
  add() {
    const actor = new M7011Actor(this.art, this.art.coinShadow, this.world);
    this.parent.add(actor.node);
    this.shadows.add(actor);
    return {
      draw: (position: Point3, yaw: number): void => actor.pose(position, yaw),
      dispose: (): void => {
        // Leaves the set first, so that disposing of the whole collection later does not reach
        // this actor again.
        this.shadows.delete(actor);
        actor.dispose();
      },
    };
  }

  dispose(): void {
    for (const actor of this.shadows) actor.dispose();
    this.shadows.clear();
  }
}
