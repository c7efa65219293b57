/** What a page waits for from its server, and how often something has come. */
interface Waiting {
  awaited: number;
  heard: number;
}

declare global {
  interface Window {
    tidewynWaiting?: Waiting;
  }
}

/** At the window, where the client also finds it of the pages inside it: they share its line. */
const waiting = (): Waiting => ((globalThis as unknown as Window).tidewynWaiting ??= { awaited: 0, heard: 0 });

/** A piece of something has come. */
export function hear(): void {
  waiting().heard += 1;
}

/** Lets whoever watches the line know that the server is waited for. */
export function awaitServer<Answer>(answer: Promise<Answer>): Promise<Answer> {
  const own = waiting();
  own.awaited += 1;
  const end = () => {
    own.awaited -= 1;
  };
  answer.then(hear, () => {}).then(end);
  return answer;
}

const CHECK_MS = 500;
/** Checks without news. */
const PATIENCE = 6;

/**
 * Tells that the line has fallen silent while something is awaited, and that it is back. It counts its own checks, not the
 * time: a page that rested has heard nothing over the best of lines. Gives back what ends the watch.
 */
export function watchSilence(tell: (isSilent: boolean) => void): () => void {
  let known = waitingIn(window);
  let checks = 0;
  let wasSilent = false;
  const timer = setInterval(() => {
    const now = waitingIn(window);
    checks = now.awaited > 0 && now.heard === known.heard ? checks + 1 : 0;
    known = now;
    const isSilent = checks >= PATIENCE;
    if (isSilent !== wasSilent) tell((wasSilent = isSilent));
  }, CHECK_MS);
  return () => clearInterval(timer);
}

/** A page and all that is inside it. */
function waitingIn(page: Window): Waiting {
  const sum = { awaited: 0, heard: 0 };
  const add = ({ awaited, heard }: Waiting) => {
    sum.awaited += awaited;
    sum.heard += heard;
  };
  try {
    if (page.tidewynWaiting) add(page.tidewynWaiting);
    for (let at = 0; at < page.length; at++) add(waitingIn(page[at]!));
  } catch {
    // A page from elsewhere keeps it to itself.
  }
  return sum;
}
