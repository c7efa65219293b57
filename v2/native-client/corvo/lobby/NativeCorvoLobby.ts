/*
 * Reads the art of the CORVO lobby and returns a function that builds its view: a ring of cards,
 * one for each tier, with an enter button. Presses on the surface become swipes or taps that ask
 * the deck for another card, and ticks move the deck and repaint the cards. Entering is possible
 * once, with the ring at rest and a room behind the chosen card. It hands the room to the caller
 * while the music fades on its own.
 */
import { fishingAudio } from '../../../../client/src/sound/FishingOriginalAudio';
import { text } from '../../../../client/src/ui/Theme';
import { frames, SceneNode, sound, type Point, type SoundChannel } from '../../../../engine/index';
import type { PlayerWallet } from '../../../client/keel/KeelCatalog';
import { CORVO_LOBBY, CORVO_LOBBY_SOUNDS, corvoCardClip } from '../../../src/mirror-corvo/art';
import { path } from '../../../src/mirror-corvo/art/asset';
import { CORVO_SOURCE_ID, corvoCameraZ } from '../../../src/mirror-corvo/geometry';
import { coins } from '../../../src/numeric/money';
import { tiersOf } from '../../../src/primitives/tiers';
import type { HallRoom } from '../../../src/records/hall';
import { PictureButton } from '../../kit/controls/PictureButton';
import { picture } from '../../kit/controls/pictures';
import { centredText } from '../../kit/controls/texts';
import type { FrameArt } from '../../kit/picture/frame-art';
import { VexaSpine38, type DecodedSkeleton } from '../../kit/skeleton';
import { coverFromMiddle } from '../../tiers/cover-from-middle';
import { inWords } from '../../tiers/in-words';
import type { CreateTierScene, TierArtworkView } from '../../tiers/tier-scenes';
import { CorvoSourceAssets } from '../package/CorvoSourceAssets';
import { readSpine } from '../package/skeletons';
import { storedSettings } from '../room/settings';
import { Deck } from './Deck';
import { loadLobbyLayout, type CorvoLobbyLayout } from './layout';
import { LOBBY_CODES, TEXTS } from '../texts';

interface LobbyArt {
  readonly layout: CorvoLobbyLayout;
  readonly skeletons: Readonly<Record<Exclude<keyof typeof CORVO_LOBBY.skeletons, 'player'>, DecodedSkeleton>>;
  /** The plate with the player's name and coins. */
  readonly plate: DecodedSkeleton | undefined;
  readonly frames: Readonly<Record<keyof typeof CORVO_LOBBY.frames, FrameArt>>;
  /**
   * Undefined where the package has no address; `play` then stays silent.
   */
  readonly sounds: Readonly<Record<keyof typeof CORVO_LOBBY_SOUNDS, string | undefined>>;
}

/** The design of 960x540 around the middle of the app's stage. */
const MIDDLE = { x: 640, y: 360 };
/**
 * 960 * 4 / 3 = 1280 and 540 * 4 / 3 = 720, twice the middle in both directions.
 */
const SCALE = 4 / 3;
/** Where cards take presses. */
const SURFACE = { x: -480, y: -178, width: 960, height: 346 };
/**
 * In measures of the design. A movement of 14 or less counts as a tap.
 */
const SWIPE = 14;
const CARD_REACH = 150;
const SHORTEST_STEP_MS = 28;
const LONGEST_STEP_MS = 100;
const FADE_MS = 1000;

const readEach = async <Key extends string, Name, Art>(
  names: Readonly<Record<Key, Name>>,
  read: (name: Name) => Promise<Art>,
) => {
  const rows = Object.entries<Name>(names).map(async ([key, name]) => [key, await read(name)] as const);
  return Object.fromEntries(await Promise.all(rows)) as Record<Key, Art>;
};

/** Reads the game's own lobby, for the choice of a tier. */
export const prepareNativeCorvoLobby = (rooms: readonly HallRoom[], player?: PlayerWallet): Promise<CreateTierScene> =>
  inWords(LOBBY_CODES, readLobby(rooms, player));

async function readLobby(rooms: readonly HallRoom[], player?: PlayerWallet): Promise<CreateTierScene> {
  const source = await CorvoSourceAssets.open();
  // The plate is taken out because it alone may be missing: it is read only for a known player,
  // and its failure is swallowed. Any other failure ends the reading.
  const { player: plateName, ...needed } = CORVO_LOBBY.skeletons;
  const [layout, skeletons, plate, pictures] = await Promise.all([
    loadLobbyLayout(source),
    readEach(needed, (name) => readSpine(source, path(name))),
    player && readSpine(source, path(plateName)).catch(() => undefined),
    readEach(CORVO_LOBBY.frames, (name) => source.frame(path(name))),
  ]);
  const { enter, turn, music } = CORVO_LOBBY_SOUNDS;
  const sounds = { enter: source.sound(enter), turn: source.sound(turn), music: source.sound(music) };
  // A tier without a room keeps its place as undefined, because the position here is also the
  // number of the card.
  const tiers = tiersOf(CORVO_SOURCE_ID).map((tier) =>
    rooms.find(({ keel }) => keel?.sourceId === CORVO_SOURCE_ID && keel.tierId === tier),
  );
  const art = { layout, skeletons, plate, frames: pictures, sounds };
  return (parent, select) => new LobbyView(parent, art, tiers, player, select);
}

