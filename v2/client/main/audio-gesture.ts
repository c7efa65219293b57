import { sound } from '../../../engine/index';

const KEYS: readonly string[] = ['Enter', ' '];

/** Browsers let a page sound only after a gesture, and phones take that back now and then: so every gesture asks anew. */
export function unlockSoundByGestures(page: Document): void {
  const unlock = (event: Event) => {
    if (event.isTrusted && (!(event instanceof KeyboardEvent) || KEYS.includes(event.key))) sound.focused();
  };
  for (const type of ['pointerdown', 'touchend', 'keydown']) {
    page.addEventListener(type, unlock, { capture: true, passive: true });
  }
}
