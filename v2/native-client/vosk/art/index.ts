/**
 * Reads and draws the art in a first-family game's package. A room's whole art set is `VoskRoomArt` in `room/`. What isn't
 * this family's own comes from the app's drawing kit, under the names that the family's rooms know it by.
 */
export { VoskSourceArt } from './package/VoskSourceArt';
export { gamePackages as voskPackages, useGamePackages as useVoskPackages } from '../../kit/package/packages';
export type { GamePackages as VoskPackages } from '../../kit/package/packages';
export {
  groupAmount as groupVoskAmount,
  shortAmount as formatVoskAbbreviatedAmount,
} from '../../kit/picture/amount-text';
export { channelOf, channelValue } from '../../kit/picture/clip-art';
export { clipMs } from '../../kit/picture/clip-art';
export type {
  ClipArt as VoskClip,
  ClipClock as VoskClock,
  ClipFrame as VoskFrameKey,
  ClipTrack as VoskTrack,
} from '../../kit/picture/clip-art';
export { clipSeconds, drawClip as drawVoskClip, drawTrack } from '../../kit/picture/draw-clip';
export { drawArt as drawVoskArt } from '../../kit/picture/frame-art';
export type { FrameArt as VoskFrameArt, Pose as VoskPose } from '../../kit/picture/frame-art';
export { playParticles as createVoskWendEmitter } from '../../kit/picture/particles';
export type { ParticleArt as VoskWendParticleSpec } from '../../kit/picture/particles';
export {
  drawPictureText as drawVoskBitmap,
  measurePictureText as measureVoskBitmap,
  readPictureFont as readVoskBitmapFont,
} from '../../kit/picture/picture-font';
export type { Glyph as VoskGlyph, PictureFont as VoskBitmapFont } from '../../kit/picture/picture-font';
export { loadPrefabVisual as loadVoskPrefabVisual } from '../../kit/prefab/prefab-visual';
export type { VisualOptions } from '../../kit/prefab/visual-options';
