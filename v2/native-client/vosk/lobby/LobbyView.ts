/*
 * Draws a game's own lobby as the scene in which a room is chosen, and tells its user through
 * `slots` and `back` where the cards and the way back lie. The constructor stacks its nodes from
 * back to front: background, the document's layers behind the skeletons, the skeletons, the layers
 * before them, then what addCard and addBack add. Nodes under the root are placed in the lobby's
 * stage units from its middle, while the boxes are in the app's units. After that, tick redraws
 * the document's tracks and moves the skeletons on.
 */
import { SceneNode, type Rect } from '../../../../engine/index';
import { coins } from '../../../src/numeric/money';
import type { HallRoom } from '../../../src/records/hall';
import type { VoskSourceId } from '../../../src/vosk/products';
import { shotCosts } from '../../../src/vosk/weapons';
import { coverFromMiddle } from '../../tiers/cover-from-middle';
import type { CreateTierScene, TierArtworkView } from '../../tiers/tier-scenes';
import { centredText } from '../../kit/controls/texts';
import type { LobbyExtras } from './extra-art';
import { isBackground, isBelow, isHidden } from './plans';
import type { LobbyActor, LobbySkeleton } from './skeletons';
import type { LayoutNode } from './source-layout';
import { drawStakeDigits } from './stake-digits';
import { drawTrack } from '../../kit/picture/draw-clip';
import { drawArt } from '../../kit/picture/frame-art';
import type { ClipArt, ClipTrack } from '../../kit/picture/clip-art';

type SizedNode = LayoutNode & Required<Pick<LayoutNode, 'size'>>;

/** A card of the lobby, with the room that it leads to. */
export interface LobbyCard {
  readonly title: string;
  readonly slot: SizedNode;
  /** Where its stakes stand. */
  readonly stake: LayoutNode | undefined;
  readonly room: HallRoom | undefined;
}

export interface LobbyArt {
  readonly sourceId: VoskSourceId;
  readonly nodes: readonly LayoutNode[];
  readonly visual: ClipArt;
  readonly skeletons: readonly LobbySkeleton[];
  readonly extras: LobbyExtras;
  readonly cards: readonly LobbyCard[];
  readonly back: LayoutNode | undefined;
}

/** Lobbies are drawn for a stage of 1920x1080 and stand in the middle of the app's. */
const SCALE = 2 / 3;
const MIDDLE = { x: 640, y: 360 };
const CLOSED = 0.66;
/**
 * `at` is in stage units, `box` in the app's: 640 + 856 * 2/3 is about 1211, the middle of a box
 * from 1170 to 1252. Move both together.
 */
const BACK = { at: [856, -452], box: { x: 1170, y: 20, width: 82, height: 82 } } as const;
/** Game 38003 had two halls: the third card is a sign that another one is coming. */
const COMING_HALL = 2;

const OPEN_TEXT = { color: '#fff5cf', outline: { color: '#1f2738', width: 5 } };
const CLOSED_TEXT = { ...OPEN_TEXT, color: '#e7edf5' };
const HALL_NAME = { color: '#fff5cf', outline: { color: '#173969', width: 5 } };

/** At most so many pictures a second, and no leaps after a pause. */
const FRAME_MS = 30;
const LONGEST_STEP_MS = 100;

/**
 * A card at (0, -30) that is 300 by 450 gets x = 640 - 150 * 2/3 = 540 and y = 360 - 255 * 2/3 =
 * 190, with a size of 200 by 300.
 */
const boxOf = ({ pose: { x, y }, size: { width, height } }: SizedNode): Rect => ({
  x: MIDDLE.x + (x - width / 2) * SCALE,
  y: MIDDLE.y + (y - height / 2) * SCALE,
  width: width * SCALE,
  height: height * SCALE,
});

/**
 * Writes the first and last cost as a range, or a single one if they read the same, so shotCosts
 * has to give them in order.
 */
function stakesOf({ productId, powers }: HallRoom): string {
  const costs = shotCosts(productId, powers);
  const [first, last] = [costs[0], costs.at(-1)].map((cost) => coins(String(cost)));
  return first === last ? first! : `${first}-${last}`;
}

export const createLobby =
  (art: LobbyArt): CreateTierScene =>
  (parent) =>
    new LobbyView(parent, art);

class LobbyView implements TierArtworkView {
  readonly slots: TierArtworkView['slots'];
  readonly back: Rect | undefined;
  private readonly root: SceneNode;
  /** What of the lobby's document lies behind its skeletons, and what before them. */
  private readonly layers: readonly { readonly node: SceneNode; readonly tracks: readonly ClipTrack[] }[];
  private readonly actors: readonly LobbyActor[];
  private drawnAt: number | undefined;

