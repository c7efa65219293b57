/*
 * Joins the tables of all parts into one for registrations and one for installations, which Main
 * uses to start the game. The place of a part in the list decides when its classes are created and
 * registered, so moving an entry changes the start of the game. A new part has to be imported and
 * put into the list, or nothing of it is registered.
 */
import * as assets from '../assets/modules';
import * as attack from '../battle/attack/modules';
import * as bullets from '../battle/bullets/modules';
import * as feature from '../battle/feature/modules';
import * as forts from '../battle/forts/modules';
import * as battle from '../battle/modules';
import * as seats from '../battle/seats/modules';
import * as targets from '../battle/targets/modules';
import * as waves from '../battle/waves/modules';
import * as devtools from '../devtools/modules';
import * as sea from '../effects/sea/modules';
import * as shows from '../effects/shows/modules';
import * as sound from '../effects/sound/modules';
import * as bonus from '../effects/bonus/modules';
import * as bowls from '../effects/bowls/modules';
import * as jackpot from '../effects/jackpot/modules';
import * as effects from '../effects/modules';
import * as boards from '../boards/modules';
import * as errors from '../errors/modules';
import * as host from '../host/modules';
import * as protocol from '../protocol/modules';
import * as scene from '../scene/modules';
import * as screens from '../screens/modules';
import * as tables from '../tables/modules';
import * as util from '../util/modules';
import type { Installations, Registrations } from './modules';

/** Every part of the game, in the order in which they hear of things. The page around it is asked last: its answers start the game. */
const PARTS: readonly { readonly REGISTRATIONS: Registrations; readonly INSTALLATIONS: Installations }[] = [
  assets,
  tables,
  errors,
  util,
  sound,
  protocol,
  seats,
  sea,
  battle,
  shows,
  targets,
  forts,
  bullets,
  waves,
  feature,
  attack,
  effects,
  bonus,
  bowls,
  jackpot,
  screens,
  boards,
  scene,
  devtools,
  host,
];

/**
 * Merged into a new object, so the parts' own tables stay as they are. Should two parts use the
 * same key, the later entry wins but stands in the place of the earlier one.
 */
export const REGISTRATIONS: Registrations = Object.assign({}, ...PARTS.map((part) => part.REGISTRATIONS));
/**
 * The same rule for equal keys holds here: of two installations for one step only the later part's
 * runs.
 */
export const INSTALLATIONS: Installations = Object.assign({}, ...PARTS.map((part) => part.INSTALLATIONS));
