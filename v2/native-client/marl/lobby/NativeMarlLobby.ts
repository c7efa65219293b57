/*
 * Builds the hall in which a player picks a room, out of the game's own scene. Preparing checks
 * the rooms and loads the cards, the sea and the hall's layer; the function it returns then fills
 * a view without waiting. Cards are measured as one group, shrunk to fit a box and placed one by
 * one, each with its plaque or stake. The view it gives back holds the boxes that lead to rooms,
 * and a `tick` that moves the cards and the scene.
 */
import { text } from '../../../../client/src/ui/Theme';
import { Label, type Rect, type SceneNode, type TextStyle } from '../../../../engine/index';
import { failAs } from '../../../../files/file-fate';
import type { PlayerWallet } from '../../../client/keel/KeelCatalog';
import { isMarlSource } from '../../../src/mirror-marl/sources';
import { coins } from '../../../src/numeric/money';
import { fail } from '../../../src/primitives';
import type { HallRoom } from '../../../src/records/hall';
import { coverFromMiddle } from '../../tiers/cover-from-middle';
import type { CreateTierScene, TierArtworkView } from '../../tiers/tier-scenes';
import { MarlVexaArt } from '../art/MarlVexaArt';
import { sizeOf } from '../art/rebuild';
import { stakeOfTier } from '../texts';
import { readCards, requireNode, spriteRef, type MarlCardActor, type MarlHallCard } from './cards';

const DESIGN = { width: 1280, height: 720 };
const MIDDLE = { x: DESIGN.width / 2, y: DESIGN.height / 2 };
/** Below each card lies its plaque. */
const PLAQUE_ROOM = 58;
/** The cards lie in this box. */
const GROUP = { width: 1130, height: 490, middle: 388 };
const BACK: Rect = { x: 1150, y: 570, width: 130, height: 110 };
/**
 * Caps the time that one tick may advance the animations.
 */
const LONGEST_STEP_MS = 80;
/** Many packages make the place of a text only as wide as the word that it begins with. */
const LEAST_PLACE = 150;

/** Reads a fourth-family game's own hall, for the choice of a room. */
export async function prepareNativeMarlLobby(
  sourceId: number,
  rooms: readonly HallRoom[],
  player?: PlayerWallet,
): Promise<CreateTierScene> {
  // `every` is true for an empty list, so the length is checked as well. One room of another game
  // refuses the whole lobby.
  const areOurs = rooms.length > 0 && rooms.every(({ keel }) => keel?.sourceId === sourceId);
  if (!isMarlSource(sourceId) || !areOurs) return fail('MARL_NATIVE_LOBBY_ROOMS');
  const art = await MarlVexaArt.open(sourceId);
  const rows = await failAs('MARL_NATIVE_LOBBY_SCENE', art.hallScene());
  // From the hall's own canvas to the design: a canvas 1920 wide gives 1280 / 1920, about 0.67. A
  // width of 0 falls back to the design's, which gives 1.
  const scale = DESIGN.width / (sizeOf(requireNode(rows, 'Canvas')).width || DESIGN.width);
  // Cards and sea are required, and a failure there rejects. The layer alone may be missing: its
  // error is logged, and the hall goes on without it.
  const [cards, createSea, layer] = await Promise.all([
    readCards({ art, game: sourceId, rows, scale }, rooms),
    art.prepareSprite(spriteRef(rows, requireNode(rows, 'skin_hall_bg_h'))),
    art.hallNode('HallLayer', ['roomSlidePanel']).catch((error: unknown) => {
      console.warn('[tidewyn] marl hall layer unavailable:', error);
      return undefined;
    }),
  ]);
  return (view) => {
    const sea = view.add(createSea()).at(MIDDLE.x, MIDDLE.y);
    coverFromMiddle(sea, sea);
    if (layer) view.add(layer).at(MIDDLE.x, MIDDLE.y).scale(scale);
    // The node that holds the player's name is called `label` in 5005 and `skin_name` in the
    // others.
    if (player) showPlayer(art, view, layer, player, sourceId === 5005 ? 'label' : 'skin_name');
    return showCards(art, view, cards);
  };
}

