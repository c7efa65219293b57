import type { SceneNode } from './node';

/** Behaviour that lives on a node. */
export abstract class NodeScript {
  /** Set while the script is on a node. */
  readonly node!: SceneNode;
  /** Every frame while the node is displayed and active. */
  onUpdate?(now: number): void;
  /** The node stopped being displayed and active. */
  onDisable?(): void;
  onDestroy?(): void;
}

const running = new Set<NodeScripts>();

/** Runs every displayed, active node's scripts once. An error in one is reported and never stops the others. */
export function runScripts(now: number): void {
  // Scripts that start or stop others while this runs change the set under way, which a Set allows.
  for (const scripts of running) scripts.each((script) => script.onUpdate?.(now));
}

/** The scripts of one node. */
export class NodeScripts {
  private list: readonly NodeScript[] = [];

  constructor(private readonly node: SceneNode) {}

  add<T extends NodeScript>(script: T, run: boolean): T {
    (script as { node: SceneNode }).node = this.node;
    this.list = [...this.list, script];
    this.run(run);
    return script;
  }

  find<T extends NodeScript>(type: abstract new (...parameters: never[]) => T): T | undefined {
    return this.list.find((script): script is T => script instanceof type);
  }

  /** Starts or stops them all. */
  run(run: boolean): void {
    if (run && this.list.length > 0) running.add(this);
    else if (running.delete(this)) this.each((script) => script.onDisable?.());
  }

  destroy(): void {
    this.each((script) => script.onDestroy?.());
    this.list = [];
  }

  each(step: (script: NodeScript) => void): void {
    for (const script of this.list) {
      try {
        step(script);
      } catch (error) {
        reportError(error);
      }
    }
  }
}
