export type Callback = (...parameters: never[]) => unknown;

interface Entry {
  readonly callback: Callback;
  readonly target: unknown;
  readonly once: boolean;
  on: boolean;
}

/** Listeners by event name. An error in one is reported and never keeps the others from running. */
export class Emitter {
  /** Lists are replaced, never changed, so an event under way keeps the one that it began with. */
  #lists: Map<string, readonly Entry[]> | undefined;

  /** The target is the callback's `this`, and its name for `off`. */
  on(type: string, callback: Callback, target?: unknown): void {
    this.#add(type, { callback, target, once: false, on: true });
  }

  once(type: string, callback: Callback, target?: unknown): void {
    this.#add(type, { callback, target, once: true, on: true });
  }

  /** Without a callback all listeners of the event go. */
  off(type: string, callback?: Callback, target?: unknown): void {
    this.#drop(type, (each) => !callback || (each.callback === callback && each.target === target));
  }

  targetOff(target: unknown): void {
    for (const type of this.#lists?.keys() ?? []) this.#drop(type, (each) => each.target === target);
  }

  hasEventListener(type: string): boolean {
    return !!this.#lists?.get(type)?.length;
  }

  emit(type: string, ...parameters: unknown[]): void {
    const list = this.#lists?.get(type);
    if (!list) return;
    for (const entry of list) {
      if (!entry.on) continue;
      if (entry.once) this.#drop(type, (each) => each === entry);
      try {
        entry.callback.apply(entry.target, parameters as never[]);
      } catch (error) {
        reportError(error);
      }
    }
  }

  #add(type: string, entry: Entry): void {
    this.#lists ??= new Map();
    const list = this.#lists.get(type) ?? [];
    // A listener that is there already counts once.
    if (list.some(({ callback, target }) => callback === entry.callback && target === entry.target)) return;
    this.#lists.set(type, [...list, entry]);
  }

  #drop(type: string, gone: (entry: Entry) => boolean): void {
    const list = this.#lists?.get(type);
    if (!list) return;
    for (const entry of list) if (gone(entry)) entry.on = false;
    this.#lists!.set(
      type,
      list.filter(({ on }) => on),
    );
  }
}
