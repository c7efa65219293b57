/*
 * Sends each authority event to the one teller for its kind. Room kinds are looked up first and
 * need no player; the others are dropped unless the event's session is among the room's players. A
 * kind in neither table is passed over without an error.
 */
import type { Envelopes } from '../envelopes';
import type { VoskEvent } from '../room-state';
import { hitOf } from '../rows/hit';
import { tellItemBomb } from './item-bomb';
import { tellLaunch, tellShotEnd } from './shots';
import { tellInventory, tellPlayerNews, tellRoar } from './player-news';
import { tellRoomNews } from './room-news';
import { tellStage } from './stage-receipt';

type Teller = (out: Envelopes, event: VoskEvent) => void;

/** What the authority settles with a laser's beam. It shows with the feature's own events. */
const collectBeam: Teller = ({ memory, rows }, event) => {
  // Without a budget for the grant there is no weapon to reckon the hits with, so nothing is
  // collected.
  const budget = memory.budgets.grant(event.grantId);
  if (!budget) return;
  const hits = (event.parts ?? []).map((part) => hitOf(memory, part, { ...event, captured: true }, budget.weapon));
  // The budget has to hold the hits before the players' rows are told anew.
  memory.budgets.capture(budget.grantId, hits);
  rows.playersChanged();
};

const ROOM_NEWS: Readonly<Record<string, Teller>> = {
  'boss-warning': tellRoomNews,
  'boss-lifecycle': tellRoomNews,
  'room-status': tellRoomNews,
  wave: tellRoomNews,
  'vosk-wave': tellRoomNews,
  'vosk-room': tellRoomNews,
};

/** These count only while their player is in the room. */
const PLAYER_NEWS: Readonly<Record<string, Teller>> = {
  launch: tellLaunch,
  impact: tellShotEnd,
  remove: tellShotEnd,
  beam: collectBeam,
  'vosk-stage': tellStage,
  'vosk-item-bomb-started': tellItemBomb,
  'vosk-item-bomb-stage': tellItemBomb,
  'vosk-inventory-changed': tellInventory,
  'vosk-lucky': tellPlayerNews,
  lucky: tellPlayerNews,
  prop: tellPlayerNews,
  'vosk-prop': tellPlayerNews,
  'vosk-roar': tellRoar,
};

export function tellEvent(out: Envelopes, event: VoskEvent): void {
  const { kind, sessionId } = event;
  const isPresent = out.room.players.some((player) => player.sessionId === sessionId);
  const tell = ROOM_NEWS[kind] ?? (isPresent ? PLAYER_NEWS[kind] : undefined);
  tell?.(out, event);
}
