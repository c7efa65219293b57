const STEP_MS = 1000;

/**
 * Does something once the page has been seen for so long: in a hidden one no game starts, and nobody waits for it. Gives back
 * what calls it off.
 */
export function afterSeen(ms: number, work: () => void): () => void {
  const step = Math.min(STEP_MS, ms);
  let left = ms;
  const end = () => clearInterval(timer);
  const timer = setInterval(() => {
    if (document.hidden) return;
    left -= step;
    if (left > 0) return;
    end();
    work();
  }, step);
  return end;
}
