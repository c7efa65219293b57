import { withMember } from '../../../vosk-page/replace';

/** Runs a handler of the game, in which a method that the game would call does nothing. */
export function holdStill<Owner extends object, Method extends keyof Owner>(
  owner: Owner | undefined,
  method: Method,
  handle: () => void,
): void {
  if (typeof owner?.[method] !== 'function') return handle();
  withMember(owner, method, (() => {}) as Owner[Method], handle);
}
