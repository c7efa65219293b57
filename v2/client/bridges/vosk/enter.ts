/*
 * Turns an admission into a mounted page and the shared `vosk.room` that the rest of the bridge
 * works on. The page's address is dealt with before the authority is asked for a room. Events that
 * come before the page does wait in `vosk.early` and are handed over once `vosk.room` is set.
 */
import { isRecord, requireValue } from '../../../src/primitives';
import type { HallRoom } from '../../../src/records/hall';
import type { VoskSourceId } from '../../../src/vosk/products';
import { VoskHost } from '../../hosts/VoskHost';
import { voskResumeSequences } from '../../hosts/vosk-intents';
import { state } from '../../main';
import { subgameUrl } from '../../SubgameAssets';
import { openPage, type PageKind, requirePage } from '../hosted-page';
import { enterHostedRoom } from '../room-entry';
import { takePageMessage } from './page-messages';
import { vosk, type VoskRoom } from './room';

const PAGE: PageKind = {
  id: 'vosk-original-host',
  end() {
    vosk.room = undefined;
    vosk.early = [];
  },
};

/** Enters a first-family room and shows it on the game's own page. */
export async function enterVoskRoom(type: HallRoom, sourceId: number): Promise<void> {
  const base = subgameUrl(sourceId, 'vosk/');
  requirePage(VoskHost.address(sourceId as VoskSourceId, base));
  vosk.early = [];
  await enterHostedRoom(type, (admission, scope, isCurrent) => {
    const init = readInit(admission.vosk, sourceId);
    const { shotSeq, propSequence } = voskResumeSequences(init, scope.sessionId);
    state.seq = shotSeq;
    // Reads `room`, which is declared after the mount, so it must not run before `openPage` has
    // returned. Messages of a page whose room was replaced are dropped.
    const hear = (message: unknown) => {
      if (vosk.room === room && isCurrent()) takePageMessage(room, message);
    };
    const host = openPage(PAGE, (root) => VoskHost.mount(root, init, hear, base));
    const room: VoskRoom = { scope, isCurrent, host, init, isFiring: false, propUses: new Map(), propSequence };
    vosk.room = room;
    for (const envelope of vosk.early.splice(0)) host.receive({ ...envelope });
    return host;
  });
}

function readInit(value: unknown, sourceId: number): VoskRoom['init'] {
  // For source 38002 the pack has to be `vosk38002-v1`, and the game type the number 38002.
  const isOwn = isRecord(value) && value.gameType === sourceId && value.gamePack === `vosk${sourceId}-v1`;
  requireValue(isOwn, 'VOSK_AUTHORITY_INIT_REQUIRED');
  return value as unknown as VoskRoom['init'];
}
