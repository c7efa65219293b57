/*
 * Puts the room's opening state on the renderer and then tells the client that the page is ready.
 * Seats and members come first, then the bonus games and shots of the sessions, the boss, the
 * fish, and last the launch events. The calls work on one shared set of parts, so the fish table
 * is filled before the ready message goes out, and the exchange and the inventory follow it.
 */
import type { Fields } from '../../../src/primitives';
import type { VoskBridgeInit, VoskSceneFish } from '../../../src/vosk/records';
import { tellEvent } from './events/tell-event';
import { syncSessions } from './features/sessions';
import { checkFish } from './fish/check-fish';
import { arrivals } from './fish/arrivals';
import { showMember } from './members/seats';
import type { AdapterParts } from './parts';

const CAPABILITIES = [
  'original-tolmo-root',
  'authority-ordinary-presentation',
  'authority-special-presentation',
  'original-special-intents',
  'absolute-balance',
];
const EXCHANGE = ['exchange', 'cash-out'];
const UNSUPPORTED = ['achievement-remote-service', ...EXCHANGE, 'wd-weapon-9-10'];

/** Shows the room as it is when the page comes to it, and tells the client that the page is ready. */
export function enterRoom(parts: AdapterParts): void {
  const { room, exchange, inventory, fire } = parts;
  const { init, renderer, gameType } = room;
  const { members } = init;
  const snapshot: Partial<VoskBridgeInit['snapshot']> = init.snapshot ?? {};
  const launches: unknown[] = snapshot.launchEvents ?? [];
  renderer.transaction(() => {
    renderer.enter(init);
    renderer.seats(members);
  });
  for (const member of members) showMember(parts, member);
  // The sessions of init win over those of the snapshot, even when their list is empty; without
  // either, nobody has a session.
  const sessions = init.sessions ?? snapshot.sessions ?? [];
  syncSessions(parts, sessions, members);
  fire.follow(sessions as unknown as Fields[]);
  if (snapshot.bossLifecycle != null) renderer.bossLifecycle(snapshot.bossLifecycle);
  enterFish(parts, snapshot.fish ?? []);
  for (const launch of launches) tellEvent(parts, launch as Fields, members);

  // With an exchange on offer, 'exchange' and 'cash-out' leave the list and the other two features
  // stay on it.
  const unsupported = UNSUPPORTED.filter((feature) => !exchange.isOffered || !EXCHANGE.includes(feature));
  room.emit({
    type: 'vosk.bridge.ready',
    protocol: 1,
    gameType,
    capabilities: CAPABILITIES,
    unsupported,
    gameplayVerified: false,
  });
  if (exchange.isOffered) exchange.show('open');
  if (gameType !== 14003) inventory.list();
}

function enterFish({ room, fish: table }: AdapterParts, list: readonly VoskSceneFish[]): void {
  if (list.length === 0) return;
  // All fish get their number and their row in the table before the renderer hears of any.
  const entered = list.map((fish) => {
    const key = checkFish(room, fish);
    const row = { localId: room.newLocalId(), fish };
    table.set(key, row);
    return row;
  });
  const { alone, formations } = arrivals(room, entered);
  room.renderer.fish(alone, []);
  for (const [formationId, fish] of formations) room.renderer.wave(fish, formationId);
}
