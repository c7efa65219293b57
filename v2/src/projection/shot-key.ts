/** What tells a shot from all others in a room: its number is its owner's own count. */
export const shotKey = (sessionId: string | undefined, shotSeq: number | undefined): string =>
  `${sessionId}:${shotSeq}`;
