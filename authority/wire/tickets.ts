import { randomBytes } from 'node:crypto';
import { fail, requireValue, type Fields } from '../../v2/src/primitives';
import type { Clock } from '../clock';

/** What a ticket lets its bearer do: connect with this login, and play this product. */
export interface Pass {
  readonly token: string;
  readonly productId: string;
}

interface Ticket extends Pass {
  readonly code: string;
  readonly expiresAt: number;
}

/** A client whose clock is ahead by more takes its ticket for an old one. */
const LIFE_MS = 10 * 60_000;

/** For clients that open a socket for each product: a login has one such socket at a time. */
export class Tickets {
  /** The newest ticket of each login that hasn't used it. */
  private readonly issued = new Map<string, Ticket>();
  private readonly connected = new Set<string>();

  constructor(
    private readonly products: readonly string[],
    private readonly clock: Clock,
  ) {}

  issue(token: string, product: unknown): Fields {
    const productId = this.products.find((id) => id === product) ?? fail('ROOM_CLOSED');
    requireValue(!this.connected.has(token), 'ACCOUNT_CONNECTED');
    const now = this.clock();
    for (const [login, { expiresAt }] of this.issued) if (expiresAt <= now) this.issued.delete(login);
    const ticket = { token, productId, code: randomBytes(24).toString('base64url'), expiresAt: now + LIFE_MS };
    this.issued.set(token, ticket);
    // One process does the work of all.
    return { path: `/ws?ticket=${ticket.code}`, productId, workerId: 'worker_0', expiresAt: ticket.expiresAt };
  }

  /** Takes a ticket for a socket that has opened. It is good for one. */
  redeem(code: string): Pass | undefined {
    const ticket = [...this.issued.values()].find((each) => each.code === code);
    if (!ticket) return undefined;
    this.issued.delete(ticket.token);
    if (ticket.expiresAt <= this.clock()) return undefined;
    this.connected.add(ticket.token);
    return ticket;
  }

  /** The socket has closed. */
  release({ token }: Pass): void {
    this.connected.delete(token);
  }
}
