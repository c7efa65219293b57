import { isRecord } from '../../src/primitives';

interface Director {
  pause(): void;
  resume(): void;
}

/** What each page was told last. */
const paused = new WeakMap<Window, boolean>();

/**
 * Halts a hosted game's engine while the authority's room clock stands still. A page that was never halted is never
 * resumed: it may rest for reasons of its own.
 */
export function originalSourcePause(frame: HTMLIFrameElement | undefined, isPaused: boolean): void {
  const page = frame?.contentWindow;
  const director = page && findDirector(page);
  if (!director || paused.get(page) === isPaused) return;
  if (isPaused) director.pause();
  else if (paused.get(page)) director.resume();
  paused.set(page, isPaused);
}

/** The component engine puts itself on its page's window. */
function findDirector(page: Window): Director | undefined {
  const { cc } = page as Window & { cc?: unknown };
  const director = isRecord(cc) ? cc.director : undefined;
  const isAble = isRecord(director) && typeof director.pause === 'function' && typeof director.resume === 'function';
  return isAble ? (director as unknown as Director) : undefined;
}
