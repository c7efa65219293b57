/** Parts of the games' own lobbies that the client shows elsewhere: the player's bar, the sound button, veils and the like. */
export const LOBBY_HIDDEN: readonly string[] = [
  'UserID',
  'UserBar',
  'player',
  'VersionLabel',
  'version',
  'Voice',
  'Voice_BTN_Group',
  'EventBtn',
  'mask',
  'Mask',
  'WaitLoading',
];
