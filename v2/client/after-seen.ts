const STEP_MS = 1000;

/**
 * Does something once the page has been seen for so long: in a hidden one no game starts, and nobody waits for it. Gives back
 * what calls it off.
 */
export function afterSeen(ms: number, work: () => void): () => void {
  let left = ms;
  let timer: ReturnType<typeof setTimeout>;
  const wait = () => {
    const step = Math.min(STEP_MS, left);
    timer = setTimeout(() => {
      if (!document.hidden) left -= step;
      if (left > 0) wait();
      else work();
    }, step);
  };
  wait();
  return () => clearTimeout(timer);
}
