import * as assets from '../assets/modules';
import * as attack from '../battle/attack/modules';
import * as bullets from '../battle/bullets/modules';
import * as feature from '../battle/feature/modules';
import * as forts from '../battle/forts/modules';
import * as battle from '../battle/modules';
import * as seats from '../battle/seats/modules';
import * as targets from '../battle/targets/modules';
import * as waves from '../battle/waves/modules';
import * as errors from '../errors/modules';
import * as host from '../host/modules';
import * as protocol from '../protocol/modules';
import * as scene from '../scene/modules';
import * as tables from '../tables/modules';
import * as util from '../util/modules';
import type { Installations, Registrations } from './modules';

/** Every part of the game. The page around it is asked last: its answers start the game. */
const PARTS: readonly { readonly REGISTRATIONS: Registrations; readonly INSTALLATIONS: Installations }[] = [
  assets,
  tables,
  errors,
  util,
  protocol,
  seats,
  battle,
  targets,
  forts,
  bullets,
  waves,
  feature,
  attack,
  scene,
  host,
];

export const REGISTRATIONS: Registrations = Object.assign({}, ...PARTS.map((part) => part.REGISTRATIONS));
export const INSTALLATIONS: Installations = Object.assign({}, ...PARTS.map((part) => part.INSTALLATIONS));
