import type { MarlSourceId } from '../sources';

/** A card's skeleton, where the hall's own scene doesn't bring one. */
export interface EntranceArt {
  readonly skeleton: string;
  readonly animation: string;
  readonly loop: boolean;
}

const entrance = (animation: string, loop: boolean, ...skeletons: readonly string[]): EntranceArt[] =>
  skeletons.map((skeleton) => ({ skeleton, animation, loop }));

export const entranceArt: Readonly<Record<MarlSourceId, readonly EntranceArt[] | undefined>> = {
  5001: entrance('animation', true, 'efJQ82rJ9Kk6Zrd5D3//r/', 'a1Cp/6zOdL36SkS2NdQXzG', '1eOWa7UsBLqL/mUeo8GY4y'),
  5004: undefined,
  5005: undefined,
  5009: [
    ...entrance('idle1', true, '24jmabjIhFmKmUMihmIKgf', '9eP4IlimNLf49gkGkkU+AW'),
    ...entrance('idle1', false, '31UalDC8RL6LuaEuo/dJwF', '63qM0jfo9Kypf9Iqhi6eo5'),
  ],
};

/** The node of the hall's scene whose armature is a card, in games without skeletons for them. */
export const armatureNode = (game: MarlSourceId, card: number): string | undefined =>
  entranceArt[game] ? undefined : `skin_room_default_item${card}`;

/** Whether the cards are pieces of the hall's scene, over a plain plate. A skeleton takes the place of a missing one. */
export const HAS_SCENE_CARDS: Readonly<Record<MarlSourceId, boolean>> = {
  5001: true,
  5004: false,
  5005: false,
  5009: false,
};

export const cardCount = (game: MarlSourceId): number => entranceArt[game]?.length ?? 3;

/** The numbers on the plaques of game 5009's cards. */
export const rate5009Frames = ['0.1bei', '1bei', '10bei', 'crazy_baseHall_crazyRoom'];

/** Nodes that may hold a card's plaque, in the order in which they are tried. */
const PLAQUES: Readonly<Record<MarlSourceId, readonly string[]>> = {
  5001: [],
  5004: ['skin_room_select_rate_bg'],
  5005: ['skin_room_rate_bg', 'skin_room_rate_', 'skin_room_rate', 'skin_room_select_rate_bg'],
  5009: ['skin_room_rate_bg', 'skin_room_rate'],
};

export const plaqueNodes = (game: MarlSourceId, card: number): string[] => PLAQUES[game].map((name) => name + card);

export const cardNode = (game: MarlSourceId, card: number): string =>
  (game === 5009 ? 'skin_room_item' : 'roomItem') + card;
