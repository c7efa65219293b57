import { melody, sound as mix, SOUNDS, type Samples } from '../kit';
import { tideCall } from '../music/effects';
import { bazookaShot, dragonShot, iceShot, rocketShot } from '../weapons/sounds';
import { sound, type Piece } from './piece';
import type { Row } from './pack';
import { soundRow } from './tables';

/** One sound of a pack: its number in the tables, the name that code may ask for, and how it is made. */
export type SoundEntry = readonly [
  id: number,
  name: string,
  make: () => Samples,
  options?: { volume?: number; music?: boolean },
];

/** Files and table rows for a list of sounds. Several numbers may share one file. */
export function soundSet(entries: readonly SoundEntry[]): { pieces: Piece[]; rows: Row[] } {
  const files = new Map(entries.map(([, name, make]) => [name, make]));
  return {
    pieces: [...files].map(([name, make]) => sound(name, make)),
    rows: entries.map(([id, name, , options]) => soundRow(id, name, options)),
  };
}

const roar = () =>
  mix([
    {
      pitch: 120,
      to: 46,
      wave: 'saw',
      length: 1.5,
      volume: 0.7,
      muffle: 900,
      muffleTo: 260,
      attack: 0.12,
      decay: 1.1,
      vibrato: 0.06,
    },
    { pitch: 74, to: 38, wave: 'triangle', length: 1.6, volume: 0.6, attack: 0.1, vibrato: 0.05 },
    { pitch: 1, wave: 'noise', length: 1.3, volume: 0.55, muffle: 1600, muffleTo: 200, attack: 0.1, decay: 1.3 },
  ]);

const step = () =>
  mix([
    { pitch: 70, to: 30, wave: 'triangle', length: 0.45, volume: 0.95, decay: 2 },
    { pitch: 1, wave: 'noise', length: 0.3, volume: 0.5, muffle: 420, muffleTo: 80, decay: 2.4 },
  ]);

/** The rest at the end lets its last note die away. */
const season = (tune: string) => () => {
  const notes = `${tune} -*4`;
  return melody(0.13, [
    { notes, sound: { wave: 'triangle', volume: 0.4, decay: 2 }, ring: 3 },
    { notes, sound: { volume: 0.15, decay: 3 }, ring: 2 },
  ]);
};

const bet = (from: number, to: number) => () =>
  mix([from, to].map((pitch, i) => ({ pitch, wave: 'triangle', at: i * 0.05, length: 0.14, volume: 0.4, decay: 3 })));

/** Presses of buttons, shots and changes of cannons, for every game. */
export const COMMON_SOUNDS: readonly SoundEntry[] = [
  [201, 'ButtonOn', SOUNDS.open],
  [202, 'ButtonOff', SOUNDS.close],
  [203, 'MenuOn', SOUNDS.open],
  [204, 'MenuOff', SOUNDS.close],
  [1201, 'BetUp', bet(784, 1047)],
  [1202, 'BetDown', bet(1047, 784)],
  [1203, 'CannonOn', SOUNDS.open],
  [1204, 'CannonOff', SOUNDS.close],
  [1301, 'FortChange', SOUNDS.click],
  [1302, 'FortFire', SOUNDS.shot, { volume: 0.6 }],
  [1341, 'BazookaChange', SOUNDS.open],
  [1342, 'BazookaFire', bazookaShot, { volume: 0.7 }],
  [1351, 'DrillChange', SOUNDS.open],
  [1352, 'DrillFire', SOUNDS.heavyShot, { volume: 0.7 }],
  [1361, 'FrostChange', SOUNDS.open],
  [1362, 'FrostFire', SOUNDS.net, { volume: 0.7 }],
  [1363, 'SuperFrostChange', SOUNDS.open],
  [1364, 'SuperFrostFire', iceShot, { volume: 0.8 }],
  [1701, 'TideWarning', tideCall],
];

export const ABYSS_SOUNDS: readonly SoundEntry[] = [
  [3151, 'AbyssWalk', step, { volume: 0.45 }],
  [3152, 'AbyssRoar', roar, { volume: 0.6 }],
];

/** Shots and arrivals of 7003's paid cannons. */
export const FESTIVE_SOUNDS: readonly SoundEntry[] = [
  [4012, 'FireworkFire', rocketShot, { volume: 0.7 }],
  [4013, 'FireworkChange', SOUNDS.open],
  [4015, 'TigerFire', SOUNDS.net, { volume: 0.8 }],
  [4016, 'TigerChange', SOUNDS.open],
  [4018, 'DragonFire', dragonShot, { volume: 0.8 }],
  [4019, 'DragonChange', SOUNDS.open],
];

export const SEASON_SOUNDS: readonly SoundEntry[] = [
  [9001, 'SeasonNian', season('c5 e5 g5 c6 g5 c6*2')],
  [9002, 'SeasonMoon', season('e5 g5 b5 e6 b5*2')],
  [9003, 'SeasonPumpkin', season('a4 c5 d#5 a5 d#5 a5*2')],
  [9004, 'SeasonReindeer', season('g5 g5 g5*2 g5 c6*2')],
];

/** What is heard when a season's guest is caught, by its symbol. */
export const GUEST_SOUNDS: Readonly<Partial<Record<number, number>>> = { 900: 9001, 901: 9002, 902: 9003, 903: 9004 };
