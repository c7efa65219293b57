import type { Installations, Registrations } from '../framework/modules';
import './draws';
import './growth';
import './wheels';

/** Boards are components that tables name. */
export const REGISTRATIONS: Registrations = {};
export const INSTALLATIONS: Installations = {};
