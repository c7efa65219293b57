import { Facade, type GameProxy, type Mediator } from '../../../../shared/mvc';
import type { CommandClass } from './mvc';

/** What one part of the game puts into the facade. A class without a `NAME` of its own takes its base's place. */
export interface GameModule {
  readonly proxy?: new () => GameProxy;
  readonly mediator?: new () => Mediator;
  readonly commands?: readonly CommandClass[];
}

/** By the name of the registration: "RegisterSeatCommand". */
export type Registrations = Readonly<Record<string, GameModule>>;

/**
 * This game's choices for parts that leave some of their work to others, by the name of the step: "SetSeatModuleCommand". They
 * run once all parts are registered.
 */
export type Installations = Readonly<Record<string, () => void>>;

/** Of each part proxy, mediator and commands, in this order. */
export function registerModules(registrations: Registrations): void {
  const facade = Facade.getInstance();
  for (const { proxy, mediator, commands = [] } of Object.values(registrations)) {
    if (proxy) facade.registerProxy(new proxy());
    if (mediator) facade.registerMediator(new mediator());
    registerCommands(commands);
  }
}

/** Each under its own name. */
export function registerCommands(commands: readonly CommandClass[]): void {
  for (const command of commands) Facade.getInstance().registerCommand(command.NAME, command);
}
