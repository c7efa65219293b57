/** Skeleton animations on the app's stage. */
export { decodeVexaSpine38, skeletonRuntime } from './decode';
export type { DecodedSkeleton, SkeletonRuntime } from './decode';
export { VexaSpine38 } from './VexaSpine38';
export { skeletonBounds } from './skeleton-bounds';
