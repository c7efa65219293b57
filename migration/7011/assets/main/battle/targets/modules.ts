/*
 * Lists the targets' proxy and mediator for registration, and wraps the registering of their
 * commands in functions, so that no command is registered until its installation step is called.
 */
import { registerCommands, type Installations, type Registrations } from '../../framework/modules';
import { SymbolReadyBillboardCommand } from './billboards';
import { SYMBOL_COMMANDS } from './judgements';
import { SymbolMediator } from './SymbolMediator';
import { SymbolProxy } from './SymbolProxy';

export const REGISTRATIONS: Registrations = {
  RegisterSymbolCommand: { proxy: SymbolProxy, mediator: SymbolMediator },
};

export const INSTALLATIONS: Installations = {
  SetSymbolModuleCommand: () => registerCommands(SYMBOL_COMMANDS),
  SetBillboardModuleCommand: () => registerCommands([SymbolReadyBillboardCommand]),
};
