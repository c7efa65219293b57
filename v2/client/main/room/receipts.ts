import { diagnostics } from '../diagnostics';

const KEPT = 2048;

/** In the order they came. */
const seen = new Set<string>();

/** Lets each room event through once: true the first time its key is seen. */
export function receipt(key: string): boolean {
  if (seen.has(key)) {
    diagnostics.duplicates += 1;
    return false;
  }
  seen.add(key);
  if (seen.size > KEPT) seen.delete(seen.values().next().value!);
  return true;
}

export function forgetReceipts(): void {
  seen.clear();
}
