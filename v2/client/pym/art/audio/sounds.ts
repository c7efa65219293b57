import { sound, type SoundChannel } from '../../../../../engine/index';
import { playTracked } from './PymAudioSettings';
import { resolvePymSoundResource } from './PymSeasonAudio';
import { activePack } from '../active-pack';

/** Plays a sound of the active pack by its id or its enum name. `loops` 0 plays until it is stopped. */
export function dragonSoundChannel(key: number | string, loops = 1): SoundChannel | undefined {
  const { tables, resources, lang, holiday } = activePack().meta;
  const column = typeof key === 'string' ? 'enumName' : 'id';
  const row = tables.Sound?.find((each) => each[column] === key);
  if (!row) return undefined;
  const name = row.soundName ?? row.name ?? row.resName;
  const url = typeof name === 'string' ? resolvePymSoundResource(resources, name, { lang, holiday }) : undefined;
  return url ? playTracked(row, (volume) => sound.play(url, { loops, volume })) : undefined;
}

export const dragonSound = (key: number | string): SoundChannel | undefined => dragonSoundChannel(key);
