/*
 * Lists what the host side adds to the game, by command name: proxies, mediators and commands to
 * register, and steps to run at installation. The page's answers become notifications, so the
 * listeners have to be registered before the layout is installed.
 */
import type { Installations, Registrations } from '../framework/modules';
import { CustomizationMediator } from './customization';
import { DataMediator, DataProxy, SetScoreTranslateCommand } from './DataProxy';
import { DemoMediator, DemoProxy } from './demo';
import { Layout10 } from './layouts';
import { NetworkSignalMediator } from './network-signal';
import { SetDataSettingCommand } from './SetDataSettingCommand';
import { WebMediator } from './WebMediator';
import { WebProxy } from './WebProxy';

export const REGISTRATIONS: Registrations = {
  RegisterDataCommand: { proxy: DataProxy, mediator: DataMediator, commands: [SetScoreTranslateCommand] },
  RegisterCustomizationCommand: { mediator: CustomizationMediator },
  RegisterDemoCommand: { proxy: DemoProxy, mediator: DemoMediator },
  RegisterNetworkSignalCommand: { mediator: NetworkSignalMediator },
  RegisterWebCommand: { proxy: WebProxy, mediator: WebMediator },
};

export const INSTALLATIONS: Installations = {
  SetDataSettingCommand: () => new SetDataSettingCommand().execute(),
  /** The page may answer at once, so this comes last of all. */
  SetLayoutWebCommand() {
    const agent = WebProxy.getInstance();
    // The layout goes in before `init`, which hands straight over to it. The other way round, the
    // page would be asked nothing and find no functions to answer through.
    agent.initWebAPIStrategy(new Layout10(agent));
    agent.init();
  },
};
