/*
 * Places particle prefabs in the scene, starts them and destroys them when their time is up. The
 * caller must call tick for that, since nothing here ends by itself. The switch for extras is
 * remembered, so it applies to running effects and to those played later.
 */
import { cc } from '../../page/engine/cc';
import type { Node, Particles, Place, Prefab } from '../../page/engine/members';
import { turnTo } from '../../page/engine/places';
import { componentsIn, spreadLayer, walk } from '../../page/engine/tree';
import { makeArt, marksOf } from '../art/pieces';

interface Effect {
  readonly node: Node;
  /** Presentation time. */
  readonly end: number;
  readonly extras: readonly Node[];
  /** It may end as soon as these have. */
  readonly watched: readonly Particles[] | undefined;
}

export interface EffectPlace {
  readonly parent: Node;
  readonly position: Place;
  /** Degrees around the vertical axis. */
  readonly rotation?: number;
  readonly seconds: number;
  /**
   * Lets the effect end early, once its particle systems are done.
   */
  readonly watch?: boolean;
  /** The position is one of the parent's own. */
  readonly isLocal?: boolean;
}

/** Plays bursts of particles, each for a while at most. */
export class Effects {
  extras = true;
  private effects: Effect[] = [];

  constructor(private readonly now: () => number) {}

  get size(): number {
    return this.effects.length;
  }

  play(prefab: Prefab, place: EffectPlace): Node {
    const { parent, position, rotation = 0, seconds, watch = false, isLocal = false } = place;
    const node = makeArt(prefab);
    try {
      const extras = extrasOf(node);
      // Set before the node is activated, so that switched-off extras don't flash up.
      for (const extra of extras) extra.active = this.extras;
      parent.addChild(node);
      if (isLocal) {
        node.setPosition(position.x, position.y, position.z);
        // A local effect takes its parent's layer. The rotation isn't used in this case.
        spreadLayer(node, parent.layer);
      } else {
        node.setWorldPosition(position);
        turnTo(node, rotation);
      }
      node.active = true;
      // Looked up after activation, because activeInHierarchy is false below an inactive node.
      // Systems inside hidden extras are left out.
      const systems = componentsIn(node, cc.ParticleSystem).filter((system) => system.node.activeInHierarchy);
      for (const system of systems) system.play();
      this.effects.push({ node, end: this.now() + seconds * 1000, extras, watched: watch ? systems : undefined });
      return node;
    } catch (error) {
      // A failure halfway must not leave a node behind that no tick would ever remove.
      node.destroy();
      throw error;
    }
  }

  showExtras(shown: boolean): void {
    this.extras = shown;
    for (const { extras } of this.effects) for (const node of extras) node.active = shown;
  }

  end(): void {
    for (const { node } of this.effects) if (node.isValid) node.destroy();
    this.effects = [];
  }

  tick(): void {
    const now = this.now();
    // Nodes destroyed elsewhere, for example with their parent, are just dropped from the list.
    this.effects = this.effects.filter(({ node, end, watched }) => {
      if (!node.isValid) return false;
      // Without watch this is a matter of time alone: 12 seconds begun at 1000 end at 13000. A
      // watched effect with no active systems counts as done at the next tick.
      if (now < end && !watched?.every(isDone)) return true;
      node.destroy();
      return false;
    });
  }
}

/**
 * A looping system isn't done while it is active, so such an effect runs its full time.
 */
const isDone = (system: Particles) => !system.node.activeInHierarchy || (!system.loop && system.isStopped);

/** What players may switch off. */
export function extrasOf(node: Node): Node[] {
  // A node can be both marked and named EX; the set keeps it from appearing twice.
  const found = new Set(marksOf(node).extras);
  for (const each of walk(node)) if (each.name === 'EX') found.add(each);
  return [...found];
}
