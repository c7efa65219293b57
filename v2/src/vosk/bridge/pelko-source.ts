/*
 * Checks messages of the 38003 protocol before the game reads them. The opcode picks a check from
 * a table, which tests the fields of that payload and throws a 'PELKO_' code at the first fault.
 * Rows of fish are also held against the paths that the room allows. A capture, if there is one,
 * is compared last with the hit in the same payload, so it can rely on that hit being well formed.
 * The message is returned unchanged.
 */
import { isRecord, requireValue, type Fields } from '../../primitives';
import { PELKO_CHECKS } from './checks';
import { assertPelkoHarmless } from './pelko-harmless';

const { id, integer, number } = PELKO_CHECKS;
/**
 * Bounds coordinates on both sides of zero, so points well outside the stage still pass.
 */
const FAR = 20_000;
const BOSS = { fishType: 21, pathId: 401_000 };

/** A message of the 38003 game's own protocol. */
export interface PelkoSource {
  opcode: unknown;
  payload: unknown;
  capture?: unknown;
}

/**
 * The paths matter only to the messages that bring fish, 12 and 19; the other checks leave the
 * argument out.
 */
type Check = (payload: Fields, allowedPathIds: readonly unknown[]) => void;

const seat = ({ s }: Fields) => integer(s, 0, 3);
const record = (value: unknown, code: string): Fields => {
  requireValue(isRecord(value), code);
  return value;
};
const list = (value: unknown, most: number, code: string): Fields[] => {
  requireValue(Array.isArray(value) && value.length <= most, code);
  return value as Fields[];
};
/**
 * Ids may be texts or integers. They are compared as text, so 7 and '7' count as the same id.
 */
const distinct = (ids: readonly unknown[], code: string) =>
  requireValue(new Set(ids.map(String)).size === ids.length, code);

const fish = (row: Fields, allowedPathIds: readonly unknown[]) => {
  // A null row doesn't break the destructuring; it fails on the next line with 'PELKO_ID'.
  const { type, pathID, time, freeze, createTime, isReverse } = row ?? {};
  id(row?.id);
  integer(type, 0, 23);
  integer(pathID);
  requireValue(allowedPathIds.includes(pathID), 'PELKO_UNKNOWN_PATH');
  // Type 21 may swim only on path 401000. The path must be on the room's list as well, so a room
  // without it can't get this fish.
  requireValue(type !== BOSS.fishType || pathID === BOSS.pathId, 'PELKO_BOSS_PATH');
  number(time);
  if (freeze !== undefined) number(freeze);
  if (createTime !== undefined) number(createTime);
  requireValue(typeof isReverse === 'boolean', 'PELKO_REVERSE');
};

/**
 * For messages whose payload needs no check beyond being a record without credentials.
 */
const nothing: Check = () => {};

