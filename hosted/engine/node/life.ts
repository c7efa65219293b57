import type { Component } from './component';

/** What the engine knows of a component that lies on a node. */
export interface Life {
  readonly component: Component;
  loaded: boolean;
  enabled: boolean;
  started: boolean;
  /** Its place among those that want updates, while it is enabled. */
  place: number;
}

export const newLife = (component: Component): Life => ({
  component,
  loaded: false,
  enabled: false,
  started: false,
  place: -1,
});

type Hook = 'onLoad' | 'onEnable' | 'start' | 'update' | 'lateUpdate' | 'onDisable' | 'onDestroy' | 'onBoxChanged';

/** Runs a hook that the component may have. Its error is reported and never stops the frame. */
export function run(component: Component, hook: Hook, seconds = 0): void {
  try {
    component[hook]?.(seconds);
  } catch (error) {
    reportError(error);
  }
}

export function load(life: Life): void {
  if (life.loaded || !life.component.node.activeInHierarchy) return;
  life.loaded = true;
  run(life.component, 'onLoad');
}

export function enable(life: Life): void {
  const { component } = life;
  // Any hook before may have changed the node.
  if (life.enabled || !life.loaded || !component.enabledInHierarchy) return;
  life.enabled = true;
  if (!life.started && component.start) starting.add(life);
  if (component.update || component.lateUpdate) life.place = updating.push(life) - 1;
  run(component, 'onEnable');
}

export function disable(life: Life): void {
  if (!life.enabled) return;
  life.enabled = false;
  starting.delete(life);
  if (life.place >= 0) updating[life.place] = undefined;
  life.place = -1;
  run(life.component, 'onDisable');
}

export function end(life: Life): void {
  disable(life);
  if (life.loaded) run(life.component, 'onDestroy');
  life.component.end();
}

/** Only what lives: a hidden page has no frames, and what comes and goes there must not be kept until the next one. */
const starting = new Set<Life>();
/** Places stay the same while a frame runs; those that were left are closed up between frames. */
const updating: (Life | undefined)[] = [];

/** Starts what is new, what was made by another start included. */
export function startNew(): void {
  for (const life of starting) {
    starting.delete(life);
    life.started = true;
    run(life.component, 'start');
  }
}

export function updateAll(hook: 'update' | 'lateUpdate', seconds: number): void {
  for (const life of updating) if (life && (life.started || !life.component.start)) run(life.component, hook, seconds);
  if (hook === 'update') return;
  let kept = 0;
  for (const life of updating) {
    if (!life) continue;
    life.place = kept;
    updating[kept++] = life;
  }
  updating.length = kept;
}
