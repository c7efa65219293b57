/*
 * Turns the authority's catalogue and "me" replies into the rooms and wallet that the hall works
 * with. `hallRooms` checks each game, then makes a room of each enabled tier, with a `keel`
 * binding that records where it came from. `validateBinding` later compares that binding with the
 * room's own fields and the source tables, so both must build the scene id through `sceneId`. Bad
 * input throws with a code; nothing is repaired or left out silently except disabled tiers.
 */
import { coins, sourceCredits } from '../../src/numeric/money';
import { isInteger, isRecord, requireValue, type Fields } from '../../src/primitives';
import { familyOf, SOURCES } from '../../src/primitives/sources';
import { KEEL_TIERS, tiersOf } from '../../src/primitives/tiers';
import type { CatalogGame, CatalogTier, HallRoom, HallWallet, RoomBinding, TierId } from '../../src/records/hall';

export { coins, creditUnits, sourceCredits } from '../../src/numeric/money';
export { KEEL_TIERS } from '../../src/primitives/tiers';
export { SOURCES } from '../../src/primitives/sources';

/** The fields of a "me" reply that make the hall's wallet. */
export interface PlayerWallet {
  userId: string;
  displayId: string;
  nickname: string;
  balanceUnits: string;
  version: number;
  captureQa?: unknown;
}

/**
 * Exactly 64 lower-case hex digits.
 */
const CONTENT_VERSION = /^[0-9a-f]{64}$/;
const AUTHORITY_CONTRACT = 'keel-authority-v1';
const PROVENANCE = 'original-renderer-keel-authority';

/** A hall room's binding to the published content, when the two agree. */
export function validateBinding(room: HallRoom): RoomBinding {
  const binding = room.keel;
  // The binding repeats the room's game, tier and scene, so a change to just one side is noticed.
  // A missing binding fails at the first comparison.
  requireValue(
    binding?.schema === 1 &&
      binding.gameId === room.productId &&
      binding.sourceId === SOURCES[room.productId] &&
      tiersOf(binding.sourceId).includes(binding.tierId) &&
      binding.tierId === room.roomTypeId &&
      room.sceneId === sceneId(binding.sourceId, binding.tierId) &&
      typeof binding.contentVersion === 'string' &&
      CONTENT_VERSION.test(binding.contentVersion) &&
      isInteger(binding.revision, 1),
    'KEEL_RENDERER_BINDING_INVALID',
  );
  return binding;
}

/** One hall room for each enabled tier, in catalogue order. One bad game refuses the whole catalogue. */
export function hallRooms(catalog: unknown): HallRoom[] {
  requireValue(
    isRecord(catalog) && catalog.schema === 3 && catalog.amountScale === 10000 && Array.isArray(catalog.games),
    'KEEL_CATALOG_INVALID',
  );
  // Game ids met so far: a second game with the same id is refused, as its rooms would share their
  // product and tier ids.
  const seen = new Set<string>();
  return catalog.games.flatMap((game: unknown) => {
    requireValue(isPublishedGame(game) && !seen.has(game.gameId), 'KEEL_CATALOG_SOURCE_INVALID');
    seen.add(game.gameId);
    // Filtering comes first, so a disabled tier may be incomplete without harm to the catalogue.
    return game.tiers.filter((tier) => tier?.enabled).map((tier) => hallRoom(game, tier));
  });
}

/** Reads a "me" reply. */
export function playerWallet(reply: unknown): PlayerWallet {
  // The version must be a number, not a numeric string: 7 passes, '7' doesn't.
  const isOwn = isRecord(reply) && typeof reply.userId === 'string' && Number.isSafeInteger(reply.version);
  requireValue(isOwn, 'KEEL_WALLET_INVALID');
  coins(reply.balanceUnits);
  return reply as Fields & PlayerWallet;
}

/**
 * The balance is given both in coins and in units: '12345' units become '1.2345' coins.
 * `captureQa` appears only if the reply has it.
 */
