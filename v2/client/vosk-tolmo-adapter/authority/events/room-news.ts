/*
 * Holds the handlers for news that belongs to no single shot: inventory, luck, weapon changes,
 * boss warnings and formations. Most pass a few fields on to the renderer or another helper. A
 * formation does more, as it also enters its new fish in the shared table.
 */
import { requireValue } from '../../../../src/primitives';
import { displayBalance, integer } from '../../../../src/vosk/bridge';
import type { VoskSceneFish } from '../../../../src/vosk/records';
import { showLucky } from '../features/sessions';
import { checkFish } from '../fish/check-fish';
import type { Teller } from './happening';
import { tellSource } from './source';

export const inventoryChanged: Teller = ({ room, inventory }, { seat }) => {
  if (seat === room.ownSeat && room.gameType !== 14003) inventory.list();
};

export const luckyProgress: Teller = (parts, { seat, event }) => showLucky(parts, seat, event.lucky);

export const luckyAward: Teller = (parts, { seat, event, credit }) =>
  tellSource(parts, 74, { s: seat, p: displayBalance(event.reward ?? '0'), c: credit });

export const weaponChange: Teller = (parts, { seat, weapon }) => tellSource(parts, 62, { s: seat, w: weapon });

export const bossWarning: Teller = ({ room }) => {
  if (room.gameType !== 38002) room.unsupported('foreign-boss-warning');
};

/** A formation enters. The room's state may have brought it already. */
export const wave: Teller = ({ room, fish: table, locks }, { event, presentation }) => {
  const { phase, fish: told } = event;
  // The hosted games end it by themselves.
  if (phase === 'ended') return;
  room.formationAt = room.now();
  requireValue(Array.isArray(told), 'VOSK_WAVE_FISH');
  // Every fish is checked before the table is touched, so a bad row can't leave half a formation
  // behind.
  const rows = (told as VoskSceneFish[]).map((fish) => ({ key: checkFish(room, fish), fish }));
  // A formation whose fish are all known isn't shown again. An empty list doesn't count as known
  // and goes on to the renderer.
  if (rows.length > 0 && rows.every(({ key }) => table.has(key))) return;
  const formationId = integer(presentation.formationId ?? event.formationId, 0, 999);
  const local = rows.map(({ key, fish }) => {
    const known = table.get(key);
    // A known fish keeps its local id, so the renderer doesn't meet it under two numbers.
    const row = { localId: known?.localId ?? room.newLocalId(), fish };
    if (!known) {
      table.set(key, row);
      locks.observe(fish);
    }
    return row;
  });
  room.renderer.wave(local, formationId);
};
