import { createHash, randomBytes } from 'node:crypto';
import { fail } from '../../v2/src/primitives';
import type { Clock } from '../clock';

const IDLE_LIMIT_MS = 12 * 3600_000;
const SESSIONS_PER_USER = 8;

interface Login {
  readonly userId: string;
  readonly usedAt: number;
}

/** Who is logged in. A session lives in memory only, under a digest of its token. */
export class Sessions {
  /** What was used last comes last. */
  private readonly logins = new Map<string, Login>();

  constructor(private readonly clock: Clock) {}

  open(userId: string): string {
    const own: string[] = [];
    for (const [key, login] of this.logins) {
      if (this.isOver(login)) this.logins.delete(key);
      else if (login.userId === userId) own.push(key);
    }
    for (const key of own.slice(0, -(SESSIONS_PER_USER - 1))) this.logins.delete(key);
    const token = randomBytes(32).toString('base64url');
    this.logins.set(digest(token), { userId, usedAt: this.clock() });
    return token;
  }

  /** The user of a token; "AUTH_REQUIRED" when it is unknown, ended or too old. */
  userOf(token: string): string {
    const key = digest(token);
    const login = this.logins.get(key);
    this.logins.delete(key);
    if (!login || this.isOver(login)) return fail('AUTH_REQUIRED');
    this.logins.set(key, { ...login, usedAt: this.clock() });
    return login.userId;
  }

  close(token: string): void {
    this.logins.delete(digest(token));
  }

  /** Nobody has used it for too long. */
  private isOver({ usedAt }: Login): boolean {
    return this.clock() - usedAt > IDLE_LIMIT_MS;
  }
}

const digest = (token: string) => createHash('sha256').update(token).digest('base64');
