import { VOSK_SPECIES } from '../../../v2/src/vosk/species';
import type { Colour } from '../../kit';
import { fishRows } from '../art/fish-rows';
import { JELLIES, swimmer } from '../art/swimmer';
import type { Row } from '../bundle/rows';
import type { GameLook } from './look';

/** Those above it have prefabs. */
export const LAST_PLAIN = 23;
/** A fish is a little longer than what a shot can hit, small ones more so. */
const lengthOf = (radius: number) => radius * 2.1 + 18;

/** Light around a fish, by what it pays at the least. */
const LIGHTS: readonly (readonly [multiple: number, light: Colour])[] = [
  [60, '#ffb52a'],
  [30, '#ffe08a'],
  [15, '#bff4ff'],
];
const lightOf = (multiple: number): Colour | undefined => LIGHTS.find(([least]) => multiple >= least)?.[1];

/** Jellyfish count their width, and are longer than wide. */
const BELL = 0.66;

/** Fish of one size share an image, by the first number of each. */
const SHEETS = [
  [19, 'large'],
  [13, 'middle'],
  [1, 'small'],
] as const;
const sheetOf = (number: number) => `texture/fish/${SHEETS.find(([first]) => number >= first)![1]}`;
/** Apart from the others, so that a lobby can show them before those have come. */
export const LOBBY_FISH = 'texture/fish/lobby';

/** All fish that are drawn by clips alone. */
export const fish = ({ sourceId, tiers, hues = {}, sets = [] }: GameLook): Row[] =>
  VOSK_SPECIES[sourceId]
    .filter(({ symbolId }) => symbolId <= LAST_PLAIN && !sets.includes(symbolId))
    .flatMap(({ symbolId, name, radius, multiples }) => {
      const leads = JELLIES.has(name);
      const width = lengthOf(radius) * (leads ? BELL : 1);
      const look = { leads, rocks: leads, looksLeft: true, light: lightOf(multiples[0] ?? 1), hue: hues[symbolId] };
      const fish = `Fish_${symbolId}`;
      const sheet = tiers.some((tier) => tier.includes(fish)) ? LOBBY_FISH : sheetOf(symbolId);
      return fishRows(fish, () => swimmer(name, width, look), sheet);
    });
