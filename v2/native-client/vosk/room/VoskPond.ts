import * as hands from '../../../src/hand/hand';
import { fail } from '../../../src/primitives';
import type { VoskBridgeInit } from '../../../src/vosk/records';
import { VoskLockSelection } from '../../../src/vosk/page/lock-selection';
import type { Room } from '../../room/Room';
import type { RoomLink } from '../../room/RoomLink';
import { RoomParts } from '../../room/RoomPart';
import type { RoomTime } from '../../room/RoomTime';
import { STAGE } from '../art/stage';
import { VoskPelkoDepthPass } from '../art/models/VoskPelkoDepthPass';
import type { VoskRoomArt } from '../art/room/VoskRoomArt';
import { OwnGames } from '../features/bonus/OwnGames';
import { VOSK_GAMES, type VoskGame } from '../games';
import { Aim } from './aim/Aim';
import { Effects } from './effects/Effects';
import { Shoal } from './fish/Shoal';
import type { VoskPart } from './joins';
import { Purse } from './seats/Purse';
import { Seats } from './seats/Seats';
import { Shots } from './shots/Shots';
import { Weapon } from './shots/Weapon';
import { VoskSounds } from './sound/VoskSounds';
import { Backdrop } from './stage/Backdrop';
import { SlidingSea } from './stage/SlidingSea';
import { Layers } from './stage/Layers';
import { PondView } from './stage/PondView';
import { Shake } from './stage/Shake';

/** What is in a room, whatever is played there. Parts get this: all of it is there before the first of them is made. */
export class VoskPond {
  readonly game: VoskGame;
  readonly link: RoomLink;
  readonly time: RoomTime;
  readonly view: PondView;
  readonly layers: Layers;
  readonly effects: Effects;
  readonly sounds: VoskSounds;
  readonly backdrop: Backdrop;
  /** Draws fish that are models, where the graphics card can do it. */
  readonly depth: VoskPelkoDepthPass | undefined;
  readonly shake: Shake;
  readonly seats: Seats;
  readonly weapon: Weapon;
  readonly hand: hands.Hand;
  readonly shoal: Shoal;
  readonly shots: Shots;
  readonly aim: Aim;
  /** The player's own bonus games. */
  readonly games = new OwnGames();
  readonly purse = new Purse(this);
  readonly parts = new RoomParts<VoskPart>();

  constructor(
    readonly host: Room,
    readonly art: VoskRoomArt,
    readonly init: VoskBridgeInit,
  ) {
    const { link, time } = host;
    const { settings, ownSeat, gameType, members } = init;
    const game = (this.game = VOSK_GAMES[gameType]);
    this.link = link;
    this.hand = host.hand;
    this.hand.point = { x: STAGE.width / 2, y: STAGE.height / 2 };
    this.time = time;
    const view = (this.view = new PondView(settings.cannonPositions, ownSeat, game.turnsPond));
    const layers = (this.layers = new Layers(host.layer, game.isWide));
    this.effects = new Effects(layers.fx, view, time.now);
    this.sounds = new VoskSounds(art, () => link.isActive && !link.paused);
    const { pelkoPresentation: sea } = art;
    this.backdrop = sea ? new SlidingSea(layers, art, sea, time.now) : new Backdrop(layers, art, game.isWide);
    const depth = (this.depth = game.dressFish && VoskPelkoDepthPass.acquire(layers.models));
    this.shake = new Shake([layers.background, layers.fishShadows, layers.fish, layers.shots, layers.fx]);
    this.seats = new Seats(layers.seats, art.weapons, settings.weapons, view, game.cannonOffsets, art.pelkoHud);
    const own = members.find(({ seat }) => seat === ownSeat);
    const weapon = (this.weapon = new Weapon(gameType, settings.weapons, own?.weaponLevel));
    const dress = game.dressFish?.({ art, layers, view, depth, play: this.play });
    this.shoal = new Shoal(layers.fish, art, game, this.play, view.isTurned, dress);
    this.shots = new Shots(layers.shots, art.weapons);
    const selection = new VoskLockSelection(time.now);
    const rules = game.lockRules({
      seat: ownSeat,
      cannon: this.ownCannon,
      bulletSpeed: () => weapon.speed,
      allows: ({ source }) => selection.allows(source),
      paths: art.brannPath,
    });
    this.aim = new Aim(this, rules, selection);
  }

  get ownCannon() {
    return this.view.cannonAt(this.view.ownSeat) ?? fail('VOSK_AUTHORITY_INIT_REQUIRED');
  }

  /** The player has a bonus game to play before he can go on firing. */
  get isInGame(): boolean {
    return this.games.current !== undefined;
  }

  /** Lets go of everything that fires, and closes what lies over the pond for it. */
  readonly stopAll = (): void => {
    hands.stopFiring(this.hand);
    this.aim.unlock();
    this.parts.each((part) => part.stop?.());
    this.paintControls();
  };

  paintControls(): void {
    this.parts.each((part) => part.paint?.());
  }

  readonly play = (sound: string | undefined): void => void this.sounds.play(sound);

  /** Lets work go on, and shows the player if it fails. */
  run(work: Promise<unknown>): void {
    this.host.run(work);
  }

  /** Does something later, if the player is still playing here then. */
  later(ms: number, step: () => void): void {
    this.host.later(ms, step);
  }

  /** Shows later how many coins a player has won. The own purse doesn't give it away. */
  showPrizeIn(ms: number, seat: number, amount: unknown, show: () => void): void {
    if (this.seats.isOwn(seat)) this.purse.keep(amount, ms);
    this.later(ms, show);
  }
}
