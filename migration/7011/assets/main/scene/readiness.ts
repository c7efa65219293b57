/** What each scene waits for before it can be entered. Flags of messages are used up by the entry. */
export const readiness = () => ({
  loading: { isLoadingResourceDone: false },
  lobby: { isSCUserInfoDone: false, isLobbyResourceDone: false },
  toBattle: { isCSQuickRoomLogin: false },
  battle: { isSCRoomLogin: false, isBattleResourceDone: false },
  toLobby: { isCSRoomLogout: false },
  betweenBattles: { isCSRoomLogout: false, isMaintenance: false },
});

export type Readiness = ReturnType<typeof readiness>;
