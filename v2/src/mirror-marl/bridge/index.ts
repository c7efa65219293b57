export { MirrorMarlParentRequests } from './MirrorMarlParentRequests';
export { assertMirrorMarlPublic } from './public-data';
export { checkMirrorMarlMessages, checkMirrorMarlReply } from './reply-check';
export { checkMirrorMarlWorldDescriptor, checkMirrorMarlWorldStamp } from './world-check';
