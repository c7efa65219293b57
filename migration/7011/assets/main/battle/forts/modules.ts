/*
 * Pairs each proxy of the cannons, their bases and the player boards with the mediator that passes
 * events to it, under the command that registers them.
 */
import type { Installations, Registrations } from '../../framework/modules';
import { FortBaseMediator, FortBaseProxy } from './bases';
import { FortMediator, FortProxy } from './FortProxy';
import { PlayerInfoMediator, PlayerInfoProxy } from './PlayerInfo';

export const REGISTRATIONS: Registrations = {
  RegisterFortCommand: { proxy: FortProxy, mediator: FortMediator },
  RegisterFortBaseCommand: { proxy: FortBaseProxy, mediator: FortBaseMediator },
  RegisterPlayerInfoCommand: { proxy: PlayerInfoProxy, mediator: PlayerInfoMediator },
};

/**
 * Nothing here has to be handed to other modules.
 */
export const INSTALLATIONS: Installations = {};
