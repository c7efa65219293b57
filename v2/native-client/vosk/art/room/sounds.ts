/*
 * Maps the sounds of the four games to addresses that a room can play. NAMES lists the file names
 * by source id; roomSounds resolves the common ones into named fields, and featureSounds resolves
 * the bonus games' cues into a map. The brannAudio and pelkoAudio functions cover what one game
 * has beyond that. All of it is synchronous, and a name the package lacks yields undefined, which
 * the lists and the cue map then drop.
 */
import { PELKO_SOUNDS } from '../../../../src/vosk/pelko-art/sounds';
import type { VoskSourceId } from '../../../../src/vosk/products';
import type { VoskSourceArt } from '../package/VoskSourceArt';

/** Sounds that a room plays, as addresses. A room is silent where its package has none. */
export interface RoomSounds {
  readonly bgm?: string;
  /** The room takes one of them by chance, on entry and after each wave. */
  readonly bgmVariants?: readonly string[];
  /**
   * Undefined when the game names no list, as in 38003, but an empty array when names are given
   * and none is found. Callers have to allow for both.
   */
  readonly waveMusic?: readonly string[];
  readonly bossMusic?: string;
  readonly shotSound?: string;
  readonly coinSound?: string;
  readonly waveSound?: string;
  readonly hitSound?: string;
  readonly laserStartSound?: string;
  readonly laserShootSound?: string;
  /**
   * Named here for game 38001 only; readQuillArt sets it separately for 14003.
   */
  readonly switchWeaponSound?: string;
  readonly wendButtonSound?: string;
}

/** What is said and played for captures in game 38001. */
export interface BrannAudio {
  readonly bonus?: string;
  readonly bigFish?: string;
  readonly voices: readonly string[];
  readonly button?: string;
}

/**
 * These fields hold several addresses. Leaving them out of "single" lets the compiler refuse a
 * lone name for them.
 */
type Lists = 'bgmVariants' | 'waveMusic';

interface SoundNames {
  readonly single: Readonly<Partial<Record<Exclude<keyof RoomSounds, Lists>, string>>>;
  readonly lists?: Readonly<Partial<Record<Lists, readonly string[]>>>;
  /** The first letters of the bonus games' sounds, and what follows for each cue. */
  readonly features?: readonly [prefix: string, cues: Readonly<Record<string, string>>];
}

/**
 * Counts from 1 and pads with zeros: numbered('audio/BGM_Coming_', 3) ends in 01, 02 and 03.
 */
const numbered = (name: string, count: number, digits = 2) =>
  Array.from({ length: count }, (_, i) => name + String(i + 1).padStart(digits, '0'));

/**
 * Endings shared by games 14003 and 38001; the prefix is put before them later. The
 * 'lightning-contact' cue is added per game because its ending differs, Lightning in one and
 * Thunder in the other.
 */
const CUES = {
  wheelBig: 'RouletteBig',
  wheelTurn: 'RouletteTurn',
  wheelScore: 'RouletteScore',
  wheelSmall: 'RouletteSmall',
  'bomb-jump': 'Bomb',
  SecretStart: 'SecretStart',
  SecretShow: 'SecretShow',
  SecretSelect: 'SecretSelect',
  RouletteScore: 'RouletteScore',
  EffectFly: 'EffectFly',
};

/**
 * Typed by VoskSourceId, so a new game id won't compile until it has an entry here.
 */
