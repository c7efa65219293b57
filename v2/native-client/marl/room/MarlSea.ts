import type { SceneNode } from '../../../../engine/index';
import { nameOfMessage } from '../../../src/mirror-marl/messages';
import type { MarlSourceId } from '../../../src/mirror-marl/sources';
import { visualSymbolIfAny } from '../../../src/projection/fish-row';
import type { AuthorityFish, AuthorityPlayer, AuthorityRoomState, ServerMs } from '../../../src/records/authority';
import type { Room } from '../../room/Room';
import { RoomParts } from '../../room/RoomPart';
import { TimedPictures } from '../../room/TimedPictures';
import type { MarlVexaArt } from '../art/MarlVexaArt';
import { MARL_GAMES, type MarlGame } from '../games';
import { Claims } from './Claims';
import { Layers } from './Layers';
import { MarlKeelRoom } from './MarlKeelRoom';
import type { MarlPart, News } from './MarlPart';
import { MarlSounds } from './MarlSounds';
import { MarlVexaWorld } from './sea/MarlVexaWorld';

const REMEMBERED = 768;

/** What all parts of a room share: the sea, its time, the way to the authority, and what has been shown of it. */
export class MarlSea {
  readonly sourceId: MarlSourceId;
  /** What this game does otherwise than the others. */
  readonly game: MarlGame;
  readonly link;
  readonly layers: Layers;
  readonly world: MarlVexaWorld;
  readonly port: MarlKeelRoom;
  readonly sounds: MarlSounds;
  readonly parts = new RoomParts<MarlPart>();
  readonly claims = new Claims();
  /** The room's time of this frame. */
  at: ServerMs = 0;
  /** The state that was shown last. */
  state: AuthorityRoomState | undefined;
  /** The player's seat in the room, and his display id. */
  ownSeat = 0;
  uid = '';
  private readonly effects = new TimedPictures(() => this.at);
  private readonly seen = new Set<string>();

  constructor(
    readonly host: Room,
    readonly art: MarlVexaArt,
  ) {
    this.sourceId = art.sourceId;
    this.game = MARL_GAMES[art.sourceId];
    this.link = host.link;
    this.layers = new Layers(host.layer);
    this.world = new MarlVexaWorld(art, this.game.fish);
    this.layers.sea.add(this.world.root);
    this.port = new MarlKeelRoom(host, art.world);
    this.sounds = new MarlSounds(art, this.game, this.port.tier, () => host.link.isActive);
    this.parts.add({ draw: (at) => this.effects.tick(at) });
  }

  get isClosed(): boolean {
    return this.link.phase === 'disposed';
  }

  /** Messages name players by their display ids, as text or number. */
  playerOf(uid: unknown, state = this.state): AuthorityPlayer | undefined {
    return state?.players.find(({ displayId }) => displayId === String(uid));
  }

  /** What the game draws a fish as. Of one that nobody has told the look of it is a symbol that no package has. */
  symbolOf(fish: AuthorityFish): number {
    const { specialVisuals } = this.host.options.gateway.game.presentation;
    return visualSymbolIfAny(fish, specialVisuals) ?? fish.symbolId;
  }

  /** True once for each key. The same thing may be told by an answer and by a state. */
  first(...key: readonly unknown[]): boolean {
    const name = key.join(':');
    if (this.seen.has(name)) return false;
    this.seen.add(name);
    if (this.seen.size > REMEMBERED) this.seen.delete(this.seen.values().next().value!);
    return true;
  }

  /** Shows a node for so many ms from a time on, which may be still to come, and destroys it then. */
  showFor(node: SceneNode, at: ServerMs, lasts: number, draw: (age: number) => void, ended?: () => void): void {
    const update = (share: number) => draw(share * lasts);
    this.effects.add({ node, born: at, until: at + lasts, update, ...(ended && { ended }) });
  }

  /** Plays a clip of the game once, if it has that one. */
  play(name: string, { at, x, y, scale = 1, rotation = 0, flipX = 1, flipY = 1 }: Played): void {
    if (!this.art.hasClip(name)) return;
    const clip = this.art.clip(name);
    const node = this.layers.effects.add(clip.node).at(x, y);
    node.rotation = rotation;
    node.scaleX = flipX * scale * this.world.scale;
    node.scaleY = flipY * scale * this.world.scale;
    this.showFor(node, at, clip.duration * 1000, (age) => clip.draw(age));
  }

  /** Adds what has taken its time to load, unless the room has closed meanwhile. */
  async soon<T>(loading: Promise<T>, use: (loaded: T) => void): Promise<void> {
    try {
      const loaded = await loading;
      if (!this.isClosed) use(loaded);
    } catch (error) {
      if (!this.isClosed) reportError(error);
    }
  }

  tell(news: News): void {
    const name = nameOfMessage(news.message);
    this.parts.each((part) => part.hear?.(news));
    if (name) this.parts.each((part) => part.messages?.[name]?.(news));
  }
}

interface Played {
  readonly at: ServerMs;
  readonly x: number;
  readonly y: number;
  readonly scale?: number;
  readonly rotation?: number;
  readonly flipX?: number;
  readonly flipY?: number;
}
