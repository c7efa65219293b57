/*
 * Works out what the hall's cards look like and where they stand, from the rows of the game's
 * scene. Control starts in readCards, which gives rooms the place of their tier, looks up plaque
 * pictures by name once for the whole hall, then reads the cards side by side. For a card, an
 * actor and a plaque are prepared together and joined with its place and size. The actor comes
 * from the scene or an armature, with an entrance skeleton to fall back on. Places and sizes leave
 * here in design units, with y turned over.
 */
import { SceneNode, type Point } from '../../../../engine/index';
import {
  armatureNode,
  cardCount,
  cardNode,
  entranceArt,
  HAS_SCENE_CARDS,
  plaqueNodes,
  rate5009Frames,
} from '../../../src/mirror-marl/art/hall';
import type { MarlSourceId } from '../../../src/mirror-marl/sources';
import { fieldsOf, numberOr } from '../../../src/packages/model/records';
import { fail, type Fields } from '../../../src/primitives';
import { KEEL_TIERS } from '../../../src/primitives/tiers';
import type { HallRoom } from '../../../src/records/hall';
import type { MarlVexaArt } from '../art/MarlVexaArt';
import { frameNames, sizeOf } from '../art/rebuild';
import type { MakeSprite } from '../art/sprites';
import { childrenOf, isNode, nodeNamed, partsOf, refOf, type AssetRef, type Rows } from '../package/rows';

/** What moves on a card. */
export interface MarlCardActor {
  readonly node: SceneNode;
  /** 0 where its art doesn't say. */
  readonly designWidth: number;
  readonly designHeight: number;
  play(animation: string, loop: boolean): void;
  tick(seconds: number): void;
}

interface CardActorArt {
  /**
   * May hand back the same actor on each call, as it does for a card taken from the scene tree, so
   * one card can't be shown in two places.
   */
  readonly create: () => MarlCardActor;
  readonly animation: string;
  readonly loop: boolean;
  /** Its point is its middle. */
  readonly originCentered?: boolean;
  /** It is a piece of the scene, which grows and shrinks with all of it. */
  readonly sourceScaled?: boolean;
}

interface Plaque {
  readonly create: MakeSprite;
  /** The client writes the stake on it. */
  readonly isBare: boolean;
  /** From the card's middle, in design units. Without it the plaque lies below the card. */
  readonly offset: Point | undefined;
}

/** One card of the hall, in the scene's own places. */
export interface MarlHallCard extends CardActorArt {
  /** A card without one is for show. */
  readonly room: HallRoom | undefined;
  readonly x: number;
  readonly y: number;
  readonly width: number;
  readonly height: number;
  readonly plaque: Plaque | undefined;
}

export interface Hall {
  readonly art: MarlVexaArt;
  readonly game: MarlSourceId;
  readonly rows: Rows;
  /** Units of the design for each of the scene. */
  readonly scale: number;
}

/**
 * For nodes the hall can't do without: a missing one throws, where nodesNamed just passes over it.
 */
export const requireNode = (rows: Rows, name: string): Fields =>
  nodeNamed(rows, name) ?? fail(`MARL_NATIVE_LOBBY_NODE: ${name}`);

const nodesNamed = (rows: Rows, names: readonly string[]): Fields[] =>
  names.map((name) => nodeNamed(rows, name)).filter((node) => node !== undefined);

/** Where the card of a room's tier stands, from 0. No room may be left without one. */
function placeOf({ keel }: HallRoom, count: number): number {
  // A card's place is its tier's index in KEEL_TIERS, so reordering that list moves the rooms. A
  // room without a keel matches no tier and gets -1.
  const place = KEEL_TIERS.findIndex((tier) => tier === keel?.tierId);
  // A known tier can still lie past the last card: with 3 cards, index 3 fails just as -1 does,
  // and readCards rejects as a whole.
  return place >= 0 && place < count ? place : fail(`MARL_NATIVE_LOBBY_TIER: ${keel?.tierId}`);
}

/** A card for each tier at its own place. Those without an open room are only for show. */
export async function readCards(hall: Hall, rooms: readonly HallRoom[]): Promise<MarlHallCard[]> {
  const count = cardCount(hall.game);
  const roomAt = new Map(rooms.map((room) => [placeOf(room, count), room]));
  const frames = await namedFrames(hall);
  // Places count from 0 but the scene's cards from 1, so the room at place 0 goes with card 1. The
  // result keeps that order, and one card that fails rejects them all.
  return Promise.all(Array.from({ length: count }, (_, at) => readCard(hall, at + 1, roomAt.get(at), frames)));
}