/** Written where the hall has a place for it, else in the upper left corner. */
function showPlayer(
  art: MarlVexaArt,
  view: SceneNode,
  layer: SceneNode | undefined,
  { nickname, balanceUnits }: PlayerWallet,
  nameNode: string,
): void {
  // `x`, `y`, `size`, `color` and `width` serve just for the fallback; a label found in the layer
  // keeps its own place and look.
  const rows = [
    { node: nameNode, value: nickname, x: 250, y: 24, size: 19, color: '#ffffff', width: 200 },
    { node: 'skin_percentage', value: '100.00%', x: 250, y: 62, size: 17, color: '#ffffff', width: 200 },
    { node: 'skin_user_money', value: coins(balanceUnits), x: 412, y: 24, size: 21, color: '#ffe9a0', width: 170 },
  ];
  for (const { node, value, x, y, size, color, width } of rows) {
    const label = layer && labelNamed(art, layer, node);
    if (label) fill(label, value);
    else text(view, value, x, y, size, color, width);
  }
}

/** What is longer than its place shrinks. */
function fill(label: Label, value: string): void {
  // Widens a narrow label without moving its anchor. A centred one of width 100 grows by 50 and
  // moves 25 to the left; one aligned right moves by the whole 50.
  const more = Math.max(0, LEAST_PLACE - label.width);
  label.x -= more * { left: 0, center: 0.5, right: 1 }[label.style.align ?? 'left'];
  label.width += more;
  label.restyle({ overflow: 'shrink' }).text = value;
}

/**
 * Looks at the node itself, then into its children from last to first, so of several labels with
 * one name the last child's is taken. `slice` copies the list because `reverse` would turn the
 * node's own children around.
 */
function labelNamed(art: MarlVexaArt, node: SceneNode, name: string): Label | undefined {
  const own = node.name === name ? art.labelOf(node) : undefined;
  return (
    own ??
    node.children
      .slice()
      .reverse()
      .map((child) => labelNamed(art, child, name))
      .find(Boolean)
  );
}

interface Group {
  readonly scale: number;
  readonly x: number;
  readonly y: number;
}

/** All cards together, made small enough for the screen. */
function groupOf(cards: readonly MarlHallCard[]): Group {
  const left = Math.min(...cards.map(({ x, width }) => x - width / 2));
  const right = Math.max(...cards.map(({ x, width }) => x + width / 2));
  const top = Math.min(...cards.map(({ y, height }) => y - height / 2));
  // The plaque hangs below its card, so its room counts towards the height.
  const bottom = Math.max(...cards.map(({ y, height }) => y + height / 2 + PLAQUE_ROOM));
  // The tighter side decides, and 1 keeps small groups from being enlarged. A group 2260 wide and
  // 700 high gives min(1, 0.5, 0.7) = 0.5.
  const scale = Math.min(1, GROUP.width / (right - left), GROUP.height / (bottom - top));
  return { scale, x: (left + right) / 2, y: (top + bottom) / 2 };
}

function showCards(art: MarlVexaArt, view: SceneNode, cards: readonly MarlHallCard[]): TierArtworkView {
  const group = groupOf(cards);
  const shown = cards.map((card) => showCard(view, card, group));
  let last = 0;
  // A card without a room is drawn and animated but gets no slot, so it can't be chosen. `shown`
  // keeps the order of `cards`, which lets one index serve both.
  return {
    slots: shown.flatMap(({ box }, i) => (cards[i]!.room ? [{ box, room: cards[i]!.room }] : [])),
    back: BACK,
    tick(elapsedMs) {
      // `elapsedMs` is the total, so the step is its difference from the last call, in seconds.
      // After a pause of 500 ms the step is 0.08, and the rest is dropped, not caught up later. A
      // clock that runs backwards gives 0.
      const step = Math.min(LONGEST_STEP_MS, Math.max(0, elapsedMs - last)) / 1000;
      last = elapsedMs;
      for (const { actor } of shown) actor.tick(step);
      art.advanceSceneAnimations(step);
    },
  };
}

