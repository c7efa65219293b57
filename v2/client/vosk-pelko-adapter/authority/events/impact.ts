import { requireValue, type Fields } from '../../../../src/primitives';
import { pelkoDisplayBalance } from '../../../../src/vosk/bridge';
import { PELKO_BOMB, PELKO_LIGHTNING } from '../../../../src/vosk/pelko-art/fish';
import type { VoskHit } from '../../../../src/vosk/records';
import type { Capture, PelkoPush } from '../../renderer/PelkoDriver';
import { balanceOf, type Envelope } from '../envelopes/envelope';
import { sceneFish } from '../envelopes/fish-rows';
import type { PelkoRoom } from '../PelkoRoom';
import { fieldsOf, integer, levelOf, point, seatOf } from '../values';
import { projectileId } from './shots';

/** What the game calls a hit that strikes more fish than one, by the fish that was hit. */
const CHAINS: Readonly<Record<number, number>> = { [PELKO_LIGHTNING]: 1, [PELKO_BOMB]: 2 };

/** A shot's end: what it hit and caught, or that it came back. */
export function impactPush(room: PelkoRoom, event: Fields, envelope: Envelope): PelkoPush {
  const { hits } = event;
  requireValue(Array.isArray(hits), 'PELKO_HITS');
  const seat = seatOf(event);
  const id = projectileId(event);
  const ends = { s: seat, p: balanceOf(envelope, seat) };
  const [root] = hits as VoskHit[];
  if (!root) return { opcode: 15, payload: { ...ends, ids: [id] } };

  const rows = hits as VoskHit[];
  const areDistinct = new Set(rows.map(({ fishId }) => String(fishId))).size === rows.length;
  requireValue(areDistinct, 'PELKO_DUPLICATE_CHAIN');
  const caught = rows.filter(({ captured }) => captured);
  const capture = {
    key: `${room.init.epoch}:${seat}:${id}`,
    // Where the authority doesn't say where a fish was, the game knows it from its own.
    fish: caught.filter(({ fish }) => fish?.vosk.position).map((hit) => carrierOf(room, hit, event.at as number)),
  };
  return {
    opcode: 16,
    payload: {
      ...ends,
      id,
      w: levelOf(event),
      hf: {
        fid: root.fishId,
        ft: root.fishType,
        bt: CHAINS[root.fishType] ?? 0,
        r: root.rate,
        ws: pelkoDisplayBalance(root.reward),
        d: root.captured,
        pt: fieldsOf(event.presentation).propType ?? 0,
        cf: caught.map(({ fishId }) => fishId),
        kf: caught.map(({ fishId, fishType, reward }) => ({
          fid: fishId,
          ft: fishType,
          ws: pelkoDisplayBalance(reward),
        })),
      },
    },
    ...(root.captured && { capture }),
  };
}

/** Where the authority has a caught fish. It must be the one that was hit, and on the screen by then. */
function carrierOf({ fish: known }: PelkoRoom, hit: VoskHit, at: number): Capture['fish'][number] {
  const { fishId: id, generation, fishType } = hit;
  const fish = sceneFish(hit.fish);
  const { startsInMs, visibleInMs, startsAt, position } = fish.vosk;
  const isSame = String(fish.id) === String(id) && fish.generation === generation && fish.vosk.fishType === fishType;
  requireValue(isSame, 'PELKO_CAPTURE_IDENTITY');
  integer(generation, 1);
  requireValue(!startsInMs && !visibleInMs, 'PELKO_CAPTURE_NOT_VISIBLE');
  requireValue(startsAt === undefined || startsAt <= at, 'PELKO_CAPTURE_NOT_STARTED');
  known.requireSame(fish);
  return { id, generation, fishType, position: point(position) };
}
