import type { Registrations } from '../framework/modules';
import { CheckPointMediator } from './checkpoints';
import { LogStoreMediator, LogStoreProxy } from './logs';

/** They hear of each event before those who act on it, so that they tell things in their order. */
export const REGISTRATIONS: Registrations = {
  RegisterLogStoreCommand: { proxy: LogStoreProxy, mediator: LogStoreMediator },
  RegisterCheckPointCommand: { mediator: CheckPointMediator },
};
