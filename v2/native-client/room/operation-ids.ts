import { hexOf } from '../../src/primitives';
/**
 * Numbers the requests of one room object: "prefix_" + random digits + "_1", "_2" … The gateway answers a repeated number
 * with its first reply, so a room must never use one twice.
 */
export function operationIds(prefix: string, randomBytes = 16): () => string {
  const bytes = crypto.getRandomValues(new Uint8Array(randomBytes));
  const nonce = hexOf(bytes);
  let serial = 0;
  return () => `${prefix}_${nonce}_${(serial += 1)}`;
}
