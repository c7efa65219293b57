import { installShotAudioScope, type AudioController, type ShotAudioScope } from '../../syncs/shot-audio';
import type { HostedRoom } from '../room/HostedRoom';

/** What plays the games' sounds, and the sound of a shot. */
const SOUNDS: Readonly<Record<number, readonly [controller: string, shot: string]>> = {
  14003: ['AudioController', 'Fish_Shoot'],
  38001: ['BNAudioController', 'BNShoot'],
};

/** Lets each shot sound once. A game without sound is fine. */
export function scopeShotSound(room: HostedRoom): ShotAudioScope | undefined {
  const [name, shot] = SOUNDS[room.game] ?? [];
  const controller =
    name && room.hasScript(name) ? room.script<{ instance?: AudioController } | undefined>(name)?.instance : undefined;
  const scope = controller && installShotAudioScope(controller, shot);
  if (scope) room.undos.add(() => scope.dispose());
  return scope;
}
