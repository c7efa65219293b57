/** Names a shot in its launch and in its impacts. */
export const shotKey = (sessionId: string, seq: number): string => `${sessionId}:${seq}`;
