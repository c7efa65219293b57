import { virtual } from '../../v2/src/packages/script-ids';
import { registerClass, type Constructor } from './class-registry';
import { modules, type Exports } from './module-loader';
import { Component } from './node/component';

/**
 * The last line of a game's file: puts its classes into the page's module system under the file's name, and its components
 * where packages find them. Whoever has wrapped the module system sees every class here, before any importer does. Gives the
 * exports as they are then.
 */
export function script<Type extends object>(name: string, exports: Type): Type {
  modules.register(virtual(name), [], (give) => ({ execute: () => give(exports as Exports) }));
  const seen = modules.require(virtual(name)) as Type;
  for (const [className, value] of Object.entries(seen))
    if (className !== 'default' && typeof value === 'function' && value.prototype instanceof Component)
      registerClass(className, value as unknown as Constructor);
  return seen;
}
