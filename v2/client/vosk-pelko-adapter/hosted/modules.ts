import { partOf } from '../../../src/packages/free-names';
import { fail } from '../../../src/primitives';
import { virtual, type ModuleRegistry } from '../../vosk-page/modules';
import type { EffectDefinitions, LogicDefinitions } from './effects';
import type { StageNode } from './engine';
import type { ConnectStrategy, GameSetting, GameUtils, SoundsManager } from './game';

/** What the game's modules export under their own names, or by default, as far as this page reads it. */
export interface NamedExports {
  readonly Fish1ConnectStrategy: new () => ConnectStrategy;
  readonly GameUtils: GameUtils;
  readonly GuisSystemView: { readonly BGMask?: StageNode };
  readonly SoundsManager: { getInstance?(): SoundsManager };
}

/** The modules that hold the game's constants. */
export interface Constants {
  readonly AniEffectDefinitions: EffectDefinitions;
  readonly FishGameLogicDefinitions: LogicDefinitions;
  readonly ModelDefinitionsBase: { readonly FishRotationState?: { readonly horizontalRotation?: number } };
}

export const constantsOf = <Name extends keyof Constants>(registry: ModuleRegistry, name: Name): Constants[Name] =>
  registry.get(virtual(name)) ?? {};

/** The game may lack it. */
export function exportOf<Name extends keyof NamedExports>(
  registry: ModuleRegistry,
  name: Name,
): NamedExports[Name] | undefined {
  const exports = registry.get(virtual(name));
  return (exports?.[name] || exports?.default || undefined) as NamedExports[Name] | undefined;
}

export const requiredExport = <Name extends keyof NamedExports>(
  registry: ModuleRegistry,
  name: Name,
): NamedExports[Name] => exportOf(registry, name) ?? fail(`PELKO_MODULE:${name}`);

const SETTING = 'TolmoGameSetting';

/** What the game shows of its player. The class and its script are named after the engine, which each build calls its own way. */
export function settingOf(registry: ModuleRegistry): GameSetting {
  for (const [id, exports] of registry) {
    if (!id.endsWith('GameSetting.ts')) continue;
    const setting = exports[SETTING] ?? partOf(exports, 'default', ['UserID', 'Credit']);
    if (setting) return setting as GameSetting;
  }
  return fail(`PELKO_MODULE:${SETTING}`);
}
