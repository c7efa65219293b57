import { stage, type Stage } from '../../../engine/index';

/** What the app's runtime adds to the global scope. */
interface NativeGlobals {
  /** Marks the app, where the page's document and window are not ours to use. */
  HarnelNative?: unknown;
  HarnelNativeStorage?: KeyValueStore;
}

/** Any call may throw: stores can be full or forbidden. */
export interface KeyValueStore {
  getItem(key: string): string | null | undefined;
  setItem(key: string, value: string): void;
  removeItem(key: string): void;
}

const native = globalThis as NativeGlobals;

export const isNativeRuntime = (): boolean => native.HarnelNative !== undefined;

export function browserDocument(): Document | undefined {
  return isNativeRuntime() || typeof document === 'undefined' ? undefined : document;
}

export function browserWindow(): Window | undefined {
  return isNativeRuntime() || typeof window === 'undefined' ? undefined : window;
}

/** The stage, or nothing before it has started. */
export function startedStage(): Stage | undefined {
  try {
    return stage();
  } catch {
    return undefined;
  }
}

/** Whether the player can't see the client now. */
export function isHidden(): boolean {
  return isNativeRuntime() ? startedStage()?.visible === false : browserDocument()?.hidden === true;
}

/** Stored settings. `session`: only until the page is closed; the app has one store for everything. */
export function hostStorage(session = false): KeyValueStore {
  if (isNativeRuntime()) return native.HarnelNativeStorage ?? localStorage;
  return session ? sessionStorage : localStorage;
}

export interface HostEvent {
  readonly type: string;
}

export interface HostKeyEvent extends HostEvent {
  readonly key: string;
  readonly repeat: boolean;
  preventDefault(): void;
  stopPropagation(): void;
  stopImmediatePropagation(): void;
}

interface HostEventMap {
  keydown: HostKeyEvent;
  pointerdown: HostEvent;
  visibilitychange: HostEvent;
  blur: HostEvent;
  pointercancel: HostEvent;
  touchcancel: HostEvent;
}

type HostListener<K extends keyof HostEventMap> = (event: HostEventMap[K]) => void;

/** Where the app finds what a page tells its window and document. */
const STAGE_EVENTS = {
  keydown: 'keydown',
  pointerdown: 'down',
  visibilitychange: 'visibility',
  blur: 'blur',
  pointercancel: 'blur',
  touchcancel: 'blur',
} as const satisfies Record<keyof HostEventMap, string>;

const KEYS_BY_CODE: Record<number, string> = { 13: 'Enter', 27: 'Escape' };

/** Events of the page's window or document; in the app, those of the stage that say the same. */
export class HostEvents {
  /** In the app: what takes each listener off the stage again. */
  private readonly subscribed = new Map<string, Map<unknown, () => void>>();

  constructor(private readonly scope: 'window' | 'document') {}

  addEventListener<K extends keyof HostEventMap>(
    type: K,
    listener: HostListener<K>,
    options?: AddEventListenerOptions | boolean,
  ): void {
    if (!isNativeRuntime()) return this.target?.addEventListener(type, listener as unknown as EventListener, options);
    const listeners = this.subscribed.get(type) ?? new Map<unknown, () => void>();
    const stageEvent = STAGE_EVENTS[type];
    const running = startedStage();
    if (!running || !stageEvent || listeners.has(listener)) return;
    const off = running.on(stageEvent, (event: unknown) => listener(hostEvent(type, event) as HostEventMap[K]));
    this.subscribed.set(type, listeners.set(listener, off));
  }

  removeEventListener<K extends keyof HostEventMap>(
    type: K,
    listener: HostListener<K>,
    options?: EventListenerOptions | boolean,
  ): void {
    this.target?.removeEventListener(type, listener as unknown as EventListener, options);
    this.subscribed.get(type)?.get(listener)?.();
    this.subscribed.get(type)?.delete(listener);
  }

  private get target(): EventTarget | undefined {
    return this.scope === 'window' ? browserWindow() : browserDocument();
  }
}

export const hostWindowEvents = new HostEvents('window');
export const hostDocumentEvents = new HostEvents('document');

function hostEvent(type: string, event: unknown): HostEvent {
  if (type === 'keydown') return keyEvent(event as KeyboardEvent);
  return event && typeof event === 'object' ? (event as HostEvent) : { type };
}

/** The app's keyboards may send a code alone. */
function keyEvent(event: KeyboardEvent): HostKeyEvent {
  const stop = () => event.stopPropagation();
  return {
    type: 'keydown',
    key: event.key || (KEYS_BY_CODE[event.keyCode] ?? ''),
    repeat: event.repeat === true,
    preventDefault: () => event.preventDefault(),
    stopPropagation: stop,
    stopImmediatePropagation: stop,
  };
}
