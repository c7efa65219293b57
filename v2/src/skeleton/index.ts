/** Skeleton animations: their files, their data, one skeleton in its pose, and what plays and draws it. */
export { readAtlas, writeAtlas } from './atlas';
export type { Atlas } from './atlas';
export { Bone } from './Bone';
export { buildSkeleton } from './build';
export { SkeletonData } from './data';
export type { Attachment, Corners, Shade, SkeletonAnimation } from './data';
export { readSkeletonJson } from './document';
export type { AnimationDocument, AttachmentDocument, BoneDocument, SkeletonDocument } from './document';
export { readSkeletonBinary } from './read-binary';
export { Skeleton, Slot } from './Skeleton';
export { SkeletonPainter } from './SkeletonPainter';
export { applyAnimation, SkeletonPlayer } from './SkeletonPlayer';
export { writeSkeletonBinary } from './write-binary';
