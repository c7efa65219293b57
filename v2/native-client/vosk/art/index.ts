/** Reads and draws the art in a first-family game's package. A room's whole art set is `VoskRoomArt` in `room/`. */
export { useVoskPackages, voskPackages } from '../../kit/package/packages';
export type { VoskPackages } from '../../kit/package/packages';
export { VoskSourceArt } from './package/VoskSourceArt';
export { formatVoskAbbreviatedAmount, groupVoskAmount } from '../../kit/picture/amount-text';
export { drawVoskBitmap, measureVoskBitmap, readVoskBitmapFont } from '../../kit/picture/bitmap-font';
export type { VoskBitmapFont, VoskGlyph } from '../../kit/picture/bitmap-font';
export { channelOf, channelValue } from '../../kit/picture/channel-value';
export { clipMs } from '../../kit/picture/clip-art';
export type { VoskClip, VoskClock, VoskFrameKey, VoskTrack } from '../../kit/picture/clip-art';
export { clipSeconds, drawTrack, drawVoskClip, shownFrame } from '../../kit/picture/draw-clip';
export { drawVoskArt } from '../../kit/picture/frame-art';
export type { VoskFrameArt, VoskPose } from '../../kit/picture/frame-art';
export { loadVoskPrefabVisual } from './prefab/prefab-visual';
export type { VisualOptions } from './prefab/visual-options';
