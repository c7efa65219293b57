/*
 * Ties command names to the bullet proxies and mediators they register, and to the steps that
 * install the bullet commands and the contact rules. The flight module is imported only for what
 * it does on loading.
 */
import { registerCommands, type Installations, type Registrations } from '../../framework/modules';
import { CollideProxy } from '../collision/CollideProxy';
import { bulletContacts } from './contacts';
import { BULLET_COMMANDS, BulletMediator } from './BulletMediator';
import { BulletProxy } from './BulletProxy';
import { BulletCountMediator, BulletCountProxy } from './counts';
import './flight';
import { BulletTipMediator, BulletTipProxy } from './tips';

export const REGISTRATIONS: Registrations = {
  RegisterBulletCountCommand: { proxy: BulletCountProxy, mediator: BulletCountMediator },
  RegisterBulletTipCommand: { proxy: BulletTipProxy, mediator: BulletTipMediator },
  RegisterBulletCommand: { proxy: BulletProxy, mediator: BulletMediator },
};

export const INSTALLATIONS: Installations = {
  SetBulletModuleCommand: () => registerCommands(BULLET_COMMANDS),
  // CollideProxy is looked up when the command runs, not when this table is built.
  SetCollideModuleCommand: () => CollideProxy.getInstance().setCollideHandle(bulletContacts),
};
