import { codeOf, isInteger, isRecord, requireValue, type Fields } from '../../../src/primitives';
import {
  inRoom,
  readRoomCommand,
  type RoomCommandName,
  type RoomReply,
  type RoomRequest,
} from '../../../src/records/commands/room';
import { VOSK_LOCK_HINT } from '../../../src/vosk/bridge';
import type { PageMessage } from '../../hosts/dialects';
import {
  voskActionBody,
  voskExchangeBody,
  voskExchangeReply,
  voskInventoryBody,
  voskInventoryReply,
} from '../../hosts/vosk-intents';
import { calls, state } from '../../main';
import { playerText } from '../../main/player-texts';
import { pageError, remember } from '../page-error';
import { keepExchange } from './envelopes';
import { fire } from './fire';
import { refuse, tellRefusal } from './refusal';
import { answer, vosk, type VoskRoom } from './room';

const MOST_ERRORS = 16;
/** What a page may not ask for before the room shows. */
const NOT_YET: readonly unknown[] = ['vosk.intent.fire', 'vosk.intent.exchange'];

type TakeIntent = (room: VoskRoom, intent: Fields) => Promise<void>;

const INTENTS: Readonly<Record<string, TakeIntent>> = {
  'vosk.intent.leave': () => calls.leaveRoom(),
  'vosk.intent.fire': fire,
  'vosk.intent.weapon': (room, intent) =>
    act(room, intent, 'room.equip', () => ({ ...room.scope, cannonId: String(intent.weaponLevel) })),
  'vosk.intent.special': (room, intent) =>
    intent.action === 'prop'
      ? useProp(room, intent)
      : act(room, intent, 'room.vosk.action', () => voskActionBody(room.scope, room.init, intent)),
  'vosk.intent.inventory': askInventory,
  'vosk.intent.exchange': askExchange,
};

/** Takes whatever the page says. */
export function takePageMessage(room: VoskRoom, message: unknown): void {
  const fields = isRecord(message) ? message : {};
  const { type, code, capabilities, stack, context } = fields;
  vosk.lastMessage = { type, code, capabilities };
  if (type === 'vosk.bridge.error') remember(vosk.errors, { code, stack, context }, MOST_ERRORS);
  if (type === 'vosk.bridge.notice' && code === VOSK_LOCK_HINT) return calls.log(VOSK_LOCK_HINT);
  if (type === 'vosk.bridge.notice' || type === 'vosk.bridge.error') {
    return calls.fail(pageError(code, 'VOSK_BRIDGE_FAILED'));
  }
  if (state.screen === 'entering' && NOT_YET.includes(type)) {
    return tellRefusal(room, 'ROOM_NOT_READY', fields.sequence);
  }
  if (typeof type === 'string' && Object.hasOwn(INTENTS, type)) INTENTS[type]!(room, fields).catch(calls.fail);
}

/** Sends a request whose outcome the page sees in the room itself. */
async function act<Name extends RoomCommandName>(
  room: VoskRoom,
  intent: Fields,
  method: Name,
  body: () => RoomRequest<Name>,
): Promise<void> {
  if (state.screen === 'leaving') return;
  try {
    await calls.rpc(method, body());
  } catch (error) {
    refuse(room, error, intent);
  }
}

/** The authority may have taken a use whose answer never came. */
const isUnanswered = (error: unknown) => codeOf(error) === 'REQUEST_TIMEOUT';

/** A prop that is pressed while another one is under way comes after it. A second tap on the same one is no second use. */
async function useProp(room: VoskRoom, { propType }: Fields): Promise<void> {
  const { propUses } = room;
  if (propUses.has(propType)) return;
  const before = [...propUses.values()];
  const use = Promise.all(before).then(async () => {
    // After an answer that never came it would be much too late.
    if (before.length === 0 || room.unansweredProp === undefined) await askForProp(room, propType);
  });
  propUses.set(propType, use);
  try {
    await use;
  } finally {
    propUses.delete(propType);
  }
}

/** Every use has a number of its own. Only one whose answer never came is asked for again, so that it can't count twice. */
async function askForProp(room: VoskRoom, propType: unknown): Promise<void> {
  if (state.screen === 'leaving' || !room.isCurrent()) return;
  const { unansweredProp } = room;
  const sequence = unansweredProp === propType ? room.propSequence : room.propSequence + 1;
  room.propSequence = sequence;
  room.unansweredProp = undefined;
  try {
    const use = readRoomCommand('room.vosk.prop', { propType, sequence });
    await calls.rpc('room.vosk.prop', inRoom(room.scope, use));
  } catch (error) {
    if (isUnanswered(error)) room.unansweredProp = propType;
    refuse(room, error, undefined);
  }
}

/** Sends a request and tells the page what has come of it, be it a refusal. */
async function ask<Name extends 'room.vosk.inventory' | 'room.vosk.exchange'>(
  room: VoskRoom,
  method: Name,
  body: () => RoomRequest<Name>,
  tell: (result?: RoomReply<Name>, code?: string) => PageMessage,
): Promise<RoomReply<Name> | undefined> {
  try {
    requireValue(state.screen !== 'leaving', 'ROOM_LEAVING');
    const result = await calls.rpc(method, body());
    answer(room, tell(result));
    return result;
  } catch (error) {
    answer(room, tell(undefined, codeOf(error, 'REQUEST_FAILED')));
    return undefined;
  }
}

async function askInventory(room: VoskRoom, intent: Fields): Promise<void> {
  const { requestId } = intent;
  // The page could not tell which request an answer belongs to.
  if (!isInteger(requestId, 1)) return;
  const body = () => voskInventoryBody(room.scope, intent);
  await ask(room, 'room.vosk.inventory', body, (result, code) => {
    const reply = voskInventoryReply(room.init, requestId, result, code);
    return code === undefined ? reply : { ...reply, text: playerText(code) };
  });
}

async function askExchange(room: VoskRoom, intent: Fields): Promise<void> {
  const { scope, init } = room;
  const result = await ask(
    room,
    'room.vosk.exchange',
    () => voskExchangeBody(scope, init, intent),
    (reply, code) => {
      requireValue(!reply || reply.sessionId === scope.sessionId, 'WD_EXCHANGE_SCOPE');
      return voskExchangeReply(init, intent.operationId, reply, code);
    },
  );
  if (result && room.isCurrent()) keepExchange(room, result.wdExchange);
}
