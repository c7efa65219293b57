import type { SceneNode } from '../../engine/index';
import type { CurrentV2 } from './session/CurrentV2';

/** What the hall and the rooms need of the app around them. */
export interface App {
  /** The 1280x720 design root of every screen. */
  readonly root: SceneNode;
  readonly session: CurrentV2;
  /** One rules dialog at a time. */
  openRules(parent: SceneNode, onClose?: () => void): void;
  closeRules(): void;
  /** The player has logged out. */
  showLogin(): Promise<void>;
}
