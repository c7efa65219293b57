/*
 * Reads the choice board with its timelines, reel and stars, and the jackpot board with its loop.
 * Documents and timelines load side by side first, because building a board needs both its
 * document and its clips. The stars are then matched to their places on the choice board by the
 * asset each place refers to.
 */
import { MIRROR7011_ASSETS, type M7011AssetRef } from '../../../../src/mirror7011/art/asset';
import { prefabChildren, prefabFields, prefabNode, type M7011Timeline } from '../../../../src/packages/model';
import type { AssetDocument } from '../../../../src/packages/model/asset-source';
import { list } from '../../../../src/packages/model/records';
import { fail, requireValue } from '../../../../src/primitives';
import type { DecodedSkeleton } from '../../../kit/skeleton';
import type { SpecialAssets } from '../boards/table-bonus';
import { readM7011Ui, type M7011UiArt } from '../boards/ui-art';
import type { M7011Loader } from '../package/M7011Loader';
import { nodeNamed } from '../package/prefab-nodes';

export interface M7011DuelStar {
  /** The node of the choice board that carries it. */
  readonly path: string;
  /**
   * Shared by all stars of the same kind, as is the loop: the two kinds are read once each, then
   * handed to the places.
   */
  readonly art: M7011UiArt;
  readonly loop: M7011Timeline;
}

/** The boards of the treasure bowls: the choice between two prizes, and the jackpots. */
export interface M7011OwnedUiArt {
  readonly duel: {
    readonly art: M7011UiArt;
    readonly opening: M7011Timeline;
    readonly loop: M7011Timeline;
    readonly reel: DecodedSkeleton;
    readonly stars: readonly M7011DuelStar[];
  };
  readonly jackpot: { readonly art: M7011UiArt; readonly loop: M7011Timeline };
}

export async function readM7011OwnedUi(loader: M7011Loader, assets: SpecialAssets): Promise<M7011OwnedUiArt> {
  const fixed = MIRROR7011_ASSETS;
  const ref = assets.DuelMain ?? fixed.duel;
  // Keeps the path but takes the bundle of the chosen board, so a replacement board is read with
  // the timelines, reel and stars of its own bundle. The jackpot does not follow it.
  const beside = ({ path }: M7011AssetRef): M7011AssetRef => ({ bundle: ref.bundle, path });
  const [duel, jackpot, opening, loop, jackpotLoop, reel] = await Promise.all([
    loader.prefab(ref),
    loader.prefab(fixed.jackpot),
    loader.timeline(beside(fixed.duelIn)),
    loader.timeline(beside(fixed.duelLoop)),
    loader.timeline(fixed.jackpotLoop),
    loader.skeleton(beside(fixed.duelReel)),
  ]);
  const [duelArt, jackpotArt, stars] = await Promise.all([
    readM7011Ui(loader, duel, { clips: [opening, loop] }),
    readM7011Ui(loader, jackpot, { clips: [jackpotLoop] }),
    readDuelStars(loader, duel, beside),
  ]);
  return { duel: { art: duelArt, opening, loop, reel, stars }, jackpot: { art: jackpotArt, loop: jackpotLoop } };
}

const STARS = 7;
/**
 * Serves both to find the group's node and to begin each star's path.
 */
const GROUP = 'Particle';

async function readDuelStars(
  loader: M7011Loader,
  duel: AssetDocument,
  beside: (ref: M7011AssetRef) => M7011AssetRef,
): Promise<M7011DuelStar[]> {
  const { duelStar, duelStarLoop } = MIRROR7011_ASSETS;
  const kinds = await Promise.all(
    (['A', 'B'] as const).map(async (kind) => {
      const ref = beside(duelStar[kind]);
      const [document, loop] = await Promise.all([loader.prefab(ref), loader.timeline(beside(duelStarLoop[kind]))]);
      // Keyed by path because the places below look a star up by the name the source gives for its
      // uuid.
      return [ref.path, { loop, art: await readM7011Ui(loader, document, { clips: [loop] }) }] as const;
    }),
  );
  // The key may be undefined so that a place without a uuid can be looked up too; it finds nothing
  // and fails below.
  const known = new Map<string | undefined, Omit<M7011DuelStar, 'path'>>(kinds);
  const places = prefabChildren(nodeNamed(duel, GROUP) ?? {});
  requireValue(places.length === STARS, 'M7011_SOURCE_DUEL_STARS');
  return places.map((raw) => {
    const place = prefabNode(duel, raw)?.data ?? {};
    const star = prefabNode(duel, prefabChildren(place)[0])?.data ?? {};
    // The star's prefab stands in its record, or at the end of a shorter one.
    const asset = prefabFields(duel, star).asset ?? list(duel.resolve(star._prefab)).at(-1);
    // The asset is used as an index into the document's dependencies. Where there is no such
    // entry, the uuid stays undefined.
    const { uuid } = duel.dependencies[asset as number] ?? {};
    const found = known.get(uuid && loader.source.assetName(uuid));
    if (!found || typeof place._name !== 'string') return fail('M7011_SOURCE_DUEL_STAR_INSTANCE');
    // A place named P1 gives the path Particle/P1.
    return { path: `${GROUP}/${place._name}`, ...found };
  });
}
