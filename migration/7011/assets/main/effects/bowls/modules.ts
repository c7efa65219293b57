/*
 * Ties the bowls' proxy and mediator to one registration name; the bare import runs
 * `JuBaoPenLayer` for its side effects.
 */
import type { Installations, Registrations } from '../../framework/modules';
import './JuBaoPenLayer';
import { JuBaoPenMediator, JuBaoPenProxy } from './JuBaoPenProxy';

export const REGISTRATIONS: Registrations = {
  RegisterJuBaoPenCommand: { proxy: JuBaoPenProxy, mediator: JuBaoPenMediator },
};

export const INSTALLATIONS: Installations = {};
