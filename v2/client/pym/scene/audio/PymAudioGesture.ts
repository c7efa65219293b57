/** The page's audio: the engine's sound is one. */
export interface AudioBackend {
  readonly context?: Pick<AudioContext, 'resume'> & { readonly state: string };
  /** The player is back. */
  focused?(): void;
}

const GESTURES = ['pointerdown', 'touchend', 'keydown'] as const;
const KEYS: readonly string[] = ['Enter', ' '];
const SILENT: readonly string[] = ['suspended', 'interrupted'];

/**
 * Browsers let a page sound only after a gesture, and phones take that back now and then: so every gesture asks anew.
 * Returns what takes the listeners off.
 */
export function installPymAudioGesture(target: EventTarget, media: () => AudioBackend | undefined): () => void {
  let resuming = false;
  const unlock = (event: Event): void => {
    const { key } = event as Partial<KeyboardEvent>;
    if (!event.isTrusted || (event.type === 'keydown' && !KEYS.includes(key ?? ''))) return;
    try {
      const backend = media();
      const { context } = backend ?? {};
      if (context && !resuming && SILENT.includes(context.state)) {
        resuming = true;
        const settled = () => void (resuming = false);
        context.resume().then(settled, settled);
      }
      backend?.focused?.();
    } catch {
      // A page without sound is still a game.
    }
  };
  const options = { capture: true, passive: true };
  for (const type of GESTURES) target.addEventListener(type, unlock, options);
  return () => GESTURES.forEach((type) => target.removeEventListener(type, unlock, options));
}
