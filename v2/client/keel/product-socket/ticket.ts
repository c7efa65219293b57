import { isInteger, isRecord, requireValue } from '../../../src/primitives';

/**
 * The path of a ticket for this product's worker, on the page's own origin. Whether it is still good only the server can say:
 * the device's clock may be wrong.
 */
export function ticketPath(ticket: unknown, productId: string, origin: string): string {
  requireValue(
    isRecord(ticket) &&
      typeof ticket.path === 'string' &&
      isSocketPath(ticket.path, origin) &&
      ticket.productId === productId &&
      typeof ticket.workerId === 'string' &&
      /^worker_[0-7]$/.test(ticket.workerId) &&
      isInteger(ticket.expiresAt),
    'PRODUCT_SOCKET_TICKET_INVALID',
  );
  return ticket.path as string;
}

function isSocketPath(path: string, origin: string): boolean {
  if (!path.startsWith('/ws?') || path.includes('#')) return false;
  const url = new URL(path, origin);
  const query = [...url.searchParams];
  return (
    url.origin === new URL(origin).origin && query.length === 1 && query[0]![0] === 'ticket' && query[0]![1] !== ''
  );
}
