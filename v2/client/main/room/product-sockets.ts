import { DomainError } from '../../../src/primitives';
import type { HallRoom } from '../../../src/records/hall';
import type { OriginalKeelSocket } from '../../keel/OriginalKeelSocket';
import { ProductSocket } from '../../keel/ProductSocket';
import { calls } from '../calls';
import { api } from '../player-api';
import { roomLifecycle, state } from '../state';
import { LOADING } from '../texts';

let manager: ProductSocket<OriginalKeelSocket> | undefined;

/** Keeps the room socket, or one for each product where the login names a routing. The app has no use for it. */
export function productSockets(): ProductSocket<OriginalKeelSocket> {
  manager ??= new ProductSocket({
    origin: location.origin,
    ticket: (_, productId, limitMs) => api('/api/ws-ticket', { productId }, limitMs),
    connect: (path, productId) => calls.connectSocket(path, productId),
  });
  return manager;
}

/** Opens the socket of the room's product, where each product has its own. */
export async function ensureProductSocket({ productId }: HallRoom): Promise<void> {
  if (state.nativeBattleHost || !productSockets().enabled) return;
  const generation = roomLifecycle.capture();
  const { me, token } = state;
  const isCurrent = () => roomLifecycle.current(generation) && state.me === me && state.token === token;
  state.screen = 'entering';
  calls.log(LOADING);
  try {
    await productSockets().ensure(productId);
    if (!isCurrent()) throw new DomainError('ROOM_CONTEXT_CHANGED');
  } finally {
    if (isCurrent()) state.screen = 'hall';
  }
}
