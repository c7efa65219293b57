/*
 * Lists which proxies and mediators each registration command of this area brings in, and which
 * further commands its module installs. The framework takes both tables as plain data. Imports
 * without names are there for what their modules do on loading.
 */
import { registerCommands, type Installations, type Registrations } from '../../framework/modules';
import { Facade } from '../../../../../shared/mvc';
import { SeatEvent } from '../seats/events';
import { AiAttackModeMediator, AiAttackModeProxy } from './AiAttackModeProxy';
import { AttackButtonMediator, AttackButtonProxy } from './AttackButtonProxy';
import { AttackFireSignMediator, AttackFireSignProxy } from './AttackFireSignProxy';
import { AttackLockSignMediator, AttackLockSignProxy } from './AttackLockSignProxy';
import { AttackModeMediator } from './AttackModeMediator';
import { AttackModeProxy } from './AttackModeProxy';
import { AttackTargetMediator, AttackTargetProxy } from './AttackTargetProxy';
import './AttackTouchLayer';
import './lock-points';
import { AIInfoMediator } from './menu/AIInfo';
import { AIMenuMediator, AIMenuProxy } from './menu/AIMenuProxy';
import { BazookaRestoreNormalRetryCommand, WON_BULLET_COMMANDS } from './won-bullets';

/**
 * A proxy is optional: AIInfo has a mediator alone.
 */
export const REGISTRATIONS: Registrations = {
  RegisterAIAttackModeCommand: { proxy: AiAttackModeProxy, mediator: AiAttackModeMediator },
  RegisterAIInfoCommand: { mediator: AIInfoMediator },
  RegisterAIMenuCommand: { proxy: AIMenuProxy, mediator: AIMenuMediator },
  RegisterAttachModeCommand: { proxy: AttackModeProxy, mediator: AttackModeMediator },
  RegisterAttachTargetCommand: { proxy: AttackTargetProxy, mediator: AttackTargetMediator },
  RegisterAttackButtonCommand: { proxy: AttackButtonProxy, mediator: AttackButtonMediator },
  RegisterAttackFireSignCommand: { proxy: AttackFireSignProxy, mediator: AttackFireSignMediator },
  RegisterAttackLockSignCommand: { proxy: AttackLockSignProxy, mediator: AttackLockSignMediator },
};

export const INSTALLATIONS: Installations = {
  SetAttackModeModuleCommand() {
    // One command for each of three message codes takes up won bullets; the last gives the cannon
    // back.
    registerCommands([...WON_BULLET_COMMANDS, BazookaRestoreNormalRetryCommand]);
    // The same command also answers this event, whose body it reads as the seat's data. Without a
    // body, or while the bazooka still has bullets, it changes nothing.
    Facade.getInstance().registerCommand(
      SeatEvent.ON_SET_SELF_IS_NO_QUEUE_BULLET_AND_BONUS_CHANGE_DONE,
      BazookaRestoreNormalRetryCommand,
    );
  },
};
