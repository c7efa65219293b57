import { Animation, Color, MeshRenderer, Quat, Sprite, tween, type Node } from '../../../hosted/engine';
import { addNode, playMotion } from '../../../hosted/kit/nodes';
import type { FishId, HostedFish } from '../../../v2/client/vosk-pelko-adapter/hosted/fish';
import { PELKO_BOSS, PELKO_FISH, type PelkoFishArt } from '../../../v2/src/vosk/pelko-art/fish';
import { placeOnPath } from '../../../v2/src/vosk/paths/path-point';
import { VOSK_PATHS } from '../../../v2/src/vosk/paths/path-table';
import { VOSK_SPECIES } from '../../../v2/src/vosk/species';
import { hurryOut } from '../../game/sea/retreat';
import { nodeOf } from '../art';
import { FishRotationState } from '../room/services';
import type { Stage } from '../room/Stage';
import { fallDragon } from './dragon-fall';
import { DragonPlayer } from './DragonPlayer';

/** A fish as the game's server announces it. */
export interface FishRow {
  readonly id: FishId;
  readonly type: number;
  readonly pathID: number;
  /** Milliseconds that it has swum. */
  readonly time: number;
  /** When it was born, by the authority's clock. */
  readonly createTime: number;
}

const HURT = new Color(255, 96, 96);
const HURT_SECONDS = 0.3;
/** A fish that swims nearly straight up or down keeps its side. */
const STEEP = 0.15;
/** Rolls over to its other side as it turns back. */
const ROLLS_PER_SECOND = 5;
/** Models of one kind lie behind each other. */
const SPACING = { count: 8, depth: 22 };
const FAREWELL = 0.45;

const turn = new Quat();
let born = 0;

/** One fish: where it is on its way, and what is to be seen of it. It faces right. */
export class Fish implements HostedFish {
  readonly id: FishId;
  readonly fishType: number;
  isDead = false;
  isHit = false;
  fishIsFlash = false;
  countHitAni = 0;
  rotationState: number;
  /** The player's own lock is on it. */
  fishAimLock = false;
  isCaught = false;
  /** Ice holds it. */
  isFrozen = false;
  readonly fishFlockUnit = { isAway: false, position: { x: 0, y: 0 } };
  readonly fishMesh: Node;
  readonly animation: Animation | undefined;
  readonly animationSequencePlayer: DragonPlayer | undefined;
  readonly collisionArea: HostedFish['collisionArea'];
  /** Half its length. */
  readonly radius: number;
  readonly multiple: number;
  readonly createTime: number;
  private readonly art: PelkoFishArt;
  private readonly path;
  private pathMs: number;
  /** Radians. */
  private heading = 0;
  /** 1 with its belly down as it swims to the right, -1 to the left. */
  private side = 0;
  /** Degrees that a model leans towards the player. */
  private readonly tilt: number;
  private readonly sprites: readonly Sprite[];
  private readonly meshes: readonly MeshRenderer[];

  constructor(
    private readonly stage: Stage,
    { id, type, pathID, time, createTime }: FishRow,
  ) {
    this.id = id;
    this.fishType = type;
    this.createTime = createTime;
    this.art = PELKO_FISH[type]!;
    this.path = VOSK_PATHS.get(pathID)!;
    this.pathMs = time;
    const { radius, multiples } = VOSK_SPECIES[38003][type]!;
    this.radius = radius;
    this.multiple = multiples[0]!;
    this.rotationState = this.art.turns ? FishRotationState.normalRotation : FishRotationState.noRotation;

    const body = nodeOf(`fish.${type}`) ?? addNode(stage.pond, 'fish');
    if (body.parent !== stage.pond) stage.pond.addChild(body);
    this.fishMesh = body;
    this.sprites = body.getComponentsInChildren(Sprite);
    this.meshes = body.getComponentsInChildren(MeshRenderer);
    this.animation = body.getComponentInChildren(Animation) ?? undefined;
    if (type === PELKO_BOSS && this.animation) this.animationSequencePlayer = new DragonPlayer(body, this.animation);
    const middle = body.findByName('middle') ?? body;
    const area = {
      shape: {
        worldObb: {
          get center() {
            return middle.getWorldPosition();
          },
        },
      },
    };
    this.collisionArea = Array(7).fill(area) as HostedFish['collisionArea'];
    const depth = this.isSolid ? (this.art.depth ?? 0) - (born++ % SPACING.count) * SPACING.depth : 0;
    this.tilt = body.children[0]?.eulerAngles.x ?? 0;
    body.setPosition(0, 0, depth);
    body.setScale(this.art.scale, this.art.scale, this.art.scale);
    this.swim();
    this.move(0);
  }

