import { cc } from '../../page/engine/cc';
import { textOf } from '../../page/error-text';
import type { Node } from '../../page/engine/members';
import { componentsIn } from '../../page/engine/tree';

/** Something that is played for a while: its pieces, its steps to come, and what undoes the rest of it. */
export class Act {
  readonly roots: Node[] = [];
  private jobs: { readonly at: number; readonly run: () => void }[] = [];
  private cleanups: (() => void)[] = [];

  constructor(readonly now: () => number) {}

  /** It goes when the act ends. */
  readonly own = <Owned extends Node>(node: Owned): Owned => {
    this.roots.push(node);
    return node;
  };

  readonly cleanup = (undo: () => void): void => void this.cleanups.push(undo);

  /** Steps run in the act's own frames, never in between. */
  readonly job = (ms: number, run: () => void): void => void this.jobs.push({ at: this.now() + Math.max(0, ms), run });

  /** The steps whose time has come. */
  due(): (() => void)[] {
    const now = this.now();
    const due = this.jobs.filter(({ at }) => at <= now);
    if (due.length > 0) this.jobs = this.jobs.filter(({ at }) => at > now);
    return due.map(({ run }) => run);
  }

  /** Takes its steps and all that it has bound, and leaves its pieces. Gives what failed. */
  halt(): string[] {
    this.jobs = [];
    return failures(this.cleanups.splice(0).reverse());
  }

  end(): string[] {
    return [
      ...this.halt(),
      ...this.roots.splice(0).flatMap((node) => {
        if (!node.isValid) return [];
        const errors = failures([() => cc.Tween.stopAllByTarget(node)]);
        return [...errors, ...stopMirror7011Particles(node), ...failures([() => node.destroy()])];
      }),
    ];
  }
}

function failures(steps: readonly (() => void)[]): string[] {
  return steps.flatMap((step) => {
    try {
      step();
      return [];
    } catch (error) {
      return [textOf(error)];
    }
  });
}

/** Ends all particles at once. One that fails doesn't keep the others; gives what they said. */
export function stopMirror7011Particles(root: Node | undefined): string[] {
  if (!root?.isValid) return [];
  const end = (system: { clear(): void }, stop: () => void) => () => {
    stop();
    system.clear();
  };
  return failures([
    ...componentsIn(root, cc.ParticleSystem).map((system) => end(system, () => system.stop())),
    ...(cc.ParticleSystem2D ? componentsIn(root, cc.ParticleSystem2D) : []).map((system) =>
      end(system, () => system.stopSystem()),
    ),
  ]);
}
