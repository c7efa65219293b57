import { script } from '../../../../../hosted/engine/script';
import { BaseCommand } from '../framework/mvc';
import { DataProxy } from '../host/DataProxy';
import { GameServerEvent } from '../protocol/events';
import { Logger } from '../util/Logger';
import { DeveloperSettings, isDeveloperHost } from './settings';

/** Decides, once a page, whether developers get their tools. Nobody else loads them. */
class MockConnectSuccessCommand extends BaseCommand {
  static override readonly NAME = GameServerEvent.ON_CS_CONNECTION_DONE;

  override execute(): void {
    this.facade.removeCommand(MockConnectSuccessCommand.NAME);
    Logger.debug ||= isDeveloperHost(DataProxy.getInstance()?.host, DeveloperSettings.hosts);
    if (Logger.debug) void import('./tools').then(({ startTools }) => startTools());
  }
}

/** Pages that never want the tools replace what it does. */
export class StartupMockCommand extends BaseCommand {
  override execute(): void {
    this.facade.registerCommand(MockConnectSuccessCommand.NAME, MockConnectSuccessCommand);
  }
}

script('StartupMockCommand', { StartupMockCommand });
