import { frames, type SceneNode } from '../../../engine/index';
import { AccessibleButton } from './AccessibleButton';

/** Nobody finds a game as quickly. */
const SECOND_PRESS_MS = 300;

/**
 * A press that comes as soon as a screen was meant for what it has taken the place of, so `ground`, which holds what is the
 * screen's own, takes none for a moment. What is opened over it lies beside it, and can be pressed at once.
 */
export function ignoreSecondPress(ground: SceneNode): void {
  frames.clear(ground);
  ground.input = 'off';
  frames.after(ground, SECOND_PRESS_MS, () => {
    ground.input = 'through';
    AccessibleButton.syncAll();
  });
}
