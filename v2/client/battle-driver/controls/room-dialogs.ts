import type { SceneNode } from '../../../../engine/index';
import type { PymHelpAuthority } from '../../pym/help/help-authority';
import { PymOriginalHelp } from '../../pym/help/PymOriginalHelp';
import { PymOriginalMenu } from '../../pym/menu/PymOriginalMenu';

/**
 * The second family's dialogs, made anew for each room or opening. One that isn't here doesn't open. To add one, import
 * it and name it here.
 */
export const ROOM_DIALOGS: RoomDialogs = { PymOriginalMenu, PymOriginalHelp };

export interface RoomDialogs {
  readonly PymOriginalMenu?: new (parent: SceneNode, pack: number, options: MenuOptions) => RoomMenu;
  readonly PymOriginalHelp?: new (parent: SceneNode, pack: number, options: HelpOptions) => HelpDialog;
}

export interface MenuOptions {
  stopFire(): void;
  /** The menu may not act now. */
  inputBlocked(): boolean;
  onExit(): Promise<void>;
  onHelp(): void;
  onError(error: unknown): void;
}

/** The pull-out menu at the edge of the screen. */
export interface RoomMenu {
  readonly isOpen: boolean;
  setOpen(open: boolean): void;
  setEnabled(enabled: boolean): void;
  /** In 7001 it gets out of the way while the player attacks. */
  updateAttackStatus(idle: boolean, now: number): void;
  tick(): void;
  evidence(): unknown;
  dispose(): void;
}

export interface HelpOptions {
  stopFire(): void;
  catalog: PymHelpAuthority | undefined;
  onError(error: unknown): void;
  onClose(): void;
}

export interface HelpDialog {
  /** Settles when its art has loaded; fails when that can't be had. */
  readonly ready: Promise<unknown>;
  evidence(): unknown;
  dispose(): void;
}
