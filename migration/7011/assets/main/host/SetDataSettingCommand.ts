import { script } from '../../../../../hosted/engine/script';
import { BaseCommand } from '../framework/mvc';
import { DataProxy } from './DataProxy';

/** Lets the game remember the player's settings. A page may keep it from doing so: it replaces `execute`. */
export class SetDataSettingCommand extends BaseCommand {
  override execute(): void {
    DataProxy.getInstance().storage.setStorageEnable(true);
  }
}

script('SetDataSettingCommand', { SetDataSettingCommand });
