/*
 * Lists the proxies, mediators and commands for sounds and voices under their registration names.
 * The import without a binding is needed because loading that module registers its component.
 */
import type { Installations, Registrations } from '../../framework/modules';
import './SoundEventComponent';
import { SoundMediator, SoundProxy } from './SoundProxy';
import { PlaySpeakSoundCommand, SpeakSoundMediator, SpeakSoundProxy } from './voices';

export const REGISTRATIONS: Registrations = {
  RegisterSoundCommand: { proxy: SoundProxy, mediator: SoundMediator },
  RegisterSpeakSoundCommand: {
    proxy: SpeakSoundProxy,
    mediator: SpeakSoundMediator,
    commands: [PlaySpeakSoundCommand],
  },
};

export const INSTALLATIONS: Installations = {};