  constructor(
    parent: SceneNode,
    private readonly art: LobbyArt,
  ) {
    const { sourceId, cards, visual, nodes, extras } = art;
    this.root = parent.add(new SceneNode('vosk-lobby')).at(MIDDLE.x, MIDDLE.y).scale(SCALE);
    this.root.input = 'off';
    if (extras.background) {
      const { background } = extras;
      const sea = this.root.add(new SceneNode());
      drawArt(sea, background, 0, 0, 1920 / background.originalWidth);
      coverFromMiddle(sea);
    }
    // Only an open third hall of 38003 gets a sign: the `button` node below its card. The tracks
    // of that node and of all below it are left out of the document's picture, since addCard draws
    // the extra button art there.
    const third = sourceId === 38003 && cards[COMING_HALL]?.room ? cards[COMING_HALL].slot.path : undefined;
    const sign = third === undefined ? undefined : nodes.find(({ path }) => path === `${third}/button`);
    const isReplaced = (path: string) => !!sign && (path === sign.path || isBelow(path, sign.path));
    const tracks = visual.tracks.filter(({ layer }) => !isHidden(layer) && !isReplaced(layer));
    const behind = { node: this.root.add(new SceneNode()), tracks: tracks.filter(({ layer }) => isBackground(layer)) };
    coverFromMiddle(behind.node);
    this.actors = art.skeletons.map((skeleton) => this.addActor(skeleton));
    const before = { node: this.root.add(new SceneNode()), tracks: tracks.filter(({ layer }) => !isBackground(layer)) };
    this.layers = [behind, before];
    this.slots = cards.map((card, place) => this.addCard(card, place, place === COMING_HALL ? sign : undefined));
    this.back = this.addBack();
    // Draws the first picture at once, so that the lobby isn't empty until the first tick from
    // outside.
    this.tick(0);
  }

  private addActor({ place: { path, pose, animation }, create }: LobbySkeleton): LobbyActor {
    const actor = create();
    this.root.add(actor.node).at(pose.x, pose.y).scale(pose.scaleX, pose.scaleY).rotation = pose.rotation;
    // A skeleton that lies below no card counts as closed too and is drawn paler.
    const isOpen = this.art.cards.some(({ room, slot }) => room && isBelow(path, slot.path));
    actor.node.alpha = isOpen ? 1 : CLOSED;
    // A named animation that the skeleton lacks gives way to its first one; with none at all,
    // nothing is played.
    const played = animation !== undefined && actor.has(animation) ? animation : actor.animations()[0];
    if (played !== undefined) actor.play(played, true);
    return actor;
  }

  private addCard({ title, slot, stake, room }: LobbyCard, place: number, sign: LayoutNode | undefined) {
    const { root } = this;
    const { digits, button, titles } = this.art.extras;
    const { x, y } = slot.pose;
    if (sign && button) drawArt(root.add(new SceneNode()), button, sign.pose.x, sign.pose.y);
    if (room && digits) {
      const { pose } = stake ?? sign ?? slot;
      drawStakeDigits(root, stakesOf(room), pose.x, pose.y, digits);
    } else {
      // Without a stake node the text goes 32 below the card's lower edge: y -30 and height 450
      // give -30 + 225 + 32 = 227.
      const at = stake?.pose ?? { x, y: y + slot.size.height / 2 + 32 };
      const style = { size: 33, bold: true, ...(room ? OPEN_TEXT : CLOSED_TEXT) };
      centredText(root, room ? stakesOf(room) : title, [280, 52], at.x, at.y, style);
    }
    // Titles go by place, so a list of two leaves the third card to the branch below, which writes
    // the room's name.
    const hall = titles?.[place];
    if (hall) drawArt(root.add(new SceneNode()), hall, x, y + 98);
    else if (room && this.art.sourceId === 38003 && place === COMING_HALL) {
      const top = (sign?.pose.y ?? y) - 104;
      centredText(root, room.name, [320, 56], x, top + 28, { size: 40, bold: true, ...HALL_NAME });
    }
    return { box: boxOf(slot), ...(room && { room }) };
  }

  private addBack(): Rect | undefined {
    const { back, extras } = this.art;
    // A back node of the document needs no picture here, only its box. Otherwise the extra art is
    // drawn, and without that the lobby offers no way back.
    if (back?.size) return boxOf({ ...back, size: back.size });
    if (!extras.close) return undefined;
    drawArt(this.root.add(new SceneNode()), extras.close, ...BACK.at);
    return BACK.box;
  }

  tick(elapsedMs: number): void {
    const { drawnAt, layers, actors, art } = this;
    const step = elapsedMs - (drawnAt ?? elapsedMs);
    // With a call each 16.7 ms, every second one draws, with a step of 33.4 ms. Skipped time isn't
    // lost, since drawnAt stays as it was.
    if (drawnAt !== undefined && step < FRAME_MS) return;
    this.drawnAt = elapsedMs;
    for (const { node, tracks } of layers) {
      node.draw.clear();
      for (const track of tracks) drawTrack(node, art.visual, track, elapsedMs, true);
    }
    // Skeletons move by steps, tracks by the whole elapsed time. After a pause of 5 s the
    // skeletons go on by 0.1 s only.
    for (const actor of actors) actor.tick(Math.min(step, LONGEST_STEP_MS) / 1000);
  }
}
