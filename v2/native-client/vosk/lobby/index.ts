/** The first family's lobbies, for the app's choice of a room. */
export { prepareNativeVoskLobby } from './prepare-lobby';
