import { GROWTH_SYMBOL, hasGrowth } from '../../../../src/vosk/fish-settings';
import type { VoskFishBlock } from '../../../../src/vosk/records';
import type { TolmoGame } from '../../games';
import type { HostedRoom } from '../room/HostedRoom';

/** The kinds of 38002 that die in ways of their own. */
export const RED_ENVELOPE = 18;
export const WHEEL = 21;
export const BOSS = 22;

/** How the game presents a fish type, from its own settings. */
const MONEY = 5;
const GROWING = 6;

export const isBoss = ({ game }: HostedRoom, fishType: number) => game === 38002 && fishType === BOSS;

/** Other fish may look like the growing one, and stay as they are. */
const isLookalike = ({ fishType, sourceSymbolId }: VoskFishBlock) =>
  fishType === GROWTH_SYMBOL && (sourceSymbolId ?? GROWTH_SYMBOL) !== GROWTH_SYMBOL;

export const isGrowthFish = (game: TolmoGame, fish: VoskFishBlock) =>
  hasGrowth(game) && fish.fishType === GROWTH_SYMBOL && !isLookalike(fish);

const kindOf = ({ init }: HostedRoom, { fishType }: VoskFishBlock) => init.settings.fish.types[fishType - 1];

export const isMoneyKind = (room: HostedRoom, fish: VoskFishBlock) => kindOf(room, fish) === MONEY;
export const isGrowingKind = (room: HostedRoom, fish: VoskFishBlock) => kindOf(room, fish) === GROWING;

export const growsUp = (room: HostedRoom, fish: VoskFishBlock) => isGrowingKind(room, fish) && !isLookalike(fish);

export const hasBonus = ({ isBonus, bonusType }: VoskFishBlock): boolean => isBonus ?? Boolean(bonusType);
