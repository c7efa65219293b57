import { isRecord, requireValue, type Fields } from '../../../../src/primitives';
import { integer } from '../../../../src/vosk/bridge';
import type { FishTable } from '../fish/FishTable';
import type { AdapterParts } from '../parts';

type Translate = (payload: Fields, fish: FishTable) => void;

/** The rows of a list get the hosted game's own numbers for the fish that they name. */
const rowsOf =
  (field: string): Translate =>
  (payload, fish) => {
    const rows = payload[field] as Fields[] | undefined;
    for (const row of rows ?? []) if (typeof row.id !== 'number') row.id = fish.find(row.id);
  };

const TRANSLATIONS: Readonly<Record<number, Translate>> = {
  44: rowsOf('hs'),
  48: rowsOf('hs'),
  73: rowsOf('hs'),
  72: rowsOf('fs'),
  46(payload, fish) {
    payload.fs = ((payload.fs ?? []) as unknown[]).map((id) => fish.find(id));
  },
};

/** Composite fish of 38002 name the set that they are made of. */
const HIGHEST_SET = 17;

/** Runs one of the hosted game's own message handlers, with a record that it may keep. */
export function tellSource({ room, fish }: AdapterParts, code: number, payload: unknown): void {
  requireValue(isRecord(payload), 'VOSK_SOURCE_PAYLOAD');
  const message = structuredClone(payload);
  TRANSLATIONS[code]?.(message, fish);
  if (code === 46 && room.gameType === 38002) {
    message.bs = ((message.bs ?? []) as unknown[]).map((set) => integer(set, 1, HIGHEST_SET));
  }
  room.renderer.source(code, message);
}
