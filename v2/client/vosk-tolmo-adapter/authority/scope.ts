import type { Fields } from '../../../src/primitives';
import type { PageRoom } from './PageRoom';

const ROOM = ['gameType', 'gamePack', 'roomId', 'epoch'] as const;

/** Whether an envelope is about the room that the page shows. */
export const isOfRoom = (message: Fields, { init }: PageRoom): boolean =>
  message.protocol === 1 && ROOM.every((field) => message[field] === init[field]);

/** Whether a reply is for the page's own player. */
export const isOwnReply = (message: Fields, room: PageRoom): boolean =>
  isOfRoom(message, room) && message.ownSeat === room.ownSeat;