  get isSolid(): boolean {
    return this.art.clips !== undefined;
  }

  /** On the screen. */
  get seenAt(): { x: number; y: number } {
    if (this.fishType !== PELKO_BOSS) return this.stage.seen(this.fishFlockUnit.position);
    const { x, y } = this.collisionArea![6]!.shape.worldObb.center!;
    return { x, y };
  }

  private swim(): void {
    const clip = this.art.clips?.[0];
    if (clip && !this.animationSequencePlayer) this.animation?.play(clip);
  }

  /** On its way, unless ice holds it. */
  move(seconds: number): void {
    if (this.isFrozen) return;
    this.pathMs += seconds * 1000;
    const { x, y, heading } = placeOnPath(this.path, this.pathMs);
    this.heading = heading;
    Object.assign(this.fishFlockUnit.position, { x, y });
    this.fishFlockUnit.isAway = this.pathMs > this.path.totalMs;
    this.fishMesh.setPosition(x, y);
    if (this.rotationState === FishRotationState.normalRotation) this.face(heading, seconds);
    else if (this.rotationState === FishRotationState.noRotation && !this.isSolid)
      this.fishMesh.angle = this.stage.isTurned ? 180 : 0;
  }

  private face(heading: number, seconds: number): void {
    const { fishMesh } = this;
    const across = Math.cos(heading) * (this.stage.isTurned ? -1 : 1);
    const goal = Math.abs(across) < STEEP && this.side !== 0 ? Math.sign(this.side) : Math.sign(across) || 1;
    // In a pond that is turned round, right is left.
    const step = ROLLS_PER_SECOND * 2 * seconds;
    this.side = this.side === 0 ? goal : Math.max(-1, Math.min(1, this.side + Math.sign(goal - this.side) * step));
    const degrees = (heading * 180) / Math.PI;
    if (!this.isSolid) {
      fishMesh.angle = degrees;
      fishMesh.setScale(1, this.side || 0.01);
      return;
    }
    fishMesh.angle = degrees;
    // Whichever way it swims, some of its back is seen.
    fishMesh.children[0]?.setRotationFromEuler(90 - (90 - this.tilt) * this.side, 0, 0);
  }

  /** The page around the game turns the dragon as a whole: his back stays up all the same. */
  keepUpright(): void {
    const { x, y, z, w } = this.fishMesh.getWorldRotation(turn);
    const [up, across] = [1 - 2 * (x * x + z * z), 2 * (x * y + z * w)];
    const body = this.fishMesh.children[0];
    if (body && Math.abs(up) > Math.abs(across)) body.setScale(1, Math.sign(up), 1);
  }

  /** Shows that it was hit. */
  hit(): void {
    if (this.isDead) return;
    this.isHit = true;
    this.countHitAni = HURT_SECONDS;
    this.colour(HURT);
    if (this.art.clips?.includes('hurt')) playMotion(this.fishMesh, 'hurt');
  }

  /** The hit has been seen. */
  calm(): void {
    this.isHit = false;
    this.colour(Color.WHITE);
    if (this.art.clips?.includes('hurt')) this.swim();
  }

  private colour(color: Color): void {
    for (const sprite of this.sprites) sprite.color = color;
    for (const mesh of this.meshes) mesh.getMaterialInstance().setProperty('mainColor', color);
  }

  freeze(isFrozen: boolean): void {
    this.isFrozen = isFrozen;
    if (isFrozen) this.animation?.pause();
    else this.animation?.resume();
  }

  /** Leaves the sea. `fears`: the dragon drives it out. */
  leave(fears: boolean): void {
    const { fishMesh } = this;
    this.isDead = true;
    if (!this.isCaught) return fears ? this.makeWay() : fishMesh.destroy();
    if (this.animationSequencePlayer) return fallDragon(this.stage, this);
    tween(fishMesh)
      .to(FAREWELL, { scale: { x: 0.05, y: 0.05, z: 0.05 } }, { easing: 'quadIn' })
      .call(() => fishMesh.destroy())
      .start();
  }

  /** The dragon has the pond for itself: the others hurry straight out of it. */
  private makeWay(): void {
    const { fishMesh, heading, fishFlockUnit } = this;
    if (fishFlockUnit.isAway || this.fishType === PELKO_BOSS) return fishMesh.destroy();
    hurryOut(fishMesh, { x: Math.cos(heading), y: Math.sin(heading) }, () => fishMesh.destroy());
  }
}
