/*
 * Turns a snapshot and the table data beside it into values that the room model assigns to itself.
 * `readBattle` and `readTable` both finish before that assignment, so a throw in either leaves the
 * model as it was. The magazine reader also serves events.
 */
import { isInteger, isRecord, requireValue, type Fields } from '../../primitives';
import { publicMirror7011Magazine, type Mirror7011Magazine } from '../magazine';
import type { Mirror7011PublicPlayer } from '../public-players';
import { MIRROR7011_BULLET_TYPES } from '../public-room';
import type { Mirror7011Fish, Mirror7011Projectile } from '../records';
import { projectMirror7011SourceState, type Mirror7011SourceState } from '../source-state';
import { checkFish, checkProjectile, isSeat } from './entities';
import { isInterval } from './init';

const MOST_FISH = 2000;
const MOST_PROJECTILES = 1000;
const SEATS = 3;
const BULLET_KEYS = MIRROR7011_BULLET_TYPES.map(String);

/** What a snapshot says of the room. */
export interface BattleState {
  background: number;
  fish: Map<string, Mirror7011Fish>;
  projectiles: Map<string, Mirror7011Projectile>;
  enabledBulletTypes: number[];
  magazines: Mirror7011Magazine[];
  sourceStates: Mirror7011SourceState[];
  /** Only some snapshots carry them. */
  bulletIntervals?: Record<string, number>;
}

/** Reads all of a snapshot before any of it may count. */
export function readBattle(battle: Fields): BattleState {
  // The defaults stand in for `undefined` only; a null background or list is refused below.
  const { background = 1, enabledBulletTypes: types, magazines, bulletIntervals, sourceStates = [] } = battle;
  requireValue(isInteger(background, 1, 3), 'MIRROR7011_BACKGROUND');
  // Sizes are tested before the rows, so an overlong list is refused without reading its entries.
  requireValue(isList(battle.fish, MOST_FISH) && isList(battle.projectiles, MOST_PROJECTILES), 'MIRROR7011_STATE_SIZE');
  // Where two rows share an id, the later one wins.
  const fish = byId(battle.fish.map(checkFish));
  const projectiles = byId(battle.projectiles.map(checkProjectile));
  const areTypes = isList(types) && types.every((type) => MIRROR7011_BULLET_TYPES.includes(type));
  requireValue(areTypes, 'MIRROR7011_BULLET_TYPES');
  const state: BattleState = {
    background,
    fish,
    projectiles,
    enabledBulletTypes: [...types] as number[],
    magazines: magazines === undefined ? [] : readMagazines(magazines),
    sourceStates: [],
  };
  // The key is added only when there is something to say. An explicit `undefined` would wipe the
  // model's intervals on assignment; without the key they stay. A table that does come replaces
  // the old one whole.
  if (bulletIntervals !== undefined) state.bulletIntervals = readIntervals(bulletIntervals);
  requireValue(isList(sourceStates), 'MIRROR7011_SOURCE_STATE');
  state.sourceStates = sourceStates.map(projectMirror7011SourceState);
  return state;
}

export function readMagazines(value: unknown): Mirror7011Magazine[] {
  requireValue(isList(value), 'MIRROR7011_MAGAZINES');
  return value.map(publicMirror7011Magazine);
}

/** The player's money and the players at the table, which come beside a snapshot. */
export function readTable(players: unknown, walletCredit: unknown) {
  requireValue(walletCredit === undefined || isInteger(walletCredit), 'MIRROR7011_WALLET_CREDIT');
  requireValue(players === undefined || arePlayers(players), 'MIRROR7011_PLAYERS');
  // Spreading `false` adds nothing, so what wasn't given is left out and the model keeps its
  // former wallet or players. A wallet of 0 is still passed on, as the test is against
  // `undefined`.
  return { ...(walletCredit !== undefined && { walletCredit }), ...(players !== undefined && { players }) };
}

const arePlayers = (value: unknown): value is Mirror7011PublicPlayer[] =>
  isList(value, SEATS) && value.every((player) => isRecord(player) && isSeat(player.seat));

function readIntervals(value: unknown): Record<string, number> {
  // Object keys are strings, so they are compared with the bullet types turned into strings.
  const areIntervals =
    isRecord(value) && Object.entries(value).every(([type, ms]) => BULLET_KEYS.includes(type) && isInterval(ms));
  requireValue(areIntervals, 'MIRROR7011_BULLET_INTERVAL');
  return { ...value } as Record<string, number>;
}

const isList = (value: unknown, most = Infinity): value is unknown[] => Array.isArray(value) && value.length <= most;

const byId = <Row extends { id: string }>(rows: readonly Row[]) => new Map(rows.map((row) => [row.id, row]));
