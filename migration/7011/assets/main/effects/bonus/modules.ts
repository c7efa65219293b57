/*
 * Hands the framework what the boards need. The registrations name proxies and mediators; the
 * installation gives BonusProxy its usual handler and registers the commands that queue boards.
 * Nothing is registered or installed merely by importing it.
 */
import { registerCommands, type Installations, type Registrations } from '../../framework/modules';
import { Bonus3DMediator, Bonus3DProxy } from './Bonus3DProxy';
import { BonusHandle, BonusMediator, BonusProxy } from './BonusProxy';
import { BONUS_COMMANDS } from './commands';
import { BonusMedalMediator } from './replays';

export const REGISTRATIONS: Registrations = {
  RegisterBonusCommand: { proxy: BonusProxy, mediator: BonusMediator },
  RegisterBonus3DCommand: { proxy: Bonus3DProxy, mediator: Bonus3DMediator },
  RegisterBonusMedalCommand: { mediator: BonusMedalMediator },
};

export const INSTALLATIONS: Installations = {
  SetBonusModuleCommand() {
    BonusProxy.getInstance().setHandler(BonusHandle);
    registerCommands(BONUS_COMMANDS);
  },
};
