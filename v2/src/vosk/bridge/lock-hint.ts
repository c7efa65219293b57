import { isRecord } from '../../primitives';

/** Shown when a fish can't be locked. */
export const VOSK_LOCK_HINT = '目标暂不可锁定，请点选其他鱼。';

/** How the pages are told that a locked fish is gone. */
export const VOSK_LOCK_UNAVAILABLE = 'VOSK_LOCK_TARGET_UNAVAILABLE';

/** The fish that a refused request had locked. */
export function rejectedLockTarget(request: unknown): { id: string; generation: number } | undefined {
  const { targetFishId: id, targetGeneration: generation } = isRecord(request) ? request : {};
  return typeof id === 'string' && Number.isSafeInteger(generation)
    ? { id, generation: generation as number }
    : undefined;
}
