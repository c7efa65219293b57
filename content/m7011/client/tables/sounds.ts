import {
  SoundTableEnum,
  SpeakSoundGroupTableEnum,
  TypeSoundEnum,
  type SpeakSoundGroupTableData,
} from '../../../../migration/7011/assets/main/tables/records';
import { MIRROR7011_SONGS } from '../../../../v2/src/mirror7011/art';
import { SOUND_REFS, VOICES } from '../../sounds';
import { nameOf } from './art';
import { named, table } from './rows';

/** The song that is heard is the highest of those that play: a sea's, a bonus game's, the boss's. */
const layerOf = (song: number) => (song < 2000 ? 1 : song < 24_000 ? 3 : 2);
/** The browser's room turns the same files down by itself. */
const VOLUME = { song: 0.3, effect: 0.4 };
/** Sounds that would pile up when many are caught at once. */
const ALONE = [1601, 2001, 24001, 24005];

const nameOfSound = (id: number) =>
  Object.entries(SoundTableEnum).find(([, value]) => value === id)?.[0] ?? `Sound${id}`;

const sounds = Object.keys(SOUND_REFS).map((key) => {
  const id = Number(key);
  const isSong = (MIRROR7011_SONGS as readonly number[]).includes(id);
  return {
    id,
    enumName: nameOfSound(id),
    soundName: nameOf(SOUND_REFS[key]!.path),
    volume: isSong ? VOLUME.song : VOLUME.effect,
    type: isSong ? TypeSoundEnum.BGM : TypeSoundEnum.SE,
    order: isSong ? layerOf(id) : 0,
    isLoop: isSong,
    isOnlyOne: isSong || ALONE.includes(id),
    fadeInTime: isSong ? 0.8 : 0,
    fadeOutTime: isSong ? 0.8 : 0,
  };
});

/** The same lines in every language: they are calls of creatures. */
const voice = ({ other, ids }: (typeof VOICES)[keyof typeof VOICES]) => {
  const lines = Array.from({ length: 20 }, (_, index) => (ids as readonly number[])[index] ?? 0);
  return {
    isShowByOther: other,
    random: true,
    ...Object.fromEntries(
      lines.flatMap((id, i) => [`soundIDDefault${i + 1}`, `soundIDCN${i + 1}`].map((n) => [n, id])),
    ),
  } as Omit<SpeakSoundGroupTableData, 'id' | 'enumName' | 'enumNote'>;
};

export const soundTables = [
  table('SoundConfig', {}, [{ id: 1, enableRecycleLimit: true, moduleLimit: 20, muteLowOrderSE: false }]),
  table('Sound', { assetGroupIndex: 0, isPreload: false }, sounds),
  table(
    'SpeakSoundGroup',
    {},
    named(SpeakSoundGroupTableEnum, {
      symbol100: voice(VOICES[1]),
      symbol11_14_Male: voice(VOICES[2]),
      symbol15_18_Female: voice(VOICES[3]),
      symbol0_10: voice(VOICES[2]),
    }),
  ),
];
