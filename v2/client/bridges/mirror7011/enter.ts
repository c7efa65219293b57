/*
 * Opens the page for a room of game 7011 once the hosted entry has admitted the player. The
 * admission's snapshot is translated and checked first, then kept as shared state, and then the
 * page is opened with the init data built from it. From then on the page's messages go to
 * `takePageMessage` for as long as this room is the one in `mirror7011`.
 */
import type { Mirror7011BattleSnapshot } from '../../../src/mirror7011/records';
import { isInteger, requireValue } from '../../../src/primitives';
import type { RoomScope } from '../../../src/records/authority';
import type { HallRoom } from '../../../src/records/hall';
import type { Mirror7011RoomInit } from '../../../src/mirror7011/room';
import { Mirror7011RoomHost } from '../../hosts/Mirror7011RoomHost';
import { state } from '../../main';
import { subgameUrl } from '../../SubgameAssets';
import { openPage, type PageKind, requirePage } from '../hosted-page';
import { enterHostedRoom } from '../room-entry';
import { keepSnapshot, mirrorEnvelope } from './battle';
import { takePageMessage } from './page-messages';
import { mirror7011, type Mirror7011Room } from './room';

const PAGE: PageKind = {
  id: 'mirror7011-original-room',
  stop: { type: 'mirror7011.stop' },
  end() {
    mirror7011.intents.clear();
    mirror7011.room = undefined;
    mirror7011.snapshot = undefined;
  },
};

/** Enters a room of the fifth family and shows it on the game's own page. */
export async function enterMirrorRoom(type: HallRoom): Promise<void> {
  const base = subgameUrl(7011, 'migration/7011/');
  requirePage(`${base}room.html`);
  Object.assign(mirror7011, { events: 0, errors: [] });
  await enterHostedRoom(type, (admission, scope, isCurrent) => {
    mirror7011.intents.configure(scope);
    // Without a battle in the admission, the empty object lets `mirrorEnvelope` refuse with
    // MIRROR7011_SNAPSHOT_SCOPE instead of failing on undefined.
    const snapshot = (admission.mirror7011 ?? {}) as Mirror7011BattleSnapshot;
    // Throws on an unusable snapshot, so it comes before the snapshot is kept and the page is
    // opened.
    const init = makeInit(snapshot, scope);
    keepSnapshot(snapshot);
    // The next shot is numbered one higher: after 17 shots it goes out as 18.
    state.seq = ownMember(snapshot).shots;
    const hear = (message: unknown) => {
      // A page whose room has been replaced may still speak; its messages are dropped here.
      if (mirror7011.room === room && isCurrent()) takePageMessage(room, message);
    };
    const host = openPage(PAGE, (root) => new Mirror7011RoomHost(root, init, hear, base));
    const room: Mirror7011Room = { host, isCurrent, isFiring: false };
    mirror7011.room = room;
    return host;
  });
}

/** Present: the envelope of the same snapshot has been made. */
const ownMember = ({ room }: Mirror7011BattleSnapshot) => room.members.find(({ userId }) => userId === state.me)!;

function makeInit(entry: Mirror7011BattleSnapshot, { roomId, epoch }: RoomScope): Mirror7011RoomInit {
  const { snapshot, players, walletCredit } = mirrorEnvelope(entry);
  const { sourceId, fireIntervalMs } = snapshot;
  requireValue(sourceId === 7011 && isInteger(fireIntervalMs), 'MIRROR7011_AUTHORITY_INIT_REQUIRED');
  const { powers, keel } = state.currentType!;
  return {
    roomId,
    epoch,
    selfUserId: state.me,
    selfSeat: ownMember(entry).seat,
    betCredits: [...powers],
    fireIntervalMs,
    snapshot,
    players,
    walletCredit,
    amountScale: keel ? 10000 : 1000,
  };
}
