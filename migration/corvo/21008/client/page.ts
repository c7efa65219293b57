import type * as Engine from '../../../../hosted/engine';
import type { GameServerLibrary } from '../../../shared/game-server';
import type { BuildScripts } from './scripts';
import type { GameModules, GameProxies } from '../game/modules';

/** What the game's page has on its window, as its scripts arrive. */
export interface CorvoPage extends Window {
  cc?: typeof Engine;
  GSX?: GameServerLibrary;
  /** How the page's build calls its scripts, where they aren't `SCRIPTS`. */
  readonly __mirrorCorvoScripts?: Partial<BuildScripts>;
  __require?(name: string): unknown;
  boot?(): void;
}

/** The hosted game as the page around it reaches it: by names, and only once it is there. */
export class HostedGame {
  constructor(readonly page: CorvoPage) {}

  get engine(): typeof Engine | undefined {
    return this.page.cc;
  }

  mod<Name extends keyof GameModules>(name: Name): GameModules[Name] | undefined {
    return this.page.__require?.(name) as GameModules[Name] | undefined;
  }

  proxy<Name extends keyof GameProxies>(name: Name): GameProxies[Name] | undefined {
    return this.mod('Facade')?.getInstance().retrieveProxy(name) as GameProxies[Name] | undefined;
  }

  find(path: string): Engine.Node | undefined {
    return this.engine?.find(path) ?? undefined;
  }
}
