import { performance } from 'node:perf_hooks';
import { hallRooms } from '../../v2/client/keel/KeelCatalog';
import { KeelConnection } from '../../v2/client/keel/KeelConnection';
import { KeelGameGateway } from '../../v2/client/keel/KeelGameGateway';
import { KeelPlayerApi } from '../../v2/client/keel/KeelPlayerApi';
import { fetchProjection } from '../../v2/client/keel/projections';
import { ScriptedAuthority } from '../../v2/client/keel/testing/ScriptedAuthority';
import { decodeFrame, encodeFrame } from '../../v2/keel-client/wire-v4';
import type { AuthorityRoomState } from '../../v2/src/records/authority';
import { CrowdedRoom } from './crowded-room';

const STATES = 40;
const ROUNDS = 40;

/** One game of each family, and the others of the families whose games differ most. */
const GAMES = [7001, 7003, 14003, 38001, 38002, 38003, 21008, 5001, 5004, 5009, 7011];

type Figures = Record<string, { ratio: number; limit: number }>;
type Work = (bytes: Uint8Array) => void;

/**
 * How many times as long as decoding the messages the work on them takes. The two take turns, and the best round of each
 * counts: the machine does other things too.
 */
async function ratioToDecoding(messages: readonly Uint8Array[], prepare: () => Promise<Work>): Promise<number> {
  const best = { decoding: Infinity, working: Infinity };
  for (let round = 0; round < ROUNDS; round++) {
    const work = await prepare();
    const start = performance.now();
    for (const bytes of messages) decodeFrame(bytes);
    const between = performance.now();
    for (const bytes of messages) work(bytes);
    best.working = Math.min(best.working, performance.now() - between);
    best.decoding = Math.min(best.decoding, between - start);
  }
  return best.working / best.decoding;
}

/** From the socket's bytes to the installed state and its delivery, without the family's part. */
export async function measureIntake(): Promise<Figures> {
  const room = new CrowdedRoom(7001);
  const { game } = room.gateway;
  const api = new KeelPlayerApi(() => '');
  api.games = [game];
  api.rooms = hallRooms({ schema: 3, amountScale: 10000, games: [game] });

  /** A client in the room. Its next packet is number 4: three replies have brought it there. */
  const enter = async (): Promise<Work> => {
    const authority = new ScriptedAuthority();
    let delivered = 0;
    let due = () => {};
    const connection = new KeelConnection({
      ...authority.platform,
      url: '',
      token: '',
      games: api.games,
      deferEvents: true,
      soon: (work) => {
        due = work;
        return () => {};
      },
      onEvent: (event, body) => gateway.receive(event, body),
      onClosed: (reason) => Promise.reject(new Error(reason)),
    });
    const gateway = new KeelGameGateway(connection, api, () => (delivered += 1), async () => () => ({
      methods: {},
      receive: (state) => [{ event: 'room', body: state }],
    }));
    await connection.open();
    await gateway.request('room.enter', { productId: game.gameId, roomTypeId: 'beginner' });
    due();
    authority.socket.send = () => {};
    return (bytes) => {
      connection.receive(bytes);
      due();
      if (gateway.room!.fish.length === 0) throw new Error('not installed');
    };
  };
  const packets = Array.from({ length: STATES }, (_, index) =>
    encodeFrame({ seq: 4 + index, messages: [{ event: 'room', body: room.next() }] }).slice(),
  );
  return { 'room states from bytes to delivery / decoding': { ratio: await ratioToDecoding(packets, enter), limit: 1.5 } };
}
