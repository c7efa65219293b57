import { keepError } from './diagnostics';

const KEPT = 32;

const reported = new Set<string>();

/**
 * Runs one step of what is seen or heard. Art that fails costs neither the rest of the screen nor the packet that it belongs
 * to, and the player isn't told that something of his went wrong: the fault is reported once, and the result is absent.
 */
export function attempt<Result>(show: () => Result): Result | undefined {
  try {
    return show();
  } catch (error) {
    reportOnce(error);
    return undefined;
  }
}

/** The same for steps that run so often that each spares itself the function. */
export function reportOnce(error: unknown): void {
  const text = String(error);
  if (reported.has(text)) return;
  if (reported.size >= KEPT) reported.clear();
  reported.add(text);
  keepError(error);
  console.error('[show]', error);
}
