/*
 * Pairs proxy and mediator for the jackpots and for their ranking; the bare imports load the layer
 * files, where the ranking's components are registered with script.
 */
import type { Installations, Registrations } from '../../framework/modules';
import './JackpotLayer';
import { JackpotMediator, JackpotProxy } from './JackpotProxy';
import './JackpotRankLayer';
import { JackpotRankMediator, JackpotRankProxy } from './JackpotRankProxy';

export const REGISTRATIONS: Registrations = {
  RegisterJackpotCommand: { proxy: JackpotProxy, mediator: JackpotMediator },
  RegisterJackpotRankCommand: { proxy: JackpotRankProxy, mediator: JackpotRankMediator },
};

export const INSTALLATIONS: Installations = {};
