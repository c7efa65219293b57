import { keepError } from '../main/diagnostics';

const KEPT = 32;

const reported = new Set<string>();

/**
 * Runs one step of a presentation. Art that fails costs neither the rest of the screen, nor the frame, nor the balance
 * that the caller has yet to apply: the fault is reported once, and the result is absent.
 */
export function attempt<Result>(step: () => Result): Result | undefined {
  try {
    return step();
  } catch (error) {
    report(error);
    return undefined;
  }
}

/** The player has asked for nothing that failed, so he isn't told. */
export function report(error: unknown): void {
  const text = String(error);
  if (reported.has(text)) return;
  if (reported.size >= KEPT) reported.clear();
  reported.add(text);
  keepError(error);
  console.error('[show]', error);
}