/** Pictures of the plaques that the hall's scripts choose by name. */
async function namedFrames({ art, game, rows }: Hall): Promise<ReadonlyMap<string, string>> {
  const cards = Array.from({ length: cardCount(game) }, (_, i) => i + 1);
  const nodes = cards.flatMap((card) => nodesNamed(rows, plaqueNodes(game, card)));
  const names = [...nodes.flatMap(frameNames), ...(game === 5009 ? rate5009Frames : [])];
  if (names.length === 0) return new Map();
  // A failed lookup costs only the pictures chosen by name; plaques whose node draws a picture
  // itself can still show.
  return art.namedSpriteFrames(names).catch(() => new Map<string, string>());
}

async function readCard(
  hall: Hall,
  card: number,
  room: HallRoom | undefined,
  frames: ReadonlyMap<string, string>,
): Promise<MarlHallCard> {
  const { game, rows, scale } = hall;
  const source = requireNode(rows, cardNode(game, card));
  const { x, y } = fieldsOf(source._position);
  const { width, height } = sizeOf(source);
  const [actor, plaque] = await Promise.all([readActor(hall, card, source), readPlaque(hall, card, source, frames)]);
  return {
    ...actor,
    room,
    plaque,
    x: numberOr(x, 0) * scale,
    y: -numberOr(y, 0) * scale,
    width: (width || 300) * scale,
    height: (height || 400) * scale,
  };
}

async function readActor(hall: Hall, card: number, source: Fields): Promise<CardActorArt> {
  const { art, game } = hall;
  // A tree that can't be built rejects, while a missing armature name gives undefined; both end at
  // the entrance skeleton below.
  const own = HAS_SCENE_CARDS[game] ? readTree(hall, card, source) : readArmature(art, armatureNode(game, card));
  const actor = await own.catch((error: unknown) => {
    console.warn(`[tidewyn] marl ${game} card fallback`, card, error);
    return undefined;
  });
  if (actor) return actor;
  // The last resort: a missing entry or skeleton now fails the card. The list counts from 0, hence
  // card - 1.
  const entrance = entranceArt[game]?.[card - 1] ?? fail(`MARL_NATIVE_LOBBY_ACTOR: ${card}`);
  const { skeleton, animation, loop } = entrance;
  const create = await art.prepareSpine(skeleton);
  if (game !== 5009) return { create, animation, loop };
  const size = await art.spineDesignSize(skeleton, animation).catch(() => ({ width: 0, height: 0 }));
  return { create: () => sized(create(), size), animation, loop, originCentered: size.width > 0 && size.height > 0 };
}

/** Many skeletons don't tell their size: then what they cover counts. */
function sized(actor: MarlCardActor, { width, height }: { width: number; height: number }): MarlCardActor {
  // Each side is filled in alone, and only where the actor says 0: an actor of 0 by 500, measured
  // at 300 by 400, becomes 300 by 500.
  return {
    node: actor.node,
    designWidth: actor.designWidth || width,
    designHeight: actor.designHeight || height,
    play: (animation, loop) => actor.play(animation, loop),
    tick: (seconds) => actor.tick(seconds),
  };
}

async function readArmature(art: MarlVexaArt, node: string | undefined): Promise<CardActorArt | undefined> {
  if (!node) return undefined;
  const { animation, create } = await art.prepareDragonBonesCard([node]);
  return { create, animation, loop: true, originCentered: true };
}

/** A card that is a piece of the scene, over a plain plate where it has none of its own. */
async function readTree({ art, game, rows }: Hall, card: number, source: Fields): Promise<CardActorArt> {
  const tree = await art.hallNode(cardNode(game, card));
  // The card's place travels apart, as x and y from readCard, so the tree must sit at 0 or it
  // would be shifted twice.
  tree.at(0, 0);
  const named = (node: Fields | undefined, name: string) => node && sourceChild(rows, node, name);
  const plate = named(named(source, `skin_room_default_item${card}`), 'bg');
  // The inner async function turns a throw into a rejection, so a missing node, a node without a
  // frame and a frame that art.frameOf refuses all count as no plate.
  const hasPlate = await (async () =>
    art.frameOf(spriteRef(rows, plate ?? fail('MARL_NATIVE_LOBBY_FRAME: bg'))))().then(
    () => true,
    () => false,
  );
  const node = new SceneNode('card');
  if (!hasPlate) node.draw.roundRect(-182, -203, 364, 406, 18, { fill: '#1d4a7a' });
  node.add(tree);
  const { width, height } = sizeOf(source);
  const actor = { node, designWidth: width, designHeight: height, play() {}, tick() {} };
  return { create: () => actor, animation: '', loop: true, sourceScaled: true };
}

