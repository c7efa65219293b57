import { sourcePack } from '../../v2/src/numeric/source-packs';
import type { SourcePackId, SourcePackSymbol } from '../../v2/src/records/source-pack';
import { symbolRig } from '../creatures/symbol-rig';
import type { Recording } from '../rig/movie';
import type { Tables } from './pack';
import { movie, skeleton, type Piece } from './piece';

/** Skeletons play at the game's own pace; 7001 is the older game. */
const frameRate = (pack: SourcePackId) => (pack === 7001 ? 24 : 30);

/** All symbols of a game, in the skeletons and movies that its table names. */
export function symbolPieces(pack: SourcePackId): Piece[] {
  const files = new Map<string, SourcePackSymbol[]>();
  for (const symbol of sourcePack(pack).symbols) {
    const { art } = symbol;
    const name = art.type === 'dragonbones' ? art.config.dragonBonesName : art.config.jsonName;
    files.set(name, [...(files.get(name) ?? []), symbol]);
  }
  return [...files].map(([name, symbols]) =>
    symbols[0]!.art.type === 'dragonbones'
      ? skeleton(name, () => symbols.map((symbol) => symbolRig(symbol, frameRate(pack))))
      : movie(name, () => symbols.map((symbol) => recording(pack, symbol))),
  );
}

/** What the package says of its symbols: which art they have, and how it moves. */
export function symbolTables(pack: SourcePackId): Tables {
  const { symbols } = sourcePack(pack);
  const art = (type: SourcePackSymbol['art']['type']) =>
    symbols.flatMap(({ art: { type: own, config } }) => (own === type ? { ...config } : []));
  return {
    Symbol: symbols.map(({ sourceSymbol }) => ({ ...sourceSymbol })),
    DragonBones: art('dragonbones'),
    MovieClipData: art('movieclip'),
  };
}

function recording(pack: SourcePackId, symbol: SourcePackSymbol): Recording {
  if (symbol.art.type !== 'movieclip') throw new Error(`SYMBOL_ART_MIXED ${symbol.key}`);
  const { clipName, frameRate: rate, offsetX, offsetY, scaleX } = symbol.art.config;
  // The reader takes the offset off each frame, and in 7001 once more off the whole clip, then unscaled.
  const shift = (offset: number) => offset + (pack === 7001 ? offset / scaleX : 0);
  const rig = symbolRig(symbol, rate, scaleX);
  const room = Math.ceil(symbol.geometry.collider.width * 1.3) * 2;
  return {
    name: clipName,
    rig,
    labels: Object.keys(rig.clips),
    frameRate: rate,
    room,
    shift: [shift(offsetX), shift(offsetY)],
  };
}