const NAMES: Readonly<Record<VoskSourceId, SoundNames>> = {
  14003: {
    single: {
      bgm: 'audio/bgm/Main1',
      laserStartSound: 'audio/sound/LaserStart',
      laserShootSound: 'audio/sound/LaserShoot',
    },
    lists: { waveMusic: ['audio/bgm/FishComing1'] },
    features: ['audio/sound/', { ...CUES, 'lightning-contact': 'Lightning' }],
  },
  38001: {
    single: {
      bgm: 'audio/BNMain',
      shotSound: 'audio/BNShoot',
      coinSound: 'audio/BNCoinJump',
      waveSound: 'audio/BNWave',
      hitSound: 'audio/BNHit',
      laserStartSound: 'audio/BNLaserStart',
      laserShootSound: 'audio/BNLaserShoot',
      switchWeaponSound: 'audio/BNSwitchWeapon',
    },
    lists: {
      bgmVariants: ['audio/BNMain', 'audio/BNMain2', 'audio/BNMain3'],
      waveMusic: ['audio/BNFishComing', 'audio/BNFishComing2', 'audio/BNFishComing3'],
    },
    features: ['audio/BN', { ...CUES, 'lightning-contact': 'Thunder' }],
  },
  38002: {
    single: {
      bgm: 'audio/BGM_Main',
      bossMusic: 'audio/BGM_Boss',
      shotSound: 'audio/Shoot',
      coinSound: 'audio/BigWin',
      waveSound: 'audio/FishComingWave',
      wendButtonSound: 'audio/ButtonClick',
    },
    lists: { waveMusic: numbered('audio/BGM_Coming_', 3) },
  },
  38003: {
    single: {
      bgm: PELKO_SOUNDS.music,
      bossMusic: PELKO_SOUNDS.bossMusic,
      shotSound: PELKO_SOUNDS.fire1,
      coinSound: PELKO_SOUNDS.coinsFly,
      waveSound: PELKO_SOUNDS.award,
    },
  },
};

/**
 * Keeps the order but closes gaps, so a position no longer tells which name it came from.
 */
const present = (sounds: readonly (string | undefined)[]) => sounds.filter((sound) => sound !== undefined);

/**
 * Fields from "single" are set even when the package lacks the sound, with undefined as their
 * value. Spread over another object, such a field would replace a value already there, so
 * overrides belong after the spread.
 */
export function roomSounds(source: VoskSourceArt): RoomSounds {
  const { single, lists = {} } = NAMES[source.sourceId];
  const addresses = Object.entries(single).map(([field, name]) => [field, source.audio(name)]);
  const several = Object.entries(lists).map(([field, names]) => [
    field,
    present(names.map((name) => source.audio(name))),
  ]);
  // The cast is needed because Object.fromEntries forgets the field names. The types of NAMES are
  // what ties those names to RoomSounds.
  return Object.fromEntries([...addresses, ...several]) as RoomSounds;
}

/** By cue; only those that the package has. */
export function featureSounds(source: VoskSourceArt): ReadonlyMap<string, string> {
  // Games without features fall back to no cues, so their map is empty. With them, 'bomb-jump'
  // becomes 'audio/sound/Bomb' in 14003 and 'audio/BNBomb' in 38001.
  const [prefix, cues] = NAMES[source.sourceId].features ?? ['', {}];
  const sounds = Object.entries(cues).map(([cue, name]) => [cue, source.audio(prefix + name)] as const);
  return new Map(sounds.filter((row): row is [string, string] => row[1] !== undefined));
}

/**
 * Voices are tried as VOX01 to VOX12, and absent ones are dropped, so the list may be shorter than
 * twelve or empty.
 */
export const brannAudio = (source: VoskSourceArt): BrannAudio => ({
  bonus: source.audio('audio/BNGetBonus'),
  bigFish: source.audio('audio/BNKillBigFish'),
  voices: present(numbered('audio/VOX', 12).map((name) => source.audio(name))),
  button: source.audio('audio/BNButton'),
});

/** What only game 38003 plays. */
export interface PelkoAudio {
  readonly button?: string;
  readonly switchWeapon?: string;
  /** By weapon level. */
  readonly shots: readonly (string | undefined)[];
  readonly freeze?: string;
  readonly summon?: string;
  readonly dragonAttack?: string;
  readonly dragonFlame?: string;
}

/**
 * Unlike the voices, shots are not filtered: a missing sound stays as undefined, so that index 0
 * is still fire1 and index 4 is still fire5. Dropping gaps would give weapon levels the wrong
 * sound.
 */
export const pelkoAudio = (source: VoskSourceArt): PelkoAudio => {
  const { button, switchWeapon, fire1, fire2, fire3, fire4, fire5, freeze, summon, dragonAttack, dragonFlame } =
    PELKO_SOUNDS;
  return {
    button: source.audio(button),
    switchWeapon: source.audio(switchWeapon),
    shots: [fire1, fire2, fire3, fire4, fire5].map((name) => source.audio(name)),
    freeze: source.audio(freeze),
    summon: source.audio(summon),
    dragonAttack: source.audio(dragonAttack),
    dragonFlame: source.audio(dragonFlame),
  };
};
