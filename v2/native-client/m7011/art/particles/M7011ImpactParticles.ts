/*
 * Loads a net and a companion emitter for one of two weapons from a single prefab, and plays both
 * together at a hit. Reading refuses a companion whose nodes or settings differ from what is
 * expected, so a burst does not check them again. Each burst has its own node and its own step
 * clock, while the art is shared between bursts. The caller drives a burst by calling draw with
 * the time since it began, until draw destroys the node.
 */
import { m7011ImpactMaterial, M7011Net, type M7011DepthWorld } from '../../../../../client/src/depth';
import { SceneNode, type Texture } from '../../../../../engine/index';
import type { M7011AssetRef } from '../../../../src/mirror7011/art/asset';
import {
  readM7011Net,
  transform,
  type M7011Camera,
  type M7011NetArt,
  type Point3,
} from '../../../../src/packages/model';
import type { AssetDocument } from '../../../../src/packages/model/asset-source';
import { componentsOf, prefabNode } from '../../../../src/packages/model/prefab/prefab';
import { fail, requireValue } from '../../../../src/primitives';
import type { M7011Loader } from '../package/M7011Loader';
import { isExtra, nodeNamed, parentOf } from '../package/prefab-nodes';
import { readM7011Emitter, type M7011EmitterArt } from './emitter-art';
import { EmitterView, STEP } from './EmitterView';
import { placeBurst, type M7011Placement } from './placement';
import { combine } from './pose';

/** What a plain shot does where it hits: it casts a net, and something flies off. */
export interface M7011ImpactArt {
  readonly net: M7011NetArt<Texture>;
  readonly companion: M7011EmitterArt;
  readonly placement: M7011Placement;
}

/** By weapon: the net's material, and what flies off with its own. A shape's numbers are its type, and where it emits. */
const IMPACTS = {
  0: { net: 'Gun_Net_01', name: 'Bubble', shape: [3, 2], moves: true },
  5: { net: 'Gun_Net_02', name: '3_Hit_Circle', shape: [2, 3], moves: false },
} as const;

export type ImpactWeapon = keyof typeof IMPACTS;

export async function readM7011Impact(
  loader: M7011Loader,
  ref: M7011AssetRef,
  weapon: ImpactWeapon,
  placement: M7011Placement = {},
): Promise<M7011ImpactArt> {
  const document = await loader.prefab(ref);
  // Both readers work on the same loaded document and run side by side; if one fails, the whole
  // impact is refused.
  const [net, companion] = await Promise.all([
    readM7011Net(loader.source, loader.meshes, ref, document, (file) => loader.image(file), IMPACTS[weapon].net),
    readCompanion(loader, ref, document, weapon),
  ]);
  return { net, companion, placement };
}

async function readCompanion(
  loader: M7011Loader,
  ref: M7011AssetRef,
  document: AssetDocument,
  weapon: ImpactWeapon,
): Promise<M7011EmitterArt> {
  // Finds the companion by its node's name and takes the first particle system on it. The checks
  // run in two rounds: the nodes before the emitter is read, its settings and curves after.
  const { name, shape, moves } = IMPACTS[weapon];
  const node = nodeNamed(document, name);
  const system = componentsOf(document, node, 'cc.ParticleSystem')[0]?.data;
  const parent = node && parentOf(document, node);
  const isPlain = (fields: object) => !('_lpos' in fields && fields._lpos) && !('_lscale' in fields && fields._lscale);
  // They are placed by the hit alone, so nothing above them may move them.
  if (!node || !parent || !system || !isExtra(parent) || !isPlain(parent) || parent._lrot || !isPlain(node))
    return fail(`M7011_IMPACT_COMPANION:${name}`);
  // As the parent may carry no position, scale or rotation, the node's own transform is also its
  // place in the set, and one value serves for both. The node may still be turned: its rotation is
  // not refused and comes in here.
  const local = transform(node);
  const place = { transform: local, local, extra: true, enabled: true };
  const emitter = await readM7011Emitter(loader, ref, document, name, system, place);
  const { art } = emitter;
  const isKnown =
    art.render === 0 &&
    !art.loop &&
    art.delay === 0 &&
    !!art.size &&
    art.shape?.type === shape[0] &&
    art.shape.from === shape[1] &&
    prefabNode(document, system.renderer) !== undefined;
  requireValue(isKnown, `M7011_IMPACT_COMPANION:${name}`);
  // A life above 0 at the start and some source of births are needed, else the emitter would load
  // well and never show a particle.
  const isAlive = art.life(0, 1) > 0 && (art.births.length > 0 || art.rate(0, 1) > 0);
  requireValue(isAlive, `M7011_IMPACT_CURVES:${name}`);
  // Where nothing should move, a copy gets a start speed of 0. The art that was read is left as it
  // is.
  return moves ? emitter : { ...emitter, art: { ...art, startSpeed: () => 0 } };
}

/**
 * Milliseconds after which draw destroys the whole burst, whatever particles are left.
 */
const LIFE_MS = 1000;

/** Shows the hits of one weapon. */
export class M7011ImpactParticles {
  private readonly nodes = new Set<SceneNode>();

  constructor(
    private readonly art: M7011ImpactArt,
    private readonly world?: M7011DepthWorld,
  ) {}

  /** The owner puts the node on a layer. It is gone after a second. */
  burst(hit: Point3, shotRotation = 0) {
    // Net and particles take the same place, so they stay together for each shot rotation.
    const { net, companion, placement } = this.art;
    const place = placeBurst(hit, shotRotation, placement);
    const node = new SceneNode('impact');
    node.input = 'off';
    this.nodes.add(node);
    node.once('destroyed', () => this.nodes.delete(node));
    const shownNet = new M7011Net(net, place.p, place.yaw, m7011ImpactMaterial(net.material, net.texture), this.world);
    node.add(shownNet.node);
    const particles = new EmitterView(node, companion, combine(place, companion.transform), this.world);
    // Seconds already played in steps. It belongs to this burst alone, so bursts of different ages
    // don't disturb each other.
    let time = 0;
    return {
      node,
      draw: (camera: M7011Camera, elapsedMs: number, extras: boolean): void => {
        if (node.destroyed) return;
        if (elapsedMs >= LIFE_MS) return node.destroy();
        // The net's node may be gone before the burst is, and is then no longer drawn.
        if (!shownNet.node.destroyed) shownNet.draw(camera, elapsedMs);
        // Steps are caught up from the elapsed time: at 40 ms two have been run, at 60 ms a third
        // follows. There is no cap for a long pause, but the life above keeps it below 60 steps.
        // They run with extras off too, so particles switched on midway have the right age.
        for (; time + STEP <= elapsedMs / 1000; time += STEP) particles.step();
        particles.node.visible = extras;
        if (extras) particles.paint(camera);
      },
    };
  }

  dispose(): void {
    // Destroying a node makes its handler take it out of this set; a Set may lose entries while it
    // is walked.
    for (const node of this.nodes) node.destroy();
  }
}
