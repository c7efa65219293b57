/*
 * The page changes a hosted game only by putting something of its own in the place of a member, be it a method or a field.
 * It does so through these two functions, which also put it back:
 *
 *   withMember(target, 'setTimeout', ours, work)   for the length of one call
 *   replaceMember(target, 'playEffect', ours)      until the function that it returns is called
 */

/** Runs `work` with another value in place of the member. What was there comes back, whatever the work did, or threw. */
export function withMember<Target extends object, Member extends keyof Target, Result>(
  target: Target,
  member: Member,
  value: Target[Member],
  work: () => Result,
): Result {
  const restore = put(target, member, value);
  try {
    return work();
  } finally {
    restore();
  }
}

/**
 * Puts another value in place of the member and returns what takes it away again, once. Whatever else has come in its place
 * by then stays.
 */
export function replaceMember<Target extends object, Member extends keyof Target>(
  target: Target,
  member: Member,
  value: Target[Member],
): () => void {
  const restore = put(target, member, value);
  let isOver = false;
  return () => {
    if (!isOver && target[member] === value) restore();
    isOver = true;
  };
}

/** An inherited member is only covered, so that it shows again afterwards. */
function put<Target extends object>(target: Target, member: keyof Target, value: unknown): () => void {
  const own = Object.getOwnPropertyDescriptor(target, member);
  Object.defineProperty(target, member, {
    value,
    configurable: true,
    writable: true,
    enumerable: own?.enumerable ?? true,
  });
  return () => {
    if (own) Object.defineProperty(target, member, own);
    else delete target[member];
  };
}
