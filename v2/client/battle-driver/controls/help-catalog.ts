import { fail, isInteger, isRecord, requireValue, type Fields } from '../../../src/primitives';
import { playerApi, state } from '../../main';

/** What the help tells of the room's odds: the authority's own numbers. */
export interface HelpCatalog {
  readonly sourceId: number;
  readonly targetRtpBps: number;
  readonly volatility?: 'low' | 'standard' | 'high';
  readonly fish?: readonly HelpFish[];
}

interface HelpFish {
  readonly symbolId: number;
  readonly multiple: number;
  readonly name?: string;
  readonly kind?: string;
  readonly prizes?: readonly { readonly multiple: number; readonly weight: number }[];
}

const VOLATILITIES: readonly unknown[] = ['low', 'standard', 'high'];
const MAX_FISH = 512;
const MAX_PRIZES = 1024;
const MAX_MULTIPLE = 100_000;

const check: (condition: unknown) => asserts condition = (condition) =>
  requireValue(condition, 'PYM_HELP_AUTHORITY_INVALID');

/** Nothing where no game record is at hand. A record that doesn't fit the pack must not be shown as its odds. */
export function currentPymHelpCatalog(pack: number): HelpCatalog | undefined {
  const { nativeBattleHost: host, currentType } = state;
  const game: unknown = host?.gateway.scope
    ? host.gateway.game
    : playerApi.games.find(({ gameId }) => gameId === currentType?.productId);
  return game === undefined ? undefined : readHelpCatalog(game, pack);
}

export function readHelpCatalog(game: unknown, pack: number): HelpCatalog {
  const { sourceId, targetRtpBps, volatility, fish } = isRecord(game) ? game : fail('PYM_HELP_AUTHORITY_INVALID');
  check(sourceId === pack && isInteger(targetRtpBps, 100, 10_000));
  check(volatility === undefined || VOLATILITIES.includes(volatility));
  return Object.freeze({
    sourceId: pack,
    targetRtpBps,
    ...(volatility !== undefined && { volatility: volatility as HelpCatalog['volatility'] }),
    ...(fish !== undefined && { fish: readList(fish, MAX_FISH, readFish) }),
  });
}

function readList<Row>(list: unknown, longest: number, read: (row: Fields) => Row): readonly Row[] {
  check(Array.isArray(list) && list.length <= longest);
  return Object.freeze(
    list.map((row: unknown) => {
      check(isRecord(row));
      return Object.freeze(read(row));
    }),
  );
}

function readFish({ symbolId, multiple, name, kind, prizes }: Fields): HelpFish {
  check(isInteger(symbolId));
  return {
    symbolId,
    multiple: readMultiple(multiple),
    ...(name !== undefined && { name: readText(name, 256) }),
    ...(kind !== undefined && { kind: readText(kind, 64) }),
    ...(prizes !== undefined && { prizes: readList(prizes, MAX_PRIZES, readPrize) }),
  };
}

function readPrize({ multiple, weight }: Fields) {
  check(isInteger(weight, 1));
  return { multiple: readMultiple(multiple), weight };
}

function readMultiple(value: unknown): number {
  check(typeof value === 'number' && value > 0 && value <= MAX_MULTIPLE);
  return value;
}

function readText(value: unknown, longest: number): string {
  check(typeof value === 'string' && value.length <= longest);
  return value;
}
