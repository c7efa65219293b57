import { calls } from '../main';

const KEPT = 32;

const reported = new Set<string>();

/** True for a text that hasn't been reported lately. */
function isNews(text: string): boolean {
  if (reported.has(text)) return false;
  if (reported.size >= KEPT) reported.clear();
  reported.add(text);
  return true;
}

/**
 * Runs one step of a presentation. A picture that fails costs neither the frame nor the packet that it belongs to; the
 * player is told once, not with every frame.
 */
export function pymVisual<Result>(render: () => Result): Result | undefined {
  try {
    return render();
  } catch (error) {
    pictureFailed(error);
    return undefined;
  }
}

/** The same for steps that run so often that each spares itself the function. */
export function pictureFailed(error: unknown): void {
  if (isNews(String(error))) calls.fail(error);
}

/** For whatever else goes wrong in a frame: the next one runs as usual. */
export function frameLoopError(error: unknown): void {
  const message = error instanceof Error ? `${error.message}\n${error.stack}` : String(error);
  if (isNews(message)) console.error('[frameLoopError]', message);
}
