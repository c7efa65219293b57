/*
 * Offers the seat timers' proxy and mediator under one command name; it installs nothing.
 */
import type { Installations, Registrations } from '../framework/modules';
import { TimerMediator, TimerProxy } from './TimerProxy';

export const REGISTRATIONS: Registrations = {
  RegisterTimerCommand: { proxy: TimerProxy, mediator: TimerMediator },
};

export const INSTALLATIONS: Installations = {};
