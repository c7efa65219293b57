/**
 * Reads and draws the art in a first-family game's package. A room's whole art set is `VoskRoomArt` in `room/`. What isn't
 * this family's own comes from the app's drawing kit, under the names that the family's rooms know it by.
 */
export { VoskSourceArt } from './package/VoskSourceArt';
export { gamePackages as voskPackages } from '../../kit/package/packages';
export {
  groupAmount as groupVoskAmount,
  shortAmount as formatVoskAbbreviatedAmount,
} from '../../kit/picture/amount-text';
export { channelValue, clipMs } from '../../kit/picture/clip-art';
export type { ClipArt as VoskClip, ClipTrack as VoskTrack } from '../../kit/picture/clip-art';
export { drawTrack } from '../../kit/picture/draw-clip';
export { drawArt as drawVoskArt } from '../../kit/picture/frame-art';
export type { FrameArt as VoskFrameArt } from '../../kit/picture/frame-art';
export { playParticles as createVoskWendEmitter } from '../../kit/picture/particles';
export type { ParticleArt as VoskWendParticleSpec } from '../../kit/picture/particles';
export {
  drawPictureText as drawVoskBitmap,
  measurePictureText as measureVoskBitmap,
  readPictureFont as readVoskBitmapFont,
} from '../../kit/picture/picture-font';
export type { PictureFont as VoskBitmapFont } from '../../kit/picture/picture-font';
export { loadPrefabVisual as loadVoskPrefabVisual } from '../../kit/prefab/prefab-visual';
