/** Skeleton animations, under the names that games know: `sp.Skeleton` and `sp.SkeletonData`. */
export { SkeletonAnimation as Skeleton } from './skeleton-animation';
export { SkeletonAsset as SkeletonData } from './skeleton-asset';
