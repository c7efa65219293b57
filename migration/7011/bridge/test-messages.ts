/** What a client says to the bridge page, for tests. */
const scope = { roomId: 'r', epoch: 2 };
/**
 * The userId "u" and commandSessionId "s" come back in operation ids such as "7011:u:s:1".
 */
export const init = {
  type: 'mirror7011.init',
  protocol: 1,
  mode: 'authority',
  authorityContract: 'mirror7011-authority-v1',
  ...scope,
  userId: 'u',
  playerId: 7,
  displayName: 'Ann',
  commandSessionId: 's',
  creditScale: 1000,
  enabledBullets: [0],
};
/**
 * The eventId follows from the sequence, so two calls with the same arguments make a true repeat.
 */
export const event = (sequence: number, command: string, fields = {}, channel = 'transport') => ({
  type: 'mirror7011.authority',
  protocol: 1,
  ...scope,
  sequence,
  eventId: `e${sequence}`,
  channel,
  command,
  fields,
});
