/*
 * Reads a game's lobby from its package and turns it into a function that creates the scene. The
 * published model says which cards there are and which room each leads to; the game's LobbyPlan
 * says which nodes of the document they are. The document's layout has to come first, because
 * skeletons and cards are both looked up in it.
 */
import { publishedVoskLobbyModel, type VoskLobbyCard } from '../../../client/vosk/lobby/model';
import { fail } from '../../../src/primitives';
import type { HallRoom } from '../../../src/records/hall';
import { VoskSourceArt } from '../art';
import type { CreateTierScene } from '../../tiers/tier-scenes';
import { readLobbyExtras } from './extra-art';
import { createLobby, type LobbyCard } from './LobbyView';
import { isBelow, LOBBY_PLANS, type LobbyPlan } from './plans';
import { lobbySkeleton } from './skeletons';
import { sourceLayout, type LayoutNode, type SourceLayout } from './source-layout';
import { loadPrefabVisual } from '../../kit/prefab/prefab-visual';

/** Reads a first-family game's own lobby, for the choice of a room. */
export async function prepareNativeVoskLobby(sourceId: number, rooms: readonly HallRoom[]): Promise<CreateTierScene> {
  const { source: game, cards } = publishedVoskLobbyModel(sourceId, rooms);
  const plan = LOBBY_PLANS[game.sourceId];
  const { path, type } = game.root;
  const scene = type === 'cc.SceneAsset';
  const source = await VoskSourceArt.open(sourceId);
  const layout = sourceLayout(await source.prefab(path, scene), plan.root);
  // A skeleton or extra picture that fails is only skipped with a warning, but if the document's
  // own picture fails, the whole lobby does.
  const [visual, skeletons, extras] = await Promise.all([
    loadPrefabVisual(source, path, { scene, root: plan.root, centerRoot: true }),
    readSkeletons(source, layout),
    readLobbyExtras(source, game.sourceId),
  ]);
  return createLobby({
    sourceId: game.sourceId,
    nodes: layout.nodes,
    visual,
    skeletons,
    extras,
    cards: cards.map((card) => placeCard(card, plan, layout.nodes, rooms)),
    back: layout.nodes.find(({ name }) => name === plan.back),
  });
}

async function readSkeletons(source: VoskSourceArt, { skeletons }: SourceLayout) {
  const read = skeletons.map((place) =>
    lobbySkeleton(source, place).catch((error: unknown) => {
      console.warn('[tidewyn] lobby spine skipped:', error);
      return undefined;
    }),
  );
  return (await Promise.all(read)).filter((skeleton) => skeleton !== undefined);
}

function placeCard(
  { visualSlot, title, room }: VoskLobbyCard,
  plan: LobbyPlan,
  nodes: readonly LayoutNode[],
  rooms: readonly HallRoom[],
): LobbyCard {
  // For 38003, place 0 looks for `roomBtn1`. A card without a node or a size has no box to press,
  // so the lobby is given up.
  const slot = nodes.find(({ name }) => name === plan.slot(visualSlot));
  if (!slot?.size) return fail('原版选场按钮范围缺失');
  // Cards can share the name of their stake node, such as `label`, so it is looked for below the
  // card's own path. The room stays undefined if the caller's list has no match.
  return {
    title,
    slot: { ...slot, size: slot.size },
    stake: nodes.find(({ name, path }) => name === plan.stake && isBelow(path, slot.path)),
    // The caller knows the hall's rooms by their own records.
    room:
      room && rooms.find(({ productId, roomTypeId }) => productId === room.productId && roomTypeId === room.roomTypeId),
  };
}