/** How much larger something looks that is nearer to the eye. */
const nearness = (z: number) => corvoCameraZ / (corvoCameraZ - z);

/**
 * Shows the first and last powers as they are listed; nothing is sorted here.
 */
function betsOf({ powers }: HallRoom): string {
  return [powers[0], powers.at(-1)].map((power) => coins(String(power))).join('-');
}

class LobbyView implements TierArtworkView {
  readonly slots = [];
  private readonly deck: Deck;
  private readonly cards: readonly { readonly node: SceneNode; readonly actor: VexaSpine38 }[];
  private readonly scenery: readonly VexaSpine38[];
  private readonly hand: VexaSpine38;
  private readonly enter: PictureButton;
  private readonly music: SoundChannel | undefined;
  /**
   * Never reset. It stops further choices and a second entry, and tells `dispose` to leave the
   * music to its fade.
   */
  private hasEntered = false;
  private drag: { readonly pointer: number; readonly x: number } | undefined;
  /**
   * The `elapsedMs` of the last step that was taken, not of the last tick.
   */
  private steppedAt = 0;

  constructor(
    parent: SceneNode,
    private readonly art: LobbyArt,
    private readonly tiers: readonly (HallRoom | undefined)[],
    player: PlayerWallet | undefined,
    private readonly select: (room: HallRoom) => void,
  ) {
    const { layout, skeletons, plate, frames: pictures, sounds } = art;
    const { lock, enter } = layout;
    const root = parent.add(new SceneNode('corvo-lobby')).at(MIDDLE.x, MIDDLE.y).scale(SCALE);
    // It begins again with the hall.
    fishingAudio.suspend();
    // Not the music's own channel: its end would silence the room that has just opened.
    this.music = this.play(sounds.music, 0);
    this.deck = new Deck(layout.optionPositions);
    const backdrop = this.actor(root, skeletons.backdrop);
    // Screens may show more than the design.
    coverFromMiddle(backdrop.node);
    const table = root.add(new SceneNode('cards'));
    this.cards = tiers.map((room, tier) => this.addCard(table, room, tier));
    // The layout's y runs opposite to that of the nodes, hence the minus here and for the button
    // and the bets.
    picture(root, pictures.lock, [lock.width, lock.height], lock.x, -lock.y);
    this.hand = this.actor(root, skeletons.hand);
    this.scenery = player && plate ? [backdrop, this.showPlayer(root, plate, player)] : [backdrop];
    this.takePresses(root);
    this.enter = new PictureButton(root, {
      caption: TEXTS.lobby.enter,
      at: [enter.x, -enter.y],
      size: [enter.width, enter.height],
      faces: { up: pictures.enter, down: pictures.enterPressed },
      press: () => this.open(),
    });
    // Comes last because it needs the deck, the cards and the button.
    this.paint();
  }

  /** Silent for those who have switched off the sound of the hall, or of the game's rooms. */
  private play(url: string | undefined, loops = 1): SoundChannel | undefined {
    // Read at each call, so a changed setting counts from the next sound on.
    const isHeard = !fishingAudio.isMuted && storedSettings().sound;
    return url !== undefined && isHeard ? sound.play(url, { loops }) : undefined;
  }

  private actor(parent: SceneNode, skeleton: DecodedSkeleton, clip?: string): VexaSpine38 {
    const actor = new VexaSpine38(skeleton);
    parent.add(actor.node);
    actor.play(clip ?? actor.animations()[0]!, true);
    return actor;
  }

  private addCard(table: SceneNode, room: HallRoom | undefined, tier: number) {
    const node = table.add(new SceneNode('card'));
    // All cards share one skeleton and differ by the clip they play.
    const actor = this.actor(node, this.art.skeletons.cards, corvoCardClip(tier));
    const { x, y, width } = this.art.layout.bet;
    const style = { size: 28, bold: true, color: '#ffffff', outline: { color: '#0d3048', width: 4 } };
    centredText(node, room ? betsOf(room) : TEXTS.lobby.closed, [width, 40], x, -y, style);
    return { node, actor };
  }

  private showPlayer(root: SceneNode, art: DecodedSkeleton, { nickname, balanceUnits }: PlayerWallet): VexaSpine38 {
    const plate = this.actor(root, art);
    plate.node.at(-322, -197);
    text(root, nickname, -431, -223, 22, '#ffffff', 210);
    text(root, coins(balanceUnits), -431, -194, 24, '#fff2b1', 210);
    return plate;
  }

