import type { Installations, Registrations } from '../framework/modules';
import './auto/boards';
import './draws';
import './growth';
import './scratch/cards';
import './wheels';

/** Boards are components that tables name. */
export const REGISTRATIONS: Registrations = {};
export const INSTALLATIONS: Installations = {};
