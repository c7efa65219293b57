import { registerClass } from '../../hosted/engine';
import { modules } from '../../hosted/engine/module-loader';
import { ScratchComponent } from '../../migration/7011/room/specials/ScratchComponent';

/** What a real package of 7011 has on its page before the client's script: a module system with an engine, and the game's own scripts. */
Object.assign(globalThis, { System: modules });
registerClass('ScratchComponent', ScratchComponent);
