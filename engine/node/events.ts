import type { SceneNode } from './node';

export interface NodeEvents {
  /** The node's subtree entered or left the stage. Not sent for changes of `visible`. */
  displayed: void;
  undisplayed: void;
  destroyed: void;
  down: PointerEvent;
  move: PointerEvent;
  up: PointerEvent;
  click: PointerEvent;
  /** The pointer came over, or left, the node or its subtree. */
  over: PointerEvent;
  out: PointerEvent;
  wheel: PointerEvent;
}

export interface PointerEvent {
  readonly type: 'down' | 'move' | 'up' | 'click' | 'over' | 'out' | 'wheel';
  readonly pointerId: number;
  /** Stage coordinates. */
  readonly x: number;
  readonly y: number;
  readonly deltaY: number;
  /** The innermost node hit, and the one whose listener is running. */
  readonly target: SceneNode;
  readonly currentTarget: SceneNode;
  /** False for a click raised by code. */
  readonly trusted: boolean;
  /** Neither ancestors nor the stage see the event after this. */
  stop(): void;
}

export type PointerFacts = Partial<Omit<PointerEvent, 'type' | 'target' | 'currentTarget' | 'stop'>>;

/** Sends an event to the node and up through its ancestors. False when a listener stopped it. */
export function bubble(target: SceneNode, type: PointerEvent['type'], facts: PointerFacts = {}): boolean {
  let stopped = false;
  const event = {
    pointerId: 0,
    x: 0,
    y: 0,
    deltaY: 0,
    trusted: true,
    ...facts,
    type,
    target,
    currentTarget: target,
    stop: () => {
      stopped = true;
    },
  };
  // The path is fixed before the first listener runs: listeners move and destroy nodes.
  const path: SceneNode[] = [];
  for (let node: SceneNode | undefined = target; node; node = node.parent) path.push(node);
  for (const node of path) {
    event.currentTarget = node;
    node.emit(type, event);
    if (stopped) return false;
  }
  return true;
}

interface Entry {
  listener: (event: never) => void;
  on: boolean;
}

/** Listeners by event type. A listener's error is reported and never keeps the others from running. */
export class Listeners<Events> {
  private readonly lists = new Map<keyof Events, readonly Entry[]>();

  /** Returns what takes the listener off again. */
  on<K extends keyof Events>(type: K, listener: (event: Events[K]) => void): () => void {
    const entry: Entry = { listener, on: true };
    // Lists are replaced, never changed, so a running `emit` keeps the one that it began with.
    this.lists.set(type, [...(this.lists.get(type) ?? []), entry]);
    return () => {
      if (!entry.on) return;
      entry.on = false;
      this.lists.set(type, this.lists.get(type)?.filter((each) => each !== entry) ?? []);
    };
  }

  emit<K extends keyof Events>(type: K, event: Events[K]): void {
    const list = this.lists.get(type);
    if (!list) return;
    for (const { listener, on } of list) {
      if (!on) continue;
      try {
        (listener as (event: Events[K]) => void)(event);
      } catch (error) {
        reportError(error);
      }
    }
  }

  clear(): void {
    for (const list of this.lists.values()) for (const entry of list) entry.on = false;
    this.lists.clear();
  }
}
