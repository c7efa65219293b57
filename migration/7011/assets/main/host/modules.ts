import type { Installations, Registrations } from '../framework/modules';
import { Layout10 } from './layouts';
import { WebMediator } from './WebMediator';
import { WebProxy } from './WebProxy';

export const REGISTRATIONS: Registrations = {
  RegisterWebCommand: { proxy: WebProxy, mediator: WebMediator },
};

export const INSTALLATIONS: Installations = {
  /** The page may answer at once, so this comes last of all. */
  SetLayoutWebCommand() {
    const agent = WebProxy.getInstance();
    agent.initWebAPIStrategy(new Layout10(agent));
    agent.init();
  },
};
