import { VOSK_CARRIERS } from '../carriers';

/** How a kind of fish of game 38003 is drawn. */
export interface PelkoFishArt {
  readonly type: number;
  /** Its number in the names of prefabs and pictures. */
  readonly number: number;
  readonly prefab: string;
  /** Clips of its model; a fish without them is flat. The first one is played as long as nothing else is. */
  readonly clips?: readonly string[];
  readonly scale: number;
  /** How far behind the others a model of this kind begins. */
  readonly depth?: number;
  /** Turns to where it swims. Bomb and dragon are turned by their own clocks. */
  readonly turns: boolean;
}

export const [PELKO_BOSS] = VOSK_CARRIERS[38003].Boss;
export const [PELKO_LIGHTNING] = VOSK_CARRIERS[38003].Lightning;
export const [PELKO_BOMB] = VOSK_CARRIERS[38003].Bomb;

const twoDigits = (number: number) => String(number).padStart(2, '0');

const flat = (type: number, number = type + 1, turns = true): PelkoFishArt => ({
  type,
  number,
  prefab: `prefab/fish/fish_${twoDigits(number)}`,
  scale: 1,
  turns,
});

const solid = (type: number, number: number, depth: number, clips: readonly string[], scale = 1): PelkoFishArt => ({
  type,
  number,
  prefab: `prefab/fish/3d/fish_${twoDigits(number)}`,
  clips,
  scale,
  depth,
  turns: type !== PELKO_BOMB && type !== PELKO_BOSS,
});

const SWIMMING = ['swim', 'hurt'];
/** Some of the game's own clips are misspelt. */
const SWINMING = ['swin', 'hurt'];

/** Every kind by its type. */
export const PELKO_FISH: readonly PelkoFishArt[] = [
  flat(0),
  flat(1, 2, false),
  flat(2),
  flat(3),
  flat(4),
  flat(5),
  flat(6, 7, false),
  ...[7, 8, 9, 10, 11, 12, 13].map((type) => flat(type)),
  solid(14, 17, -200, SWIMMING),
  solid(15, 18, -400, SWIMMING),
  solid(16, 19, -600, SWINMING),
  solid(17, 20, -800, SWINMING),
  solid(18, 21, -1000, SWIMMING),
  solid(19, 22, -1500, SWIMMING),
  solid(20, 23, -2000, SWINMING, 10),
  solid(PELKO_BOSS, 24, -500, ['idle', 'in', 'roar', 'attack01', 'attack02', 'out']),
  flat(PELKO_LIGHTNING, 15),
  solid(PELKO_BOMB, 16, 0, ['bombSpark']),
];

/** The picture of a fish where it is chosen. */
export const pelkoFishIcon = (number: number): string => `gui_fish_${twoDigits(number)}`;
