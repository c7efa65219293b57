import { perfBegin, perfEnd, perfFrame } from '../../../../client/src/shared/Perf';
import { onViewport, type ViewportGeometry } from '../../../../client/src/ui/ViewportLayout';
import { frames, type SceneNode } from '../../../../engine/index';
import { fail, requireValue } from '../../../src/primitives';
import type {
  VoskBridgeInit,
  VoskMember,
  VoskScene,
  VoskSceneSession,
  VoskSourceEvent,
} from '../../../src/vosk/records';
import type { VoskRoomArt } from '../art/room/VoskRoomArt';
import { Aim } from './aim/Aim';
import { lockRules } from './aim/lock-rules-of';
import { Touch } from './aim/Touch';
import { Controls } from './controls/Controls';
import { hudActions } from './controls/hud-actions';
import { Effects } from './effects/Effects';
import { Boss } from './events/Boss';
import { Shoal } from './fish/Shoal';
import type { EventKinds, RoomFeatures, RoomPart } from './joins';
import type { RoomLink } from '../../room/RoomLink';
import type { RoomTime } from '../../room/RoomTime';
import { seatMarks } from './seats/seat-marks';
import { Seats } from './seats/Seats';
import { Gun } from './shots/Gun';
import { Shots } from './shots/Shots';
import { showAudioPanel } from '../../room/sound/audio-panel';
import { RoomSounds } from '../../room/sound/RoomSounds';
import { storedVolumes, storeVolumes } from '../../room/sound/volumes';
import { Ambience } from './stage/Ambience';
import { Backdrop } from './stage/Backdrop';
import { fitStage, onStage } from './stage/fit';
import { Layers } from './stage/Layers';
import { PondView } from './stage/PondView';
import { Shake } from './stage/Shake';

/** What a battle needs of the room around it. */
export interface BattleHost {
  readonly root: SceneNode;
  readonly roomName: string;
  readonly art: VoskRoomArt;
  readonly init: VoskBridgeInit;
  readonly link: RoomLink;
  readonly time: RoomTime;
  readonly firstShot: number;
  createFeatures(room: VoskBattle): RoomFeatures;
  showError(error: unknown): void;
  leave(): void;
  openRules(): void;
}

/** Beside the room's stage. */
const BARS = '#083553';

/** The room that the player is in: parts that each own one thing, and the order in which they work. */
export class VoskBattle {
  readonly art: VoskRoomArt;
  readonly init: VoskBridgeInit;
  readonly link: RoomLink;
  readonly time: RoomTime;
  readonly view: PondView;
  readonly layers: Layers;
  readonly effects: Effects;
  readonly sounds: RoomSounds;
  readonly backdrop: Backdrop;
  readonly shake: Shake;
  readonly seats: Seats;
  readonly shoal: Shoal;
  readonly shots: Shots;
  readonly aim: Aim;
  readonly features: RoomFeatures;
  readonly gun: Gun;
  private readonly boss: Boss;
  private readonly controls: Controls;
  private readonly touch: Touch;
  private readonly parts: readonly RoomPart[];
  private readonly ticking: readonly { tick?(now: number): void }[];
  private readonly unbindViewport: () => void;
  private audioPanel: SceneNode | undefined;
  private lastFault = '';

  constructor(readonly host: BattleHost) {
    const { art, init, link, time, root } = host;
    const { cannonPositions, weapons } = init.settings;
    const { gameType: sourceId } = init;
    this.art = art;
    this.init = init;
    this.link = link;
    this.time = time;
    this.view = new PondView(sourceId, cannonPositions, init.ownSeat);
    const layers = (this.layers = new Layers(root, sourceId));
    this.effects = new Effects(layers.fx, this.view, time.now);
    this.sounds = new RoomSounds(art, storedVolumes(sourceId), () => link.isActive && !link.paused);
    this.backdrop = new Backdrop(layers.background, art);
    this.shake = new Shake([layers.background, layers.fishShadows, layers.fish, layers.shots, layers.fx]);
    this.seats = new Seats(layers.seats, sourceId, art.weapons, weapons, this.view);
    this.shoal = new Shoal(layers.fish, art, sourceId, this.play);
    this.shots = new Shots(layers.shots, art.weapons);
    this.aim = new Aim(this.shoal, lockRules(this), layers.lockMark, art.effects.get('lock-target'), time.now);
    this.boss = new Boss(this);
    this.features = host.createFeatures(this);
    this.gun = new Gun(this, this.ownMember?.weaponLevel ?? weapons[0]!.level, host.firstShot);
    this.controls = new Controls(this, layers.hud, hudActions(this));
    this.touch = new Touch(this);
    this.parts = [...seatMarks(this), ...this.features.parts];
    const ambience = new Ambience(layers.ambience, art.wendMissingParticles?.ambient);
    const { shake, controls, shoal, shots, effects, seats } = this;
    this.ticking = [ambience, ...this.parts, shake, controls, shoal, shots, effects, seats];
    this.unbindViewport = onViewport(layers.frame, (screen) => this.layout(screen));
  }

  private get ownMember(): VoskMember | undefined {
    return this.init.members.find(({ seat }) => seat === this.init.ownSeat);
  }

