import { hostWindowEvents, type HostKeyEvent } from '../../../client/src/platform/RuntimeHost';

/** Lets the Escape key do what the button back does. Returns what ends it. */
export function onEscape(back: () => void): () => void {
  const press = ({ key }: HostKeyEvent) => {
    if (key === 'Escape') back();
  };
  hostWindowEvents.addEventListener('keydown', press);
  return () => hostWindowEvents.removeEventListener('keydown', press);
}
