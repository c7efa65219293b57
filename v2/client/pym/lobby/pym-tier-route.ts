import { tiersOf } from '../../../src/primitives/tiers';
import { familyOf, SOURCES } from '../../../src/primitives/sources';
import type { HallRoom, TierId } from '../../../src/records/hall';

/** The pack whose lobby a product opens; nothing for a product of another family. */
export function pymLobbySource(productId: string): number | undefined {
  const source = Object.hasOwn(SOURCES, productId) ? SOURCES[productId]! : 0;
  return familyOf(source) === 'pym' ? source : undefined;
}

/** What the player has seen of a room, and must still hold when it is entered. */
const SHOWN = [
  'sceneId',
  'releaseId',
  'minimumCoins',
  'powers',
  'cannonIds',
  'maxPlayers',
] as const satisfies readonly (keyof HallRoom)[];

const looksTheSame = (one: HallRoom, other: HallRoom): boolean =>
  SHOWN.every((field) => JSON.stringify(one[field]) === JSON.stringify(other[field]));

/** The room of a chosen tier as it is published now. `before`: as it was when the lobby opened. */
export function resolvePymTier(
  productId: string,
  tierId: TierId,
  before: HallRoom,
  rooms: readonly HallRoom[],
): HallRoom {
  const pack = pymLobbySource(productId);
  const isOurs = (room: HallRoom) => room.productId === productId && room.roomTypeId === tierId;
  if (!pack || !tiersOf(pack).includes(tierId) || !isOurs(before)) throw new Error('场次不匹配，请重新选场');
  const [room, ...others] = rooms.filter(isOurs);
  if (!room || others.length > 0) throw new Error('当前场次已关闭或配置重复');
  if (room.sceneId !== `dragon${pack}_${tierId}` || !looksTheSame(room, before)) {
    throw new Error('场次规则已更新，请重新选场');
  }
  return room;
}
