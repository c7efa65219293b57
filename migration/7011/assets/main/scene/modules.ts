/*
 * Ties a command name to the scene's proxy and mediator, and another to a function that gives
 * SceneProxy its flow strategy.
 */
import type { Installations, Registrations } from '../framework/modules';
import { DirectBattle3DSceneFlow } from './SceneFlow';
import { SceneMediator, SceneProxy } from './SceneProxy';

export const REGISTRATIONS: Registrations = {
  RegisterSceneCommand: { proxy: SceneProxy, mediator: SceneMediator },
};

export const INSTALLATIONS: Installations = {
  SetFlowSceneCommand: () => SceneProxy.getInstance().initSceneFlowStrategy(new DirectBattle3DSceneFlow()),
};
