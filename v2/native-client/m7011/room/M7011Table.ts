import { M7011DepthWorld } from '../../../../client/src/depth';
import { frames, type SceneNode } from '../../../../engine/index';
import { mirror7011MagazineWeapon, mirror7011OwnMagazine } from '../../../src/mirror7011/magazine-rules';
import type { Mirror7011Magazine } from '../../../src/mirror7011/magazine';
import type { Mirror7011RoomModel } from '../../../src/mirror7011/room';
import { MIRROR7011_OWNED_RULES, type Mirror7011SourceState } from '../../../src/mirror7011/source-state';
import type { Mirror7011SpecialModel } from '../../../src/mirror7011/specials/Mirror7011SpecialModel';
import type { M7011Model, Point3 } from '../../../src/packages/model';
import type { ServerMs } from '../../../src/records/authority';
import { RoomParts } from '../../room/RoomPart';
import type { Room } from '../../room/Room';
import { TimedPictures } from '../../room/TimedPictures';
import { BoardPlaces, M7011Actor, type M7011Art } from '../art';
import { isBlocked, type Act, type Fronts } from './blocking';
import { M7011Layers } from './M7011Layers';
import type { M7011Part } from './M7011Part';
import { M7011Sounds } from './M7011Sounds';

/** What all parts of the room share. None of them has to know another for it. */
export class M7011Table {
  readonly parts = new RoomParts<M7011Part>();
  readonly layers: M7011Layers;
  readonly depth: M7011DepthWorld | undefined;
  readonly sounds: M7011Sounds;
  /** What comes and goes over the sea, on the device's steady clock. */
  readonly pictures: TimedPictures;
  readonly boards = new BoardPlaces();
  /** The authority's state, from the player's entry on. */
  model!: Mirror7011RoomModel;
  specials!: Mirror7011SpecialModel;
  /** The weapon that the player has chosen. */
  selected = 0;
  /** The player wants decorations. */
  extras = true;
  /** Those of the parts that may keep the player from something. */
  fronts!: Fronts;

  constructor(
    readonly host: Room,
    readonly art: M7011Art,
  ) {
    this.layers = new M7011Layers(host.layer, () => {
      if (host.link.isActive) host.stop();
    });
    this.depth = M7011DepthWorld.create(art.camera, this.layers.depth);
    this.sounds = new M7011Sounds(art, () => host.link.isActive);
    this.pictures = new TimedPictures(() => host.time.now());
  }

  /** The authority's time that is drawn. It stands still while the room is paused. */
  get now(): ServerMs {
    return this.host.time.animation.at;
  }

  get ownSeat(): number {
    return this.model.init.selfSeat;
  }

  /** The player's free shots, as long as they are fired. */
  get magazine(): Mirror7011Magazine | undefined {
    return mirror7011OwnMagazine(this.model.magazines, this.ownSeat);
  }

  /** The weapon that fires now. */
  get weapon(): number {
    return mirror7011MagazineWeapon(this.magazine, this.selected);
  }

  /** The player's bowls and jackpots. */
  get owned(): Mirror7011SourceState | undefined {
    return this.model.sourceStates.find(
      ({ ownerSeat, ruleVersion }) => ownerSeat === this.ownSeat && ruleVersion === MIRROR7011_OWNED_RULES,
    );
  }

  /** Nothing waits for the player, or nothing goes on here: he may open the menu. */
  get isFree(): boolean {
    const { canLeave, phase, paused } = this.host.link;
    return canLeave && (phase === 'departed' || paused || !isBlocked(this, 'menu'));
  }

  /** He may choose among his bowls. */
  get canClaim(): boolean {
    return this.may('claim');
  }

  /** He may aim, fire, and change weapon and bet. */
  get canPlay(): boolean {
    return this.may('fire');
  }

  private may(act: Act): boolean {
    const { isCurrent, paused } = this.host.link;
    return isCurrent && !paused && !isBlocked(this, act);
  }

  /** Where a seat's cannon stands; nothing for a seat that the room lacks. */
  fort(seat: number): Point3 | undefined {
    return this.art.seats[seat];
  }

  /** A model in the sea. It is hidden until it is posed. */
  actor(model: M7011Model, z?: number, layer: SceneNode = this.layers.world): M7011Actor {
    const actor = new M7011Actor(this.art, model, this.depth);
    layer.add(actor.node);
    if (z !== undefined) actor.node.z = z;
    return actor;
  }

  /** What is nearer is drawn later, where nothing else knows the depth. */
  depthOrder(point: Point3): number {
    const shown = this.art.camera.project(point);
    return shown ? 10_000 - Math.floor(shown.depth) : 0;
  }

  /** Does something after so many milliseconds, at once for none, unless the room has closed by then. */
  readonly job = (ms: number, step: () => void): void => {
    if (ms <= 0) step();
    else frames.after(this.host, ms, step);
  };

  dispose(): void {
    this.parts.each((part) => part.dispose?.());
    this.sounds.stop();
    this.layers.dispose();
    this.depth?.dispose();
    this.model?.dispose();
    this.specials?.dispose();
  }
}

/** Milliseconds that a model's clip takes. */
export const clipMs = (model: M7011Model | undefined): number =>
  model?.clip ? (model.clip.duration * 1000) / model.clip.speed : 0;