async function readPlaque(
  { art, game, rows, scale }: Hall,
  card: number,
  source: Fields,
  frames: ReadonlyMap<string, string>,
): Promise<Plaque | undefined> {
  // The first node with a frame wins, in the order of plaqueNodes. If its sprite then can't be
  // prepared, the card goes without a plaque; later nodes aren't tried.
  const found = nodesNamed(rows, plaqueNodes(game, card)).flatMap((node) => {
    const frame = frameOfNode(rows, node, frames);
    return frame === undefined ? [] : [{ node, frame }];
  })[0];
  const ground = found && (await art.prepareSprite(found.frame).catch(() => undefined));
  if (!found || !ground) return undefined;
  const number = game === 5009 ? await readPlaqueNumber(art, rows, card, frames) : undefined;
  // Only a card with an armature gets an offset. A plaque 10 to the right and 50 below the middle,
  // at a scale of 2, ends up with x 20 and y 100.
  const at = armatureNode(game, card) && offsetBetween(rows, found.node, source);
  return {
    create() {
      const plaque = ground();
      if (number) plaque.add(number());
      return plaque;
    },
    isBare: game === 5004 || (game === 5009 && !number),
    offset: at ? { x: at.x * scale, y: -at.y * scale } : undefined,
  };
}

async function readPlaqueNumber(
  art: MarlVexaArt,
  rows: Rows,
  card: number,
  frames: ReadonlyMap<string, string>,
): Promise<MakeSprite | undefined> {
  const node = nodeNamed(rows, `skin_room_rate${card}`);
  const frame = frames.get(rate5009Frames[card - 1]!);
  const create = node && frame && (await art.prepareSprite(frame).catch(() => undefined));
  if (!node || !create) return undefined;
  const { x, y } = fieldsOf(node._position);
  const { width, height } = sizeOf(node);
  return () => {
    const number = create().at(numberOr(x, 0), -numberOr(y, 0));
    // Stretched to the node's size: 60 over a picture of 40 gives 1.5. A 0 on either side leaves
    // the scale alone, which also avoids dividing by 0.
    if (width && number.width) number.scaleX = width / number.width;
    if (height && number.height) number.scaleY = height / number.height;
    return number;
  };
}

function frameOfNode(rows: Rows, node: Fields, frames?: ReadonlyMap<string, string>): AssetRef | undefined {
  const drawn = partsOf(rows, node, 'cc.Sprite').map(({ _spriteFrame }) => refOf(_spriteFrame));
  const named = frameNames(node).map((name) => frames?.get(name));
  // What the node draws itself comes before what scripts choose by name. A ref may be 0, hence the
  // test for undefined.
  return [...drawn, ...named].find((ref) => ref !== undefined);
}

/** The picture that a node shows. */
export const spriteRef = (rows: Rows, node: Fields, frames?: ReadonlyMap<string, string>): AssetRef =>
  frameOfNode(rows, node, frames) ?? fail(`MARL_NATIVE_LOBBY_FRAME: ${String(node._name)}`);

const sourceChild = (rows: Rows, parent: Fields, name: string): Fields | undefined =>
  childrenOf(rows, parent).find(({ _name }) => _name === name);

/**
 * Ends the climb in offsetBetween even if the links between rows run in a circle.
 */
const DEEPEST = 16;

/** From a node above to one below it, y upwards. */
function offsetBetween(rows: Rows, node: Fields, above: Fields): Point {
  const parentOf = (child: Fields) => rows.filter(isNode).find((other) => childrenOf(rows, other).includes(child));
  let [x, y] = [0, 0];
  let level: Fields | undefined = node;
  // Adds positions up to the node above but leaves out that node's own. A node at (5, -20), in a
  // parent at (0, -100) directly under it, gives (5, -120). Scale and rotation on the way aren't
  // counted.
  for (let i = 0; i < DEEPEST && level && level !== above; i++, level = parentOf(level)) {
    const at = fieldsOf(level._position);
    x += numberOr(at.x, 0);
    y += numberOr(at.y, 0);
  }
  return { x, y };
}
