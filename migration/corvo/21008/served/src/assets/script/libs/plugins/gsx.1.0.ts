import { GSX } from '../../../../../../../../shared/game-server';

Object.assign(globalThis, { GSX });
