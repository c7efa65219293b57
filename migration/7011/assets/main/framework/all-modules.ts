import * as host from '../host/modules';
import * as scene from '../scene/modules';
import type { Installations, Registrations } from './modules';

/** Every part of the game. The page around it is asked last: its answers start the game. */
const PARTS: readonly { readonly REGISTRATIONS: Registrations; readonly INSTALLATIONS: Installations }[] = [
  scene,
  host,
];

export const REGISTRATIONS: Registrations = Object.assign({}, ...PARTS.map((part) => part.REGISTRATIONS));
export const INSTALLATIONS: Installations = Object.assign({}, ...PARTS.map((part) => part.INSTALLATIONS));
