import { randomBytes, scrypt, timingSafeEqual } from 'node:crypto';
import { promisify } from 'node:util';

const scryptKey = promisify<string, Buffer, number, Buffer>(scrypt);
const BYTES = 32;
/** Node has four threads for this and for all files: the books must not wait for a crowd at the door. */
const AT_ONCE = 2;

let busy = 0;
const waiting: (() => void)[] = [];

async function derive(password: string, salt: Buffer, bytes: number): Promise<Buffer> {
  if (busy === AT_ONCE) await new Promise<void>((resolve) => waiting.push(resolve));
  else busy += 1;
  try {
    return await scryptKey(password, salt, bytes);
  } finally {
    // Whoever comes next takes this place over.
    const next = waiting.shift();
    if (next) next();
    else busy -= 1;
  }
}

/** Salt and key of a password, in base64. The password itself is never kept. */
export interface PasswordHash {
  salt: string;
  key: string;
}

export async function hashPassword(password: string): Promise<PasswordHash> {
  const salt = randomBytes(16);
  const key = await derive(password, salt, BYTES);
  return { salt: salt.toString('base64'), key: key.toString('base64') };
}

/** Without a hash, for an unknown account, it takes just as long and fails. */
export async function isPassword(password: string, hash: PasswordHash | undefined): Promise<boolean> {
  const salt = hash ? Buffer.from(hash.salt, 'base64') : randomBytes(16);
  const expected = hash ? Buffer.from(hash.key, 'base64') : randomBytes(BYTES);
  return timingSafeEqual(await derive(password, salt, BYTES), expected) && hash !== undefined;
}
