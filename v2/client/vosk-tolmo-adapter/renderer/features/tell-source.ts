/*
 * Delivers one message to the game's handler for its number. An entry with a show function
 * receives the handler as a callback and decides what happens around it; an unknown number or
 * absent handler fails beforehand.
 */
import { fail } from '../../../../src/primitives';
import type { Message } from '../../hosted/game';
import type { BonusContext } from './BonusContext';
import { SOURCES } from './source-codes';
import type { SourcePayload } from './source-payload';

/** Gives the game a message of its own protocol. */
export function tellSource(context: BonusContext, code: number, payload: Message): void {
  const { main } = context.room;
  const source = SOURCES[code] ?? fail('VOSK_SOURCE_OPCODE');
  const handler = main[source.handler] ?? fail('VOSK_SOURCE_OPCODE');
  const handle = () => handler.call(main, payload);
  if (source.show) source.show(context, payload as SourcePayload, handle);
  else handle();
}