  get ownCannon() {
    return this.view.cannonAt(this.view.ownSeat) ?? fail('VOSK_AUTHORITY_INIT_REQUIRED');
  }

  /** Shows the room and lets it run. */
  start(): void {
    this.layers.frame.visible = true;
    this.sounds.start();
    frames.each(this, () => {
      perfFrame();
      const begin = perfBegin();
      this.tick();
      perfEnd('vosk.frame', begin);
    });
  }

  /** Follows a state of the whole room. `resume`: the player has just come in. */
  installScene(scene: VoskScene, resume = false): void {
    const { fish, projectiles, members, sessions, at } = scene;
    requireValue([fish, projectiles, members].every(Array.isArray), 'VOSK_NATIVE_SCENE');
    const now = this.time.now();
    this.time.observe(at);
    this.installPlayers(members, sessions, resume);
    this.shoal.install(scene, now, this.boss.follow(scene));
    this.aim.install(scene);
    this.shots.install(projectiles, now);
    for (const part of this.parts) part.scene?.(scene, resume);
  }

  /** Follows what has become of the players. */
  installPlayers(members: readonly VoskMember[], sessions?: readonly VoskSceneSession[], resume = false): void {
    this.seats.install(members);
    this.gun.follow(this.seats.own);
    if (sessions) for (const part of this.parts) part.sessions?.(sessions, resume);
    this.paintControls();
  }

  sourceEvent(event: VoskSourceEvent, resume = false): void {
    if (event.sourceId !== this.art.sourceId) return;
    const show = this.features.events[event.kind as keyof EventKinds];
    (show as ((event: VoskSourceEvent, resume: boolean) => void) | undefined)?.(event, resume);
  }

  /** The authority has paused the room, or lets it go on. */
  pause(isPaused: boolean): void {
    if (isPaused !== this.link.paused) this.shoal.skip(this.time.now());
    this.link.paused = isPaused;
    if (isPaused) this.stopAll();
  }

  private tick(): void {
    const { link, time, aim, gun, features, seats } = this;
    const now = time.now();
    if (!link.isActive || link.paused) {
      time.animation.frame(false);
      return;
    }
    time.animation.frame();
    for (const part of this.ticking) {
      try {
        part.tick?.(now);
      } catch (error) {
        this.partFailed(error);
      }
    }
    aim.tick(now, features);
    const turns = aim.pointer !== undefined || features.autoFire.isOn || (aim.rules.turnsCannon && aim.locked);
    if (turns) seats.aimAt(seats.ownSeat, aim.point);
    if (gun.isDue(now)) this.run(gun.fire());
  }

  /** One part's fault costs neither the frame nor the others. It is told once, not with every frame. */
  private partFailed(error: unknown): void {
    if (String(error) === this.lastFault) return;
    this.lastFault = String(error);
    reportError(error);
  }

  /** Lets go of everything that fires, and closes what lies over the pond for it. */
  readonly stopAll = (): void => {
    this.aim.release();
    this.features.autoFire.stop();
    for (const part of this.parts) part.stop?.();
    this.paintControls();
  };

  paintControls(): void {
    this.controls.paint();
  }

  /** Lets work go on, and shows the player if it fails. */
  run(work: Promise<unknown>): void {
    work.catch((error: unknown) => this.host.showError(error));
  }

  readonly play = (sound: string | undefined): void => this.sounds.play(sound);

  /** Does something later, if the player is still playing here then. */
  later(ms: number, step: () => void): void {
    frames.after(this, ms, () => {
      if (this.link.isCurrent) step();
    });
  }

  get isCovered(): boolean {
    return this.audioPanel !== undefined;
  }

  showAudioPanel(): void {
    if (this.link.phase !== 'playing' || this.audioPanel) return;
    this.stopAll();
    const { sounds, art, layers } = this;
    const changed = () => {
      sounds.refreshMusic();
      storeVolumes(art.sourceId, sounds.volumes);
    };
    this.audioPanel = showAudioPanel(layers.dialogs, sounds.volumes, changed, () => (this.audioPanel = undefined));
  }

  private layout(screen: Pick<ViewportGeometry, 'full' | 'safe'>): void {
    const { layers, view, touch, controls } = this;
    const { full } = screen;
    const fit = fitStage(screen);
    const [safeArea, wholeScreen] = [onStage(screen.safe, fit), onStage(full, fit)];
    layers.scene.at(fit.x, fit.y).scale(fit.scale);
    layers.frame.draw.clear();
    if (this.art.sourceId === 38001) {
      this.backdrop.cover(full);
      layers.touch.hitArea = touch.area = safeArea;
    } else layers.frame.draw.rect(full.x, full.y, full.width, full.height, { fill: BARS });
    view.layoutPond(layers.pond);
    controls.layout(safeArea, wholeScreen);
    for (const part of this.parts) part.layout?.(safeArea, wholeScreen);
  }

  dispose(): void {
    this.stopAll();
    for (const part of this.parts) part.dispose?.();
    frames.clear(this);
    this.touch.dispose();
    this.sounds.stop();
    this.unbindViewport();
    this.layers.frame.destroy();
  }
}
