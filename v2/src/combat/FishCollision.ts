import type {
  FishAnimation,
  FishCollider,
  FishCollisionAlias,
  FishCollisionPrefab,
  FishCollisionProfile,
} from '../records/fish-collision';
import { dragonBound } from './dragon-geometry';
import { FISHING_FISH_COLLISION_CATALOG } from './fishingFishCollisionCatalog';

/** Radius of a fish that nobody knows. */
const UNKNOWN_BODY = 38;

const GROUP = {
  sourcePrefab: 'group: no direct body',
  drawWidth: 0,
  drawHeight: 0,
  anchorX: 0.5,
  anchorY: 0.5,
  trimmed: true,
  nodes: [],
  colliders: [],
  animations: [],
  excluded: false,
};

type Catalog = typeof FISHING_FISH_COLLISION_CATALOG;

/** The collision lookups over a catalogue. What they find is worked out once a key and kept. */
export function fishCollisions({ prefabs, aliases }: Pick<Catalog, 'prefabs' | 'aliases'>) {
  const profiles = new Map<string, FishCollisionProfile | undefined>();
  const radii = new Map<string, number>();

  /** "7", "fish7" and "fish_007" name prefab 7 where no alias says otherwise. */
  function byNumber(key: string): FishCollisionAlias | undefined {
    const digits = /^(?:fish_?)?(\d+)$/.exec(key)?.[1];
    const countType = Number(digits);
    return digits && prefabs.has(countType) ? { countType, sharpScale: 1, turn: 0, checkToward: 1 } : undefined;
  }

  function build(key: string): FishCollisionProfile | undefined {
    const alias = aliases.get(key) ?? byNumber(key);
    if (!alias) return undefined;
    const prefab = prefabs.get(alias.countType);
    if (prefab) return { ...prefab, ...alias, key };
    return alias.countType === 0 ? { ...alias, ...GROUP, key } : undefined;
  }

  function profile(key: string | number): FishCollisionProfile | undefined {
    const name = String(key);
    if (!profiles.has(name)) profiles.set(name, build(name));
    return profiles.get(name);
  }

  /** Radius of the circle around a fish that holds its body in every pose of its clip; nothing without a profile. */
  function bound(key: string | number, scale?: number): number | undefined {
    const found = profile(key);
    if (!found) return undefined;
    if (found.excluded || found.colliders.length === 0) return 0;
    const clip = `${found.countType}:${found.clipName ?? ''}`;
    let radius = radii.get(clip);
    if (radius === undefined) radii.set(clip, (radius = bodyRadius(found, found.clipName)));
    return radius * Math.abs(scale ?? found.sharpScale);
  }

  return { profile, bound };
}

const { profile, bound } = fishCollisions(FISHING_FISH_COLLISION_CATALOG);
export const fishCollisionProfile = profile;
export const fishCollisionBound = bound;

/** The body radius of any fish in a battle. */
export function fishBodyBound(fish: { species?: string; key?: string; visualScale?: number }): number {
  const name = fish.species ?? fish.key ?? '';
  return dragonBound(name, fish.visualScale) ?? bound(name, fish.visualScale) ?? UNKNOWN_BODY;
}

function bodyRadius({ nodes, colliders, animations }: FishCollisionPrefab, clipName?: string): number {
  const extremes = widestPoses(nodes, animations, clipName);
  let radius = 0;
  for (const collider of colliders) {
    if (!collider.enabled) continue;
    let reach = Math.hypot(collider.offset.x, collider.offset.y) + extent(collider);
    for (let index = collider.node; index !== -1; index = nodes[index]!.parent) {
      const { scaleX, scaleY, parent } = nodes[index]!;
      const widest = extremes[index]!;
      // Of the root only the growth counts: its place is the fish's own, and so is its authored scale.
      if (parent === -1)
        reach *= Math.max(widest.scaleX / (Math.abs(scaleX) || 1), widest.scaleY / (Math.abs(scaleY) || 1));
      else reach = reach * Math.max(widest.scaleX, widest.scaleY) + Math.hypot(widest.x, widest.y);
    }
    radius = Math.max(radius, reach);
  }
  return radius;
}

function extent(collider: FishCollider): number {
  if (collider.kind === 'circle') return collider.radius;
  if (collider.kind === 'box') return Math.hypot(collider.width, collider.height) / 2;
  return Math.max(0, ...collider.points.map(({ x, y }) => Math.hypot(x, y)));
}

/** How far each node is ever moved and scaled, by its own layout or by the clip that plays. */
function widestPoses(
  nodes: FishCollisionPrefab['nodes'],
  animations: readonly FishAnimation[],
  clipName?: string,
): { x: number; y: number; scaleX: number; scaleY: number }[] {
  const widest = nodes.map(({ x, y, scaleX, scaleY }) => ({
    x: Math.abs(x),
    y: Math.abs(y),
    scaleX: Math.abs(scaleX),
    scaleY: Math.abs(scaleY),
  }));
  for (const { clips, defaultClip, firstClip } of animations) {
    const name = clipName && Object.hasOwn(clips, clipName) ? clipName : (defaultClip ?? firstClip ?? '');
    for (const { node, props } of clips[name]?.tracks ?? []) {
      const pose = widest[node];
      if (!pose) continue;
      const most = (prop: string, least: number) =>
        Math.max(least, ...(props[prop] ?? []).map(({ value }) => Math.abs(value)));
      pose.x = most('x', pose.x);
      pose.y = most('y', pose.y);
      pose.scaleX = most('scaleX', pose.scaleX);
      pose.scaleY = most('scaleY', pose.scaleY);
      if (props.scale?.length) pose.scaleX = pose.scaleY = most('scale', Math.max(pose.scaleX, pose.scaleY));
    }
  }
  return widest;
}
