/*
 * Ties the effect kinds to the framework in three steps: which proxy and mediator belong to each
 * registration, which commands each installation adds, and which layer component displays each
 * proxy's effects. Most kinds get their mediator and layer generated from the proxy class alone,
 * so the same class has to stand in both tables. The bare imports are there for what those files
 * do when loaded.
 */
import type { GameModule, Installations, Registrations } from '../framework/modules';
import { registerCommands } from '../framework/modules';
import { FeatureProxy } from '../battle/feature/FeatureProxy';
import { script } from '../../../../../hosted/engine/script';
import { WaveBillboardMediator } from './billboards';
import { BROADCAST_COMMANDS, BroadcastMediator, BroadcastProxy, FeatureBroadcastHandler } from './broadcasts';
import { COIN_COMMANDS, FLAT_COIN_COMMANDS } from './coins';
import { CRITICAL_COMMANDS } from './criticals';
import './effects3d';
import {
  BillboardProxy,
  Coin3DProxy,
  CoinProxy,
  CriticalProxy,
  Effect3DProxy,
  MedalProxy,
  Performance3DProxy,
  PerformanceProxy,
  SceneBillboardProxy,
  ScoreProxy,
} from './kinds';
import { MEDAL_COMMANDS, PlayMedalCoinCommand } from './medals';
import './particles';
import { PERFORMANCE_3D_COMMANDS, PERFORMANCE_COMMANDS, PerformanceMaskMediator } from './performances';
import { layerOf, mediatorOf } from './presentation';
import { SCORE_COMMANDS } from './scores';
import { EFFECT_COMMANDS, EffectProxy } from './shakes';

/**
 * The parameter type joins what mediatorOf accepts with what a module takes as its proxy, so a
 * class that fits only one of them is refused. Both halves of the module come from the same class
 * and can't be mismatched.
 */
const kind = (proxy: Parameters<typeof mediatorOf>[0] & NonNullable<GameModule['proxy']>): GameModule => ({
  proxy,
  mediator: mediatorOf(proxy),
});

/**
 * The performance mask and the wave billboard have a mediator only, and broadcasts bring a
 * mediator of their own instead of a generated one.
 */
export const REGISTRATIONS: Registrations = {
  RegisterCoinCommand: kind(CoinProxy),
  RegisterCoin3DCommand: kind(Coin3DProxy),
  RegisterScoreCommand: kind(ScoreProxy),
  RegisterMedalCommand: kind(MedalProxy),
  RegisterCriticalCommand: kind(CriticalProxy),
  RegisterEffectCommand: kind(EffectProxy),
  RegisterEffect3DCommand: kind(Effect3DProxy),
  RegisterPerformanceCommand: kind(PerformanceProxy),
  RegisterPerformance3DCommand: kind(Performance3DProxy),
  RegisterPerformanceMaskCommand: { mediator: PerformanceMaskMediator },
  RegisterBillboardCommand: kind(BillboardProxy),
  RegisterSceneBillboardCommand: kind(SceneBillboardProxy),
  RegisterWaveBillboardCommand: { mediator: WaveBillboardMediator },
  NewRegisterBroadcastCommand: { proxy: BroadcastProxy, mediator: BroadcastMediator },
};

/**
 * The entries are functions, so loading this table registers no command; that happens when an
 * entry is called. Effect3D and the billboards have none, as their kinds name no sync command for
 * hits.
 */
export const INSTALLATIONS: Installations = {
  // The command for a medal brought by a coin is installed here with the flat coins;
  // MEDAL_COMMANDS doesn't contain it.
  SetCoinModuleCommand: () => registerCommands([...FLAT_COIN_COMMANDS, PlayMedalCoinCommand]),
  SetCoin3DModuleCommand: () => registerCommands(COIN_COMMANDS),
  SetScoreModuleCommand: () => registerCommands(SCORE_COMMANDS),
  SetMedalModuleCommand: () => registerCommands(MEDAL_COMMANDS),
  SetCriticalModuleCommand: () => registerCommands(CRITICAL_COMMANDS),
  SetEffectModuleCommand: () => registerCommands(EFFECT_COMMANDS),
  // One installation serves both the flat and the 3D performances, though they are registered
  // separately above.
  SetPerformanceModuleCommand: () => registerCommands([...PERFORMANCE_COMMANDS, ...PERFORMANCE_3D_COMMANDS]),
  SetBroadcastModuleCommand() {
    registerCommands(BROADCAST_COMMANDS);
    // Besides its commands, this module gives FeatureProxy a handler for broadcasts, so that proxy
    // must be obtainable when the entry runs.
    FeatureProxy.getInstance().setBroadcastHandler(new FeatureBroadcastHandler());
  },
};

/** Where the battle's view shows each kind. */
script('PresentationLayers', {
  CoinLayerComponent: layerOf(CoinProxy),
  Coin3DLayerComponent: layerOf(Coin3DProxy),
  ScoreLayerComponent: layerOf(ScoreProxy),
  MedalLayerComponent: layerOf(MedalProxy),
  CriticalLayerComponent: layerOf(CriticalProxy),
  EffectLayerComponent: layerOf(EffectProxy),
  Effect3DLayerComponent: layerOf(Effect3DProxy),
  PerformanceLayerComponent: layerOf(PerformanceProxy),
  Performance3DLayerComponent: layerOf(Performance3DProxy),
  BillboardLayerComponent: layerOf(BillboardProxy),
  SceneBillboardLayerComponent: layerOf(SceneBillboardProxy),
  BroadcastLayerComponent: layerOf(BroadcastProxy),
});