/** What the game reads of each message, by its number. */
const PAYLOADS: Readonly<Record<number, Check>> = {
  2: nothing,
  3: nothing,
  4: nothing,
  5: nothing,
  6: nothing,
  7: nothing,
  9(payload) {
    seat(payload);
    number(payload.p);
  },
  10: seat,
  12({ fs }, paths) {
    const rows = list(fs, 2000, 'PELKO_FISH');
    for (const row of rows) fish(row, paths);
    distinct(
      rows.map((row) => row.id),
      'PELKO_DUPLICATE_FISH',
    );
  },
  14(payload) {
    seat(payload);
    number(payload.p);
    id(payload.id);
    integer(payload.w, 0, 4);
    const { a, x, y, c, f, r } = record(payload.si, 'PELKO_SHOT_ACTION');
    requireValue(typeof a === 'string' && a.length < 80, 'PELKO_SHOT_ACTION');
    number(x, -FAR, FAR);
    number(y, -FAR, FAR);
    requireValue(typeof c === 'boolean' && typeof f === 'boolean', 'PELKO_SHOT_FLAGS');
    integer(r, 0, 3);
  },
  15(payload) {
    seat(payload);
    number(payload.p);
    // The number of ids has no limit of its own.
    for (const shot of list(payload.ids, Infinity, 'PELKO_REFUND')) id(shot);
  },
  16(payload) {
    seat(payload);
    number(payload.p);
    id(payload.id);
    integer(payload.w, 0, 4);
    const hit = record(payload.hf, 'PELKO_HIT');
    requireValue(typeof hit.d === 'boolean', 'PELKO_HIT');
    // The hit itself has the same three fields as a link of its chain, so one check serves both.
    caught(hit);
    number(hit.r);
    integer(hit.pt ?? 0, 0, 3);
    // Without a chain only the one fish is hit, and there is nothing more to check.
    if (hit.kf == null) return;
    const chain = list(hit.kf, 128, 'PELKO_CHAIN');
    chain.forEach(caught);
    distinct(
      chain.map(({ fid }) => fid),
      'PELKO_DUPLICATE_CHAIN',
    );
  },
  17({ pl }) {
    const counts = record(pl, 'PELKO_PROPS');
    // A missing count stands for 0, so an empty record passes; { 2: -1 } is refused.
    for (const type of [1, 2, 3]) integer(counts[type] ?? 0);
  },
  18({ s, st, et }) {
    integer(s, 0, 3);
    number(st);
    number(et);
    // An end of 0 is accepted whatever the start. Otherwise { st: 5, et: 4 } fails and { st: 5,
    // et: 5 } passes.
    requireValue(et === 0 || (et as number) >= (st as number), 'PELKO_STATUS_TIME');
  },
  19(payload, paths) {
    integer(payload.p, 1, 3);
    seat(payload);
    // A refusal carries no duration or fish, so only the prop and the seat are checked.
    if (payload.error != null) return;
    integer(payload.pt, 1, 86_400_000);
    number(payload.st);
    // Only prop 1 brings a fish with it, which must pass the same check as the rows of opcode 12.
    if (payload.p === 1) fish(payload.f as Fields, paths);
  },
  20: nothing,
};

function caught({ fid, ft, ws }: Fields): void {
  id(fid);
  integer(ft, 0, 23);
  number(ws);
}

/** What the check needs of a room's init. */
interface PelkoPaths {
  readonly settings: { readonly allowedPathIds: readonly unknown[] };
}

/** Checks a message before the game takes it for its own server's, and hands it on. */
export function validatePelkoSource<Message extends PelkoSource>(message: Message, { settings }: PelkoPaths): Message {
  assertPelkoHarmless(message);
  const { opcode, payload, capture } = message;
  // The number may come as text: '16' finds the same check as 16. An unlisted one, such as 13,
  // finds undefined and is refused on the next line.
  const check = PAYLOADS[Number(opcode)];
  requireValue(check && isRecord(payload), 'PELKO_SOURCE_CODE');
  check(payload, settings.allowedPathIds);
  if (capture !== undefined) requireCapture(message, payload, capture);
  return message;
}

/** The fish that a capture shows must be those that it pays. */
function requireCapture({ opcode }: PelkoSource, { hf }: Fields, capture: unknown): void {
  const hit = (hf ?? {}) as Fields;
  const { key, fish: shown } = (capture ?? {}) as Fields;
  const isCapture =
    Number(opcode) === 16 && hit.d === true && typeof key === 'string' && key !== '' && key.length <= 600;
  requireValue(isCapture, 'PELKO_CAPTURE_SCOPE');
  const carriers = list(shown, 128, 'PELKO_CAPTURE_CARRIERS');
  // Maps each paid fish to its type, the hit along with its chain. The hit comes last, so its type
  // wins if the chain repeats its id.
  const paid = new Map([...((hit.kf ?? []) as Fields[]), hit].map(({ fid, ft }) => [String(fid), ft]));
  for (const { id: fishId, generation, fishType, position } of carriers) {
    id(fishId);
    integer(generation, 1);
    integer(fishType, 0, 23);
    const { x, y } = (position ?? {}) as Fields;
    number(x, -FAR, FAR);
    number(y, -FAR, FAR);
    // A fish that isn't paid gives undefined, which never equals the integer type checked above.
    // Not every paid fish has to be shown.
    requireValue(paid.get(String(fishId)) === fishType, 'PELKO_CAPTURE_IDENTITY');
  }
  distinct(
    carriers.map((carrier) => carrier.id),
    'PELKO_DUPLICATE_CAPTURE_CARRIER',
  );
}
