/** What lies over the player's room while the client itself is shown. */
const covers = new Set<object>();

/** For whatever shows the room and still has to start. Gives back what lets the player see it. */
export function coverRoom(): () => void {
  const cover = {};
  covers.add(cover);
  return () => void covers.delete(cover);
}

export const isRoomCovered = (): boolean => covers.size > 0;
