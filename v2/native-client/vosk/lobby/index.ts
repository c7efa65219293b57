/** The first family's lobbies, for the app's choice of a room. */
export { prepareNativeVoskLobby } from './prepare-lobby';
export { useLobbySkeletons } from './skeletons';
export type { LobbyActor, SkeletonDecoder, SkeletonFile } from './skeletons';
