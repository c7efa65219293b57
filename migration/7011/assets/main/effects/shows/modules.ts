/*
 * Collects what the shows add to the game and hands it on as two tables. The bare imports matter
 * too: loading those modules is what registers their classes and scripts.
 */
import { registerCommands, type Installations, type Registrations } from '../../framework/modules';
import './art-components';
import { BonusAssetProxy, PhaseBonusMediator, PhaseBonusProxy } from './bonus-bundles';
import './boss';
import { FIRECRACKER_COMMANDS } from './firecracker';
import { HAMMER_COMMANDS } from './hammer';
import { FubagMediator } from './lucky-bag';
import './special-targets';
import { WEAPON_COIN_COMMANDS } from './weapon-coins';

export const REGISTRATIONS: Registrations = {
  RegisterPhaseBonusCommand: { proxy: PhaseBonusProxy, mediator: PhaseBonusMediator },
  RegisterBonusAssetCommand: { proxy: BonusAssetProxy },
  RegisterFubagCommand: { mediator: FubagMediator },
};

/**
 * These are functions so that the commands are registered when an installation is run, not when
 * this module is loaded.
 */
export const INSTALLATIONS: Installations = {
  SetPerformance3DModuleCommand: () => registerCommands([...FIRECRACKER_COMMANDS, ...HAMMER_COMMANDS]),
  SetWeaponCoinCommand: () => registerCommands(WEAPON_COIN_COMMANDS),
};
