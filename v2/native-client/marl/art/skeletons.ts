/*
 * Loads skeletons and starts them on rebuilt nodes. The shelf keeps the decoded data and the
 * measured sizes as promises, so requests for the same reference share one load, while each actor
 * is a new object on top of that data. playIdle picks the animations, starts the first and
 * registers a function that moves the actor on and, where there are several, changes between them.
 */
import type { SceneNode } from '../../../../engine/index';
import { list, numberOr } from '../../../src/packages/model/records';
import type { Fields } from '../../../src/primitives';
import { readOnce } from '../../kit/package/read-once';
import { decodeVexaSpine38, skeletonBounds, VexaSpine38, type DecodedSkeleton } from '../../kit/skeleton';
import { componentsOf, refOf, type AssetRef, type Rows } from '../package/rows';
import type { MarlVexaArt } from './MarlVexaArt';

interface Size {
  readonly width: number;
  readonly height: number;
}

/** The skeletons of a game, each read once. */
export class SkeletonShelf {
  private readonly loads = new Map<AssetRef, Promise<DecodedSkeleton>>();
  private readonly sizes = new Map<string, Promise<Size>>();

  constructor(private readonly art: MarlVexaArt) {}

  /** Gives a maker of actors. `isPrefab`: the reference is to a prefab that shows the skeleton. */
  async prepare(ref: AssetRef, isPrefab: boolean): Promise<() => VexaSpine38> {
    const skeleton = await this.load(ref, isPrefab);
    // The data is already loaded here, so making an actor needs no waiting.
    return () => new VexaSpine38(skeleton);
  }

  /** How much room it takes while it plays: many skeletons don't say. */
  designSize(ref: AssetRef, animation?: string): Promise<Size> {
    // The size depends on the animation too, so both form the key; a missing name and an empty one
    // share an entry.
    const key = `${ref}|${animation ?? ''}`;
    return readOnce(this.sizes, key, async () => skeletonBounds(await this.load(ref, false), animation));
  }

  private load(ref: AssetRef, isPrefab: boolean): Promise<DecodedSkeleton> {
    const { assets } = this.art;
    return readOnce(this.loads, ref, async () => {
      const { json, atlas, pages } = await assets.spine(isPrefab ? await assets.prefabSpine(ref) : ref);
      // The decoder finds textures by page name, so each is paired with its name before the map is
      // made.
      const textures = await Promise.all(
        pages.map(async ({ name, image }) => [name, await this.art.texture(image)] as const),
      );
      return decodeVexaSpine38(json, atlas, new Map(textures));
    });
  }
}

/**
 * The least time in seconds that one turn lasts. It also keeps the loop in inTurns from running
 * forever on an animation of length 0.
 */
const SHORTEST = 0.2;

/** Shows a rebuilt node's skeleton with the animation that it is given, or with its idle ones in turn. */
export async function playIdle(
  art: MarlVexaArt,
  rows: Rows,
  source: Fields,
  dest: SceneNode,
  component: Fields,
): Promise<void> {
  const ref = refOf(component._N$skeletonData);
  if (ref === undefined) return;
  try {
    const actor = await art.spine(ref);
    dest.add(actor.node);
    const given = component._N$defaultAnimation || component.defaultAnimation || component._animationName;
    // Names that the skeleton doesn't have are dropped, so a wrong default falls back to the idle
    // list.
    const names = [given, ...idleList(rows, source)].map(String).filter((name) => actor.has(name));
    // If the given animation exists, it plays alone. With "idle" given and found, the turns are
    // just "idle"; if it isn't found and the list holds "a" and "b", they are "a" and "b".
    const turns = names[0] === given ? names.slice(0, 1) : names;
    if (turns.length === 0) {
      console.warn('[tidewyn] marl skeleton animation missing', dest.name, given, actor.animations().join('/'));
      return;
    }
    const loops = (component.loop ?? component._N$loop) !== false;
    // With several turns the first plays only once, since inTurns starts the next one when its
    // time is up.
    actor.play(turns[0]!, loops && turns.length === 1);
    art.sceneAnimations.push({ node: actor.node, advance: inTurns(actor, turns, loops && turns.length > 1) });
  } catch (error) {
    console.warn('[tidewyn] marl skeleton skipped', dest.name, ref, error);
  }
}

/**
 * Any component of the node may carry the list; the first with a usable name in it is taken.
 */
const idleList = (rows: Rows, source: Fields): unknown[] =>
  componentsOf(rows, source)
    .map(({ idleList: names }) => list(names).filter((name) => typeof name === 'string' && name))
    .find((names) => names.length > 0) ?? [];

function inTurns(actor: VexaSpine38, names: readonly string[], changes: boolean): (seconds: number) => void {
  const lasts = (name: string) => Math.max(SHORTEST, numberOr(actor.duration(name), 0));
  let index = 0;
  let left = lasts(names[0]!);
  return (seconds) => {
    if (changes) {
      // Time left over goes into the next turn. With 0.1 left, a step of 0.3 gives -0.2; if the
      // next lasts 1, 0.8 of it remains. A long step may pass several turns.
      for (left -= seconds; left <= 0; left += lasts(names[index]!)) {
        index = (index + 1) % names.length;
        actor.play(names[index]!, false, true);
      }
    }
    // Runs after a change, so the new animation moves on in this same step.
    actor.tick(seconds);
  };
}
