import { partOf } from '../../../../v2/src/packages/free-names';
import type { CorvoEngine, EngineNode } from './engine';
import type { BetGroup, GameModules, GameProxies, LightningCannonView, Player } from './modules';
import type { BuildScripts } from './scripts';

/** What the game's page has on its window, as its scripts arrive. */
export interface CorvoPage extends Window {
  cc?: CorvoEngine;
  /** How the page's build calls its scripts, where they aren't `SCRIPTS`. */
  readonly __mirrorCorvoScripts?: Partial<BuildScripts>;
  __require?(name: string): unknown;
  boot?(): void;
}

/** The hosted game as the page around it reaches it: by names, and only once it is there. */
export class HostedGame {
  constructor(readonly page: CorvoPage) {}

  get engine(): CorvoEngine | undefined {
    return this.page.cc;
  }

  /** Some builds give a part itself, others the module that exports it. One that can't be had yet isn't there. */
  mod<Name extends keyof GameModules>(name: Name): GameModules[Name] | undefined {
    try {
      const module = this.page.__require?.(name) as { readonly default?: unknown } | undefined;
      return (module?.default ?? module) as GameModules[Name] | undefined;
    } catch {
      return undefined;
    }
  }

  get facade() {
    return this.mod('Facade')?.getInstance();
  }

  proxy<Name extends keyof GameProxies>(name: Name): GameProxies[Name] | undefined {
    return (this.facade?.retrieveProxy(name) ?? undefined) as GameProxies[Name] | undefined;
  }

  /** The one object of a class. */
  single<Name extends 'AudioProxy' | 'ConfigProxy'>(name: Name): ReturnType<GameModules[Name]['getInstance']> {
    const own = this.mod(name)?.getInstance?.() ?? this.facade?.retrieveProxy(name) ?? undefined;
    return own as ReturnType<GameModules[Name]['getInstance']>;
  }

  find(path: string): EngineNode | undefined {
    return this.engine?.find(path) ?? undefined;
  }
}

export const betGroupOf = (player: Player | null | undefined): BetGroup | undefined =>
  partOf(player, 'betGroupComponent', ['setOtherTotalBet']);

export const lightningViewOf = (mediator: object | null | undefined): LightningCannonView | undefined =>
  partOf(mediator, '_view', ['setMeter']);
