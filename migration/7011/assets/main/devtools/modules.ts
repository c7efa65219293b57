/*
 * Executes StartupMockCommand when this module is installed; it has nothing to register.
 */
import type { Installations, Registrations } from '../framework/modules';
import { StartupMockCommand } from './StartupMockCommand';

export const REGISTRATIONS: Registrations = {};

export const INSTALLATIONS: Installations = {
  StartupMockCommand: () => new StartupMockCommand().execute(),
};
