/*
 * Holds the replies that don't depend on the state of the room, as tables from a command to the
 * number and body of its answer. answerCommand asks for the offline replies first, for the outside
 * ones only without a scope, and for the room's after its own handlers. An undefined result tells
 * it to look further.
 */
import type { MirrorMarlReply } from '../../../../src/mirror-marl/records';
import type { MarlSourceId } from '../../../../src/mirror-marl/sources';
import type { Fields } from '../../../../src/primitives';

/** The command that answers, in the same service, and its body; null is answered without messages. */
type FixedReply = readonly [cmd: number, body: Fields] | null;

const PASS = {
  lv: 1,
  exp: '0',
  need_exp: '0',
  reward_lv: 0,
  next_reward: '0',
  total_reward: '0',
  fund_id: 0,
  next_reward_lv: 0,
  reward: '0',
  total_exp: '0',
};
const NO_COMPETITION: FixedReply = [11, { display_time: '0', start_time: '0', end_time: '0', close_time: '0' }];

/** Parts of the games that this system doesn't have: seasons, funds, skins, competitions. They are told so. */
const OFFLINE: Readonly<Record<string, FixedReply>> = {
  '33/0': [1, PASS],
  '33/3': [4, { buy_mark: 0, price: '0', configs: [], fund_id: 0 }],
  '33/8': [9, { skins: [] }],
  '34/0': [1, { fund_id: 0 }],
  '34/2': [3, { configs: [] }],
  '34/9': null,
  '34/10': [11, { mark: 0, end_time: '0' }],
  '34/12': [13, { mark: 0 }],
  '27/3': null,
  '27/4': null,
};

const BY_SOURCE: Readonly<Record<MarlSourceId, Readonly<Record<string, FixedReply>>>> = {
  5001: { '39/10': NO_COMPETITION },
  5004: { '39/10': NO_COMPETITION, '28/9': [10, { count: 0 }] },
  5005: { '40/10': NO_COMPETITION },
  5009: { '40/10': NO_COMPETITION },
};

/**
 * Shared by the tables below, so that 21/32 is answered alike with and without a room.
 */
const NO_TASK: FixedReply = [33, { reward: '0' }];

/** What the games also ask before they have a room. */
const OUTSIDE: Readonly<Record<string, FixedReply>> = { '21/32': NO_TASK, '21/23': null };

const IN_ROOM: Readonly<Record<string, FixedReply>> = {
  '21/6': [7, { code: 1 }],
  '21/23': null,
  '21/24': null,
  '21/32': NO_TASK,
  '21/36': [37, { code: 1 }],
  '21/38': [39, { type: [] }],
};

/**
 * The entries of the game are laid over the common ones: 39/10 is answered for 5001, but gives
 * undefined for 5005, which has 40/10.
 */
export const offlineReply = (sourceId: MarlSourceId, command: string) =>
  replyOf({ ...OFFLINE, ...BY_SOURCE[sourceId] }, command);
export const outsideReply = (command: string) => replyOf(OUTSIDE, command);
export const roomReply = (command: string) => replyOf(IN_ROOM, command);

function replyOf(replies: Readonly<Record<string, FixedReply>>, command: string): MirrorMarlReply | undefined {
  if (!Object.hasOwn(replies, command)) return undefined;
  const reply = replies[command];
  if (!reply) return { messages: [] };
  const [cmd, body] = reply;
  // parseInt stops at the slash, so '33/8' answers as service 33 with command 9. The body is
  // cloned because the tables are shared by all replies: a change to one reply must not reach the
  // next.
  return { messages: [{ service: Number.parseInt(command, 10), cmd, body: structuredClone(body) }] };
}