  private takePresses(root: SceneNode): void {
    const surface = root
      .add(new SceneNode('deck-surface'))
      .at(SURFACE.x, SURFACE.y)
      .size(SURFACE.width, SURFACE.height);
    surface.input = 'box';
    surface.on('down', ({ pointerId, x, y }) => {
      // One pointer at a time: a second finger is ignored until the first is released or leaves
      // the surface.
      if (this.deck.isTurning || this.hasEntered || this.drag) return;
      // The hand is a hint for the first press, and nothing here shows it again.
      this.hand.node.visible = false;
      // Converted to the root's measures, so the swipe and reach limits don't depend on its scale.
      this.drag = { pointer: pointerId, x: root.fromStage({ x, y }).x };
    });
    surface.on('up', (event) => this.release(event.pointerId, root.fromStage(event)));
    // A drag that leaves the surface is dropped and chooses nothing.
    surface.on('out', () => (this.drag = undefined));
  }

  private release(pointer: number, { x }: Point): void {
    const { drag, deck, cards } = this;
    if (drag?.pointer !== pointer) return;
    this.drag = undefined;
    const moved = x - drag.x;
    const next = (by: number) => (deck.chosen + by) % cards.length;
    // To the right means one card back. Adding the length less one avoids a negative remainder:
    // with three cards, from card 0, (0 + 2) % 3 = 2.
    if (Math.abs(moved) > SWIPE) return this.choose(next(moved > 0 ? cards.length - 1 : 1));
    const isHit = (_: unknown, card: number) => {
      // The reach grows with the card's size on the screen. A tap on the card in front is no hit,
      // since that card is already chosen.
      const reach = CARD_REACH * nearness(deck.cards[card]!.z);
      return card !== deck.chosen && Math.abs(x - cards[card]!.node.x) < reach;
    };
    const hit = cards.findIndex(isHit);
    if (hit >= 0) this.choose(hit);
  }

  private choose(card: number): void {
    // The deck refuses while it turns, so the sound is played only when a turn really begins.
    if (this.hasEntered || !this.deck.choose(card)) return;
    this.play(this.art.sounds.turn);
    this.paint();
  }

  private get chosenRoom(): HallRoom | undefined {
    return this.tiers[this.deck.chosen];
  }

  private open(): void {
    const room = this.chosenRoom;
    if (!room || this.deck.isTurning || this.hasEntered) return;
    // Set before painting, so the button dims at once, and before the room is handed over, so
    // another press finds the way closed.
    this.hasEntered = true;
    this.paint();
    this.play(this.art.sounds.enter);
    if (this.music) fadeOut(this.music);
    this.select(room);
  }

  tick(elapsedMs: number): void {
    const passed = elapsedMs - this.steppedAt;
    // `steppedAt` stays put here, so skipped time isn't lost. With ticks 16 ms apart, the first is
    // skipped and the second makes a step of 32.
    if (passed < SHORTEST_STEP_MS) return;
    this.steppedAt = elapsedMs;
    // After a long pause the animation goes on by 100 ms at most and doesn't leap to its end.
    const step = Math.min(LONGEST_STEP_MS, passed);
    // Asked before the deck moves: the tick that ends the turn clears the flag, and the final
    // places must still be painted.
    const wasTurning = this.deck.isTurning;
    this.deck.tick(step);
    if (wasTurning) this.paint();
    // Only the chosen card is animated; the others hold their pose.
    const moving = [...this.scenery, this.cards[this.deck.chosen]!.actor];
    if (this.hand.node.visible) moving.push(this.hand);
    for (const actor of moving) actor.tick(step / 1000);
  }

  private paint(): void {
    const { deck, cards, enter } = this;
    deck.cards.forEach(({ x, y, z, opacity }, i) => {
      // Size and distance from the middle grow together. A card at z = 0 keeps its measures, and
      // one halfway to the camera is doubled.
      const near = nearness(z);
      const { node } = cards[i]!;
      node.at(x * near, -y * near).scale(near);
      node.alpha = opacity;
      // The other cards have at most the length less one, so the chosen one lies above them.
      node.z = i === deck.chosen ? cards.length : i;
    });
    const isOpen = !!this.chosenRoom && !deck.isTurning && !this.hasEntered;
    // This only shows the state; `open` does the refusing.
    enter.node.alpha = isOpen ? 1 : 0.55;
  }

  dispose(): void {
    // After entry the fade owns the channel and stops it itself.
    if (!this.hasEntered) this.music?.stop();
  }
}

/** It goes on after the lobby has closed. */
function fadeOut(channel: SoundChannel): void {
  let left = FADE_MS;
  // Tied to the channel and not to the view, so it doesn't rely on the lobby's ticks. The volume
  // falls evenly from 1: with 250 ms left it is 0.25.
  frames.each(channel, (_, delta) => {
    left -= delta;
    channel.volume = Math.max(0, left / FADE_MS);
    if (left > 0) return;
    channel.stop();
    frames.clear(channel);
  });
}
