/*
 * Resolves an effect's three lists of ids into pieces that can be built later, each with its
 * delay. Table rows are looked up at once, and ids without a row or not meant for this player drop
 * out. The art itself is made only when the caller runs `make`, which lets it count and catch
 * failures piece by piece. Movies, rigs and particles all end up as the same `Piece` with a
 * duration.
 */
import type { PackTables } from '../../../../src/pym/capture/dispatch';
import { SOURCE_SCALE } from '../../../../src/records/source-pack';
import { dragonMovie, dragonParticleSource, dragonSourceFigure, type PymFigure } from '../../art';
import { enlarge } from '../../cannons/enlarge';
import { timedArt } from '../../cannons/timed-art';
import { captureRow, type EffectRow, type PieceRow } from '../rows';
import { particles } from './particles';
import type { Piece } from './piece';

/**
 * How long a rig shows when its figure tells no useful duration.
 */
const USUAL_MS = 1000;

export type PieceKind = 'movies' | 'rigs' | 'particles';

export interface EffectPiece {
  readonly kind: PieceKind;
  /** Milliseconds after the effect's start. */
  readonly delay: number;
  /** Nothing where the pack lacks its art, or has a kind of emitter that isn't drawn. */
  make(): { readonly piece: Piece; readonly duration: number } | undefined;
}

/** The pieces of an effect that this player sees. `key` makes bursts look the same to everybody. */
export function effectPieces(tables: PackTables, effect: EffectRow, own: boolean, key: string): EffectPiece[] {
  // The winner sees every row; others only those marked for them.
  const seen = <Row extends PieceRow>(row: Row | undefined) => (row && (own || row.isShowByOther) ? row : undefined);
  const list = (
    kind: PieceKind,
    ids: readonly number[] = [],
    delays: readonly number[] = [],
    maker: (id: number) => EffectPiece['make'] | undefined,
  ) =>
    ids.flatMap((id, i): EffectPiece[] => {
      // Delays are matched by the position in the full list, so a dropped id doesn't shift the
      // rest. With ids 7, 8, 9 and delays 0, 100, 200, a missing 8 still leaves 9 at 200.
      const make = maker(id);
      return make ? [{ kind, delay: delays[i] ?? 0, make }] : [];
    });

  // The order matters when room runs out: the caller stops at its limit, so particles are lost
  // first.
  return [
    ...list('movies', effect.movieClipFXIDArray, effect.movieClipFXElapsedTimeArray, (id) => {
      const fx = seen(captureRow(tables, 'MovieClipFX', id));
      // For a row that is missing or unseen the id is undefined; the check of `fx` below then
      // drops the piece.
      const clip = captureRow(tables, 'MovieClipData', fx?.movieClipDataID);
      return fx && clip && (() => moviePiece(dragonMovie(clip, false), fx));
    }),
    ...list('rigs', effect.dragonBonesFXIDArray, effect.dragonBonesFXElapsedTimeArray, (id) => {
      const fx = seen(captureRow(tables, 'DragonBonesFX', id));
      const record = captureRow(tables, 'DragonBones', fx?.dragonBonesDataID);
      return fx && record && (() => rigPiece(dragonSourceFigure(record, fx.animationName), fx));
    }),
    ...list('particles', effect.particleFXIDArray, effect.particleFXElapsedTimeArray, (id) => {
      const fx = seen(captureRow(tables, 'ParticleFX', id));
      return (
        fx &&
        (() => {
          const source = dragonParticleSource(fx.particleDataID);
          // Checked only when the piece is made, so an emitter of another type reaches the caller
          // as undefined and is counted there. A file that names no type isn't drawn either.
          const isDrawn = source && (source.config as { emitterType?: number }).emitterType === 0;
          return isDrawn ? { piece: particles(source, fx, key), duration: fx.lifeTime } : undefined;
        })
      );
    }),
  ];
}

function moviePiece(movie: ReturnType<typeof dragonMovie>, { scale = 1 }: PieceRow) {
  enlarge(movie.node, scale * SOURCE_SCALE);
  const { node } = movie;
  // Pieces are ticked in milliseconds, movies in seconds.
  const piece: Piece = { node, tick: (ms) => movie.tick(ms / 1000), dispose: () => movie.dispose() };
  return { piece, duration: movie.durationMs };
}

function rigPiece(figure: PymFigure, { scale = 1 }: PieceRow) {
  enlarge(figure.node, scale * SOURCE_SCALE);
  // Any delay holds it back until it begins.
  const art = timedArt(figure, 1);
  const { node, durationMs } = art;
  // Without a `tick`: once begun, the figure plays by itself.
  const piece: Piece = { node, begin: () => art.begin(), dispose: () => art.dispose() };
  return { piece, duration: durationMs > 1 ? durationMs : USUAL_MS };
}
