export { MirrorCorvoParentRequests } from './MirrorCorvoParentRequests';
export { assertMirrorCorvoPublic } from './public-data';
export { checkMirrorCorvoMessages, checkMirrorCorvoReply } from './reply-check';
