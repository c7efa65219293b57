/*
 * Lists the proxies and mediators for error messages, insufficient balance and maintenance, which
 * registerModules creates in this order, each proxy before its mediator. These parts leave no step
 * to others, so there are no installations.
 */
import type { Installations, Registrations } from '../framework/modules';
import { ErrorMessageMediator, ErrorMessageProxy } from './ErrorMessageProxy';
import { InsufficientBalanceMediator, InsufficientBalanceProxy } from './InsufficientBalanceProxy';
import { MaintenanceMediator, MaintenanceProxy } from './MaintenanceProxy';

export const REGISTRATIONS: Registrations = {
  RegisterErrorMessageCommand: { proxy: ErrorMessageProxy, mediator: ErrorMessageMediator },
  RegisterInsufficientBalanceCommand: { proxy: InsufficientBalanceProxy, mediator: InsufficientBalanceMediator },
  RegisterMaintenanceCommand: { proxy: MaintenanceProxy, mediator: MaintenanceMediator },
};

export const INSTALLATIONS: Installations = {};