function showCard(view: SceneNode, card: MarlHallCard, group: Group): { actor: MarlCardActor; box: Rect } {
  const actor = card.create();
  // Started before `placeActor` measures what the node draws.
  actor.play(card.animation, card.loop);
  view.add(actor.node);
  // The group's middle lands on the middle of the screen: at scale 0.5, a card 200 to its right
  // stands at 640 + 100 = 740.
  const x = MIDDLE.x + (card.x - group.x) * group.scale;
  const y = GROUP.middle + (card.y - group.y) * group.scale;
  const [width, height] = [card.width * group.scale, card.height * group.scale];
  const scale = placeActor(actor, card, group, { x, y, width, height });
  // The stake is written once at most: on a bare plaque, or along the card's lower edge if it has
  // no plaque and isn't `sourceScaled`.
  if (card.plaque) showPlaque(view, card, card.plaque, { x, y, width, height }, scale);
  else if (card.room && !card.sourceScaled) {
    stake(view, card.room, { x: x - width / 2, y: y + height / 2 - 7, width, height: 36 }, 27);
  }
  // The box reaches below the card, so that the plaque belongs to it too.
  return { actor, box: { x: x - width / 2, y: y - height / 2, width, height: height + PLAQUE_ROOM } };
}

/** Puts what moves into the card's box, whose point is its middle, and tells its scale. */
function placeActor(actor: MarlCardActor, card: MarlHallCard, group: Group, box: Rect): number {
  const { node, designWidth, designHeight } = actor;
  const drawn = node.drawingBounds();
  // Bounds of 2 or less count as nothing drawn; the design size, or else the card's box, then has
  // to serve.
  const isMeasured = drawn.width > 2 && drawn.height > 2;
  const width = designWidth || (isMeasured ? drawn.width : box.width);
  const height = designHeight || (isMeasured ? drawn.height : box.height);
  // Leaves a margin of 12 across and 22 down. Art of 400 × 600 in a box of 220 × 322 gets min(208
  // / 400, 300 / 600) = 0.5.
  const scale = card.sourceScaled ? group.scale : Math.min((box.width - 12) / width, (box.height - 22) / height);
  // Without a measurement, the origin is taken to be at the middle of the lower edge, so the
  // middle lies half the height above it.
  const middle = isMeasured
    ? { x: drawn.x + drawn.width / 2, y: drawn.y + drawn.height / 2 }
    : { x: 0, y: -height / 2 };
  const offset = card.sourceScaled || card.originCentered ? { x: 0, y: 0 } : middle;
  // The offset is in the actor's own units and must be scaled before it is taken off.
  node.at(box.x - offset.x * scale, box.y - offset.y * scale).scale(scale);
  return scale;
}

function showPlaque(
  view: SceneNode,
  card: MarlHallCard,
  { create, isBare, offset }: NonNullable<MarlHallCard['plaque']>,
  box: Rect,
  actorScale: number,
): void {
  const plaque = view.add(create());
  // A plaque with an offset belongs to the actor's drawing and shares its scale. Any other is
  // fitted to the card's width and a height of 74, and hangs below the card.
  const scale = offset ? actorScale : Math.min(box.width / plaque.width, 74 / plaque.height);
  const at = offset
    ? { x: box.x + offset.x * scale, y: box.y + offset.y * scale }
    : { x: box.x, y: box.y + box.height / 2 + 28 };
  plaque.at(at.x, at.y).scale(scale);
  if (!isBare || !card.room) return;
  const [width, height] = [plaque.width * scale, plaque.height * scale];
  // The text follows the plaque's height within 16 and 40: a height of 74 gives 32.93, rounded to
  // 33.
  const size = Math.min(40, Math.max(16, Math.round(height * 0.445)));
  stake(view, card.room, { x: at.x - width / 2, y: at.y - height / 2, width, height }, size);
}

const STAKE: TextStyle = {
  color: '#fff5d0',
  outline: { color: '#112b43', width: 3 },
  align: 'center',
  valign: 'middle',
  overflow: 'shrink',
};

/**
 * Shows the room's first power, or 0 if it has none.
 */
const stake = (view: SceneNode, { powers: [power = 0] }: HallRoom, { x, y, width, height }: Rect, size: number): void =>
  void view.add(new Label(stakeOfTier(coins(String(power))), { ...STAKE, size, width, height })).at(x, y);
