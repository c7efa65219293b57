import type { TierId } from '../records/hall';

/** The authority's tiers in slot order. */
export const KEEL_TIERS: readonly TierId[] = Object.freeze(['beginner', 'intermediate', 'advanced']);

/** The source game behind each product. */
export const SOURCES: Readonly<Record<string, number>> = Object.freeze({
  fishing_00: 38001,
  fishing_01: 7003,
  fishing_02: 7004,
  fishing_03: 38003,
  fishing_04: 5001,
  fishing_05: 5005,
  fishing_06: 5009,
  fishing_07: 14003,
  fishing_08: 7001,
  fishing_09: 21008,
  fishing_10: 5004,
  fishing_11: 38002,
  fishing_12: 7011,
});

export type Family = 'vosk' | 'pym' | 'corvo' | 'marl' | 'm7011';

const FAMILIES: ReadonlyMap<number, Family> = new Map<number, Family>([
  [14003, 'vosk'],
  [38001, 'vosk'],
  [38002, 'vosk'],
  [38003, 'vosk'],
  [7001, 'pym'],
  [7003, 'pym'],
  [7004, 'pym'],
  [21008, 'corvo'],
  [5001, 'marl'],
  [5004, 'marl'],
  [5005, 'marl'],
  [5009, 'marl'],
  [7011, 'm7011'],
]);

/** The family that presents a source game; none for an unknown source. */
export function familyOf(sourceId: number): Family | undefined {
  return FAMILIES.get(sourceId);
}
