/*
 * Runs one played room on top of the pond's shared parts. The constructor adds the features, the
 * gun, the controls and the touch handling, and registers what wants to be called with each scene,
 * frame, layout or disposal. Scenes and events from outside go through `installScene`,
 * `installPlayers` and `sourceEvent`; `frame` then drives the parts, the aim and the gun in that
 * order. The viewport listener keeps the layers and the touch area in step with the screen.
 */
import { onViewport, type ViewportGeometry } from '../../../../client/src/ui/ViewportLayout';
import type { Rect } from '../../../../engine/index';
import { requireValue } from '../../../src/primitives';
import type {
  VoskBridgeInit,
  VoskMember,
  VoskScene,
  VoskSceneSession,
  VoskSourceEvent,
} from '../../../src/vosk/records';
import type { Room } from '../../room/Room';
import type { VoskRoomArt } from '../art/room/VoskRoomArt';
import { STAGE } from '../art/stage';
import { voskFeatures } from '../features';
import { followFinger } from './aim/touch';
import { Controls } from './controls/Controls';
import { hudActions } from './controls/hud-actions';
import { Boss } from './events/Boss';
import type { EventKinds, RoomFeatures } from './joins';
import { seatMarks } from './seats/seat-marks';
import { Gun } from './shots/Gun';
import { Ambience } from './stage/Ambience';
import { fitStage, onStage, stageWithMargin } from './stage/fit';
import { SlidingSea } from './stage/SlidingSea';
import { VoskPond } from './VoskPond';

/** Beside the room's stage. */
const BARS = '#083553';

/** A room while it is played: the order in which its parts work. */
export class VoskBattle extends VoskPond {
  readonly features: RoomFeatures;
  readonly gun: Gun;
  private readonly boss: Boss;
  private readonly controls: Controls;
  private readonly unbindViewport: () => void;
  /** One game takes touches beside its stage too. */
  private touchArea: Rect = { x: 0, y: 0, ...STAGE };

  constructor(room: Room, art: VoskRoomArt, init: VoskBridgeInit, lastShot: number) {
    super(room, art, init);
    const { layers, parts } = this;
    this.boss = new Boss(this);
    parts.add(new Ambience(layers.ambience, art.wendMissingParticles?.ambient), ...seatMarks(this));
    // While this runs, `gun` and `controls` are still undefined, as both are built from the
    // features afterwards. A feature may reach for them later, but not while it is being made.
    this.features = voskFeatures(this);
    // The aim was made in the pond's constructor, before there were features, so it gets its
    // automatic fire only here.
    this.aim.autoFire = this.features.autoFire;
    this.gun = new Gun(this, this.features, lastShot);
    this.controls = new Controls(this, this.features, layers.hud, hudActions(this, this.features, this.gun));
    // The area is passed as a function because `layout` puts a new rectangle in its place; a
    // rectangle passed here would stay the first one.
    followFinger(this, this.features, this.gun, () => this.touchArea);
    parts.add(this.shake, this.shoal, this.shots, this.effects, this.seats);
    if (this.backdrop instanceof SlidingSea) parts.add(this.backdrop);
    // It shows what all others have placed.
    if (this.depth) parts.add(this.depth);
    parts.add({ paint: () => this.controls.paint() });
    // Bound last, since `layout` uses the controls.
    this.unbindViewport = onViewport(layers.frame, (screen) => this.layout(screen));
  }

  /** Follows a state of the whole room. `resume`: the player has just come in. */
  installScene(scene: VoskScene, resume = false): void {
    const { fish, projectiles, members, sessions, at } = scene;
    requireValue([fish, projectiles, members].every(Array.isArray), 'VOSK_NATIVE_SCENE');
    // Read once, before the clock is given the scene's time, so that the shoal and the shots are
    // installed with the same moment.
    const now = this.time.now();
    this.time.observe(at);
    this.installPlayers(members, sessions, resume);
    this.shoal.install(scene, now, this.boss.follow(scene));
    this.aim.install(scene);
    this.shots.install(projectiles, now);
    this.parts.each((part) => part.scene?.(scene, resume));
  }

  /** Follows what has become of the players. */
  installPlayers(members: readonly VoskMember[], sessions?: readonly VoskSceneSession[], resume = false): void {
    const { weapon, seats, link, time } = this;
    const own = members.find(({ seat }) => seats.isOwn(seat));
    // While he is just changing it, nobody but the player knows.
    if (own && !link.isBusy) weapon.follow(this.levelOf(own), time.now());
    // The weapon is brought up to date first, because the own seat shows its level and not the
    // member's. If the player has just switched to 5 and the link is busy, a member row that still
    // says 3 leaves his seat at 5.
    seats.install(members.map((member) => (member === own ? { ...own, weaponLevel: weapon.level } : member)));
    if (sessions) this.parts.each((part) => part.sessions?.(sessions, resume));
    this.paintControls();
  }

  /** Free bullets are for the weapon that was fired last. The player may have chosen another one since. */
  private levelOf({ weaponLevel }: VoskMember): number {
    // With free bullets of weapon 2 and a member level of 4 this gives 2. If the state names no
    // weapon, or the game is of another kind, it stays 4.
    const { kind, weaponId = weaponLevel } = this.games.current?.state ?? {};
    return kind === 'FreeBullets' ? weaponId : weaponLevel;
  }

  sourceEvent(event: VoskSourceEvent, resume = false): void {
    if (event.sourceId !== this.art.sourceId) return;
    // A kind without a handler is passed over silently, so a new kind shows nothing until the
    // features have an entry for it.
    const show = this.features.events[event.kind as keyof EventKinds];
    (show as ((event: VoskSourceEvent, resume: boolean) => void) | undefined)?.(event, resume);
  }

  frame(now: number, isAwake: boolean): void {
    // They slide and open also while the room rests: the player may want to leave.
    this.controls.tick(now);
    this.purse.tick(now);
    if (!isAwake) return;
    const { parts, aim, gun, seats } = this;
    parts.each((part) => part.tick?.(now));
    // The aim's tick drops a lock whose fish is no longer in the shoal. It has to come before the
    // gun, which would otherwise fire with last frame's lock.
    const at = aim.tick(now);
    if (at) seats.aimAt(seats.ownSeat, at);
    gun.fire();
  }

  private layout(screen: Pick<ViewportGeometry, 'full' | 'safe'>): void {
    const { layers, view, controls, game } = this;
    const fit = fitStage(screen);
    const { full } = screen;
    const [safeArea, wholeScreen] = [onStage(screen.safe, fit), onStage(full, fit)];
    for (const layer of [layers.surroundings, layers.scene, layers.over]) layer.at(fit.x, fit.y).scale(fit.scale);
    const shown = game.isWide ? wholeScreen : stageWithMargin(wholeScreen);
    this.backdrop.lay(wholeScreen, shown);
    layers.frame.draw.clear();
    // A wide game fills the screen and takes touches in the whole safe area. Any other keeps the
    // stage as its touch area, paints bars over the full screen and clips the scene to the stage
    // with its margin.
    if (game.isWide) {
      layers.touch.hitArea = this.touchArea = safeArea;
    } else {
      layers.frame.draw.rect(full.x, full.y, full.width, full.height, { fill: game.bars ?? BARS });
      layers.scene.clip = shown;
    }
    view.layoutPond(layers.pond);
    controls.layout(safeArea, wholeScreen);
    this.parts.each((part) => part.layout?.(safeArea, wholeScreen));
  }

  dispose(): void {
    this.parts.each((part) => part.dispose?.());
    this.sounds.stop();
    this.unbindViewport();
  }
}