export function hallWallet(reply: unknown, rooms: HallRoom[]): HallWallet {
  const player = playerWallet(reply);
  const { captureQa } = player;
  return {
    userId: player.userId,
    displayId: player.displayId,
    nickname: player.nickname,
    balance: coins(player.balanceUnits),
    balanceUnits: player.balanceUnits,
    amountScale: 10000,
    walletVersion: player.version,
    equipped: '1',
    cannons: [{ id: '1', stars: 0 }],
    rooms,
    ...(captureQa !== undefined && { captureQa }),
  };
}

/**
 * An unknown game id has no entry in `SOURCES`, and an integer `sourceId` never equals undefined,
 * so such a game is refused here.
 */
function isPublishedGame(game: unknown): game is CatalogGame {
  return (
    isRecord(game) &&
    typeof game.gameId === 'string' &&
    isInteger(game.sourceId) &&
    game.sourceId === SOURCES[game.gameId] &&
    Array.isArray(game.tiers) &&
    isInteger(game.revision, 1) &&
    typeof game.contentVersion === 'string'
  );
}

function isTierOf(sourceId: number, id: string): id is TierId {
  // The cast lets `includes` take any string; the list's own type would accept tier ids only.
  return (tiersOf(sourceId) as readonly string[]).includes(id);
}

function hallRoom(game: CatalogGame, tier: CatalogTier): HallRoom {
  const tierId = tier.id;
  // At least one bet is required because `powers[0]` is used below as the base bet.
  requireValue(
    isTierOf(game.sourceId, tierId) && Array.isArray(tier.betUnits) && tier.betUnits.length > 0,
    'KEEL_CATALOG_TIER_INVALID',
  );
  const { gameId, sourceId, revision, contentVersion } = game;
  const powers = tier.betUnits.map(sourceCredits);
  return {
    productId: gameId,
    productName: game.name,
    productIcon: game.icon,
    roomTypeId: tierId,
    name: tier.name,
    maxPlayers: game.maxPlayers,
    shotIntervalMs: game.shotIntervalMs,
    minimumCoins: coins(tier.minimumUnits),
    powers,
    cannonIds: ['1'],
    sceneId: sceneId(sourceId, tierId),
    releaseId: `keel_${sourceId}_${tierId}_${revision}_${contentVersion.slice(0, 40)}`,
    currency: { kind: 'pym-credit', goldUnitsPerCoin: 10000 },
    keel: { schema: 1, gameId, sourceId, tierId, contentVersion, revision },
    ...familyFields(sourceId, tierId, tier.name, powers[0]!),
  };
}

function sceneId(sourceId: number, tierId: TierId): string {
  // Beginner rooms of 7003 and 14003 get `dragon7003_beginner` and `keel_14003_beginner`. Changing
  // the form here makes bindings of rooms built earlier invalid.
  return `${familyOf(sourceId) === 'pym' ? 'dragon' : 'keel_'}${sourceId}_${tierId}`;
}

/** What the family's own selector and room read of the row besides the common fields. */
function familyFields(sourceId: number, tierId: TierId, name: string, baseBet: number): Partial<HallRoom> {
  switch (familyOf(sourceId)) {
    case 'm7011':
      return {
        mirror7011: {
          sourceId: 7011,
          contract: AUTHORITY_CONTRACT,
          enabledBulletTypes: [0],
          migrationStatus: 'keel',
        },
      };
    case 'marl':
      return { mirrorMarl: { sourceId, contract: AUTHORITY_CONTRACT, provenance: PROVENANCE } };
    case 'corvo':
      return { mirrorCorvo: { sourceId: 21008, contract: AUTHORITY_CONTRACT, provenance: PROVENANCE } };
    // The slot is the tier's place in `KEEL_TIERS`, counted from 0. The stake scale is the first
    // bet in whole thousands, rounded down: 2500 gives 2, and a bet below 1000 gives 0.
    case 'vosk':
      return {
        vosk: {
          lobby: {
            sourceSlot: KEEL_TIERS.indexOf(tierId),
            displayName: name,
            stakeScale: Math.floor(baseBet / 1000),
            provenance: 'candidate-test-not-original-server',
          },
        },
      };
    // The remaining families, `pym` among them, get by with the common fields.
    default:
      return {};
  }
}
