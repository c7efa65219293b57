/** Reads and draws the art in a first-family game's package. A room's whole art set is `VoskRoomArt` in `room/`. */
export { useVoskPackages, voskPackages } from './package/packages';
export type { VoskPackages } from './package/packages';
export { VoskSourceArt } from './package/VoskSourceArt';
export { formatVoskAbbreviatedAmount, groupVoskAmount } from './picture/amount-text';
export { drawVoskBitmap, measureVoskBitmap, readVoskBitmapFont } from './picture/bitmap-font';
export type { VoskBitmapFont, VoskGlyph } from './picture/bitmap-font';
export { channelOf, channelValue } from './picture/channel-value';
export { clipMs } from './picture/clip-art';
export type { VoskClip, VoskClock, VoskFrameKey, VoskTrack } from './picture/clip-art';
export { clipSeconds, drawTrack, drawVoskClip, shownFrame } from './picture/draw-clip';
export { drawVoskArt } from './picture/frame-art';
export type { VoskFrameArt, VoskPose } from './picture/frame-art';
export { loadVoskPrefabVisual } from './prefab/prefab-visual';
export type { VisualOptions } from './prefab/visual-options';
