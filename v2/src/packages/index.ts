export { BundleIndex, filesByAsset, readBundleConfig } from './bundle-config';
export type { BundleConfig, PackPlace } from './bundle-config';
export { readClip, readClipDocument, readVoskChannels, WrapMode } from './clip';
export type {
  ChannelProperty,
  Clip,
  ClipEvent,
  FrameKey,
  FrameTrack,
  SwitchTrack,
  VoskChannel,
  VoskChannels,
} from './clip';
export { cconDocument } from './clip-container';
export { lastKeyAt, readCurve, sampleVoskChannel } from './curve';
export type { VoskCurveKey } from './curve';
export { compressId, expandId, ownerId } from './ids';
export { readImport } from './import-document';
export type { AssetRecord, Dependency, FieldCode, ImportCodes, Instance } from './import-document';
export { LAYERS } from './layers';
export { readWholeClip } from './whole-clip';
export type { WholeClip } from './whole-clip';
