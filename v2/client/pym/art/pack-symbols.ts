import { dragonPose, type DragonPose } from '../../../src/combat/dragon-geometry';
import { dragonSymbol } from '../../../src/numeric/source-packs';
import { fail } from '../../../src/primitives';
import { packRow, type PackRow, type PackTables } from '../../../src/pym/capture/dispatch';
import { speciesPack } from '../../../src/pym/capture/species';
import type { Point } from '../../../src/records/geometry';
import { PLAIN_DISPLAY, type PymDisplayRecord } from '../../../src/records/pym-art';
import type { FacingRule, SourcePackSymbol, SourceSymbolRow, SymbolArt } from '../../../src/records/source-pack';
import { dragonPackId, dragonTables } from './active-pack';

/** Kinds of art by the number that a symbol's row has for them. */
const MOVIE = 2;

const known = new WeakMap<PackTables, Map<string, SourcePackSymbol>>();

/**
 * A fish as the active pack's own tables describe it: they know its art's names, its labels and which way it looks. Ours
 * fill in what they leave out.
 */
export function packSymbol(species: string): SourcePackSymbol | undefined {
  const ours = dragonSymbol(species);
  return ours && speciesPack(species) === dragonPackId() ? ownSymbol(dragonTables(), ours) : ours;
}

/** The same for a pack that isn't active yet. */
export function ownSymbol(tables: PackTables, ours: SourcePackSymbol): SourcePackSymbol {
  let symbols = known.get(tables);
  if (!symbols) known.set(tables, (symbols = new Map()));
  let symbol = symbols.get(ours.key);
  if (!symbol) symbols.set(ours.key, (symbol = readSymbol(tables, ours)));
  return symbol;
}

function readSymbol(tables: PackTables, ours: SourcePackSymbol): SourcePackSymbol {
  const sourceSymbol = filled(ours.sourceSymbol, packRow(tables, 'Symbol', ours.id));
  const { faceVectorType, rotation } = sourceSymbol;
  const motion = { ...ours.motion, faceVectorType: faceVectorType as FacingRule, rotation };
  return { ...ours, sourceSymbol, motion, art: artOf(tables, sourceSymbol, ours.art) };
}

function artOf(tables: PackTables, { symbolResID, symbolResType }: SourceSymbolRow, ours: SymbolArt): SymbolArt {
  const movie = packRow(tables, 'MovieClipData', symbolResID);
  const skeleton = packRow(tables, 'DragonBones', symbolResID);
  if (!movie && !skeleton) return ours;
  const isMovie = movie && (!skeleton || symbolResType === MOVIE);
  // The pace is the fish's own, whoever draws it.
  const timeScale = ours.type === 'dragonbones' ? ours.config.timeScale : PLAIN_DISPLAY.timeScale;
  const config = { ...PLAIN_DISPLAY, timeScale, ...(isMovie ? movie : skeleton) };
  return { type: isMovie ? 'movieclip' : 'dragonbones', config } as unknown as SymbolArt;
}

/** Ours, with the pack's values where it has such ones. */
const filled = <Row extends object>(ours: Row, row: PackRow = {}): Row =>
  Object.fromEntries(
    Object.entries(ours).map(([column, value]) => [column, typeof row[column] === typeof value ? row[column] : value]),
  ) as Row;

/** The figure that a row of ours stands for, by its number: its names are each pack's own. */
export const packDisplay = (ours: PymDisplayRecord): PymDisplayRecord =>
  filled(ours, packRow(dragonTables(), 'DragonBones', ours.id));

/** How a fish is turned, mirrored and sized for the art that the active pack has of it. */
export const packPose = (species: string, at: Point, next: Point, seconds: number, visualScale = 1): DragonPose =>
  dragonPose(packSymbol(species) ?? fail('7001_UNKNOWN_SYMBOL'), at, next, seconds, visualScale);
