/*
 * Lists the battle's target and collision modules, each a proxy with its mediator, under the
 * command names that register them.
 */
import type { Installations, Registrations } from '../framework/modules';
import { TargetMediator, TargetProxy } from './BattleLayer';
import { CollideMediator, CollideProxy } from './collision/CollideProxy';

export const REGISTRATIONS: Registrations = {
  RegisterTargetCommand: { proxy: TargetProxy, mediator: TargetMediator },
  RegisterCollideCommand: { proxy: CollideProxy, mediator: CollideMediator },
};

export const INSTALLATIONS: Installations = {};
