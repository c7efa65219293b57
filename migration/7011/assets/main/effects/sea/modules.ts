/*
 * Pairs the name of each register command with the proxy and the mediator that belong to it, taken
 * from four neighbouring modules. The tables hold classes only, and nothing is created here. This
 * folder has no entries for installations.
 */
import type { Installations, Registrations } from '../../framework/modules';
import { BattleBackgroundMediator, BattleBackgroundProxy } from './background';
import { BattleBackgroundEffectMediator, BattleBackgroundEffectProxy } from './bubbles';
import { ExCtrlMediator, ExCtrlProxy } from './extras';
import { FPSMediator, FPSProxy } from './frame-rate';

export const REGISTRATIONS: Registrations = {
  RegisterFPSCommand: { proxy: FPSProxy, mediator: FPSMediator },
  RegisterExCtrlCommand: { proxy: ExCtrlProxy, mediator: ExCtrlMediator },
  RegisterBattleBackgroundCommand: { proxy: BattleBackgroundProxy, mediator: BattleBackgroundMediator },
  RegisterBattleBackgroundEffectCommand: {
    proxy: BattleBackgroundEffectProxy,
    mediator: BattleBackgroundEffectMediator,
  },
};

export const INSTALLATIONS: Installations = {};
