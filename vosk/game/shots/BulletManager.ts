/*
 * Puts bullets, lightning balls and laser beams into the pond, moves them and takes them away. A
 * shot becomes a bullet in onPlayerShoot, which lists it; updateBulletsPosition then moves it by
 * the page's clock, and backPointBullet or strike ends it by id. Balls and beams never enter that
 * list: their nodes are kept, shown for a shot and hidden afterwards. The protected methods choose
 * those nodes, so a subclass can keep one for each seat. onLoad has to run before the first shot,
 * since it finds the parent node for them all.
 */
import { Animation, Sprite, type Node } from '../../../hosted/engine';
import type { BulletManager as HostedBullets } from '../../../v2/client/vosk-tolmo-adapter/hosted/game';
import { addNode, playMotion, setBox } from '../../../hosted/kit/nodes';
import { radiusOf } from '../../../v2/src/vosk/lockable';
import { addArt, clipOf, nodeOf } from '../room/art-store';
import { playEffect, playShot } from '../room/AudioController';
import { model } from '../room/GameModel';
import { Layers } from '../room/Layers';
import { Manager } from '../room/Manager';
import { after } from '../room/TimerManager';
import type { Fish } from '../sea/Fish';
import { Bullet } from './Bullet';
import { showNet } from './net';
import { cannonAt, headingOf, type Shot } from './shot';
import { sideOf } from './side-of';

/** From a cannon's pivot to the end of its barrel. */
const BARREL = 90;
const BEAM = { length: 2200, width: 260, seconds: 1.4 };
/**
 * In seconds. After a pause of 2000 ms a bullet moves on by 0.05 s, not by a leap across the pond.
 */
const LONGEST_STEP = 0.05;

/** All that flies from the cannons. */
export class BulletManager extends Manager implements HostedBullets {
  totalBulletScriptList: Bullet[] = [];
  bulletGroupsNode!: Node;
  /** The page around the game puts another one in its place for other players. */
  lightBulletNode: Node | undefined;
  laserBulletNode: Node | (Node | undefined)[] | undefined;
  /** Called when a beam has ended. */
  onLaserOver: (seat: number) => void = () => {};
  /**
   * Milliseconds of the page's clock at the last step.
   */
  private steppedAt = 0;

  override onLoad(): void {
    super.onLoad();
    this.bulletGroupsNode = Layers.getInstance().bullets;
    // Needs bulletGroupsNode, which the balls get as their parent.
    this.addBalls();
  }

  onPlayerShoot(shot: Shot): Bullet {
    const { seat, weaponLevel } = shot;
    // Art is numbered from 1: if the first level is 4, a weapon of level 6 takes number 3.
    const number = weaponLevel - model.firstLevel + 1;
    const node = addArt(this.bulletGroupsNode, 'bullet', undefined, number);
    const bullet = node.addComponent(Bullet);
    Object.assign(bullet, { id: shot.id, type: weaponLevel, seat, isFree: shot.isFree, isCustom: model.isOwn(seat) });
    launch(bullet, shot);
    this.totalBulletScriptList.push(bullet);
    if (bullet.isCustom) playShot();
    return bullet;
  }

  getBulletScriptByID(id: number): Bullet | undefined {
    return this.totalBulletScriptList.find((bullet) => bullet.id === id);
  }

  /** Takes a bullet away that has hit nothing. */
  backPointBullet(id: number): void {
    const bullet = this.getBulletScriptByID(id);
    if (!bullet) return;
    // Makes a new array, so a loop over the old one isn't disturbed when bullets go.
    this.totalBulletScriptList = this.totalBulletScriptList.filter((each) => each !== bullet);
    bullet.node.destroy();
  }

  /** Spreads the bullet's net over the fish that it has hit. */
  strike(id: number, fish?: Fish): void {
    const bullet = this.getBulletScriptByID(id);
    if (!bullet) return;
    const { position } = bullet.node;
    // For a radius of 60 and a bullet 100 away from the centre, the net lies 30 from the centre,
    // towards the bullet.
    const at = fish ? sideOf(fish.node.position, radiusOf(model.sourceId, fish.type), position) : position;
    showNet(at, bullet.type);
    this.backPointBullet(id);
  }

  cancellockFishBullet(fishId: number): void {
    for (const bullet of this.totalBulletScriptList) if (bullet.lockFishID === fishId) bullet.lockFishID = undefined;
  }

  /** Moves all on to a time of the page's clock. Gives those whose flight is over. */
  updateBulletsPosition(now: number): Bullet[] {
    // A clock that runs backwards counts as no time at all.
    const seconds = Math.min(LONGEST_STEP, Math.max(0, now - this.steppedAt) / 1000);
    this.steppedAt = now;
    for (const ball of this.balls()) if (ball.active) ball.getComponent(Bullet)!.updatePosition(seconds);
    // The filter itself moves the bullets, so it must run once a step. Those it returns stay
    // listed until backPointBullet takes them.
    return this.totalBulletScriptList.filter((bullet) => !bullet.updatePosition(seconds));
  }

  // ── Lightning ──────────────────────────────────────────────────────────────────────────────────────────────────

  onPlayerLightShoot(shot: Shot): void {
    const node = this.ballOf(shot.seat);
    if (!node) return;
    node.active = true;
    launch(node.getComponent(Bullet)!, shot);
    playMotion(node, 'LightBulletExport');
  }

  removeLightBullet(): void {
    for (const ball of this.balls()) ball.active = false;
  }

  protected addBalls(): void {
    this.lightBulletNode = this.newBall();
  }

  protected balls(): readonly Node[] {
    return this.lightBulletNode ? [this.lightBulletNode] : [];
  }

  protected ballOf(_seat: number): Node | undefined {
    return this.lightBulletNode;
  }

  protected newBall(): Node {
    const node = addNode(this.bulletGroupsNode, 'lightBullet');
    node.active = false;
    node.addComponent(Bullet);
    const ball = nodeOf('lightBall');
    if (ball) node.addChild(ball);
    return node;
  }

  // ── Laser ──────────────────────────────────────────────────────────────────────────────────────────────────────

  onPlayerSpecialShoot(shot: Shot): void {
    if (model.isOwn(shot.seat)) playEffect('laserShoot');
    this.fireLaserBullet(shot);
  }

  fireLaserBullet({ seat, rotation }: Shot): void {
    const node = this.beamOf(seat);
    node.active = true;
    node.setPosition(cannonAt(seat));
    // Headings run clockwise from upwards, node angles counterclockwise from the right: heading 0
    // becomes angle 90.
    node.angle = 90 - headingOf(seat, rotation);
    node.getComponent(Animation)?.play('LaserClip');
    after(BEAM.seconds, () => {
      this.closeLaserBullet(seat);
      this.onLaserOver(seat);
    });
  }

  closeLaserBullet(_seat: number): void {
    // The cast holds while there is one beam for all; a subclass with an array has to override
    // this.
    if (this.laserBulletNode) (this.laserBulletNode as Node).active = false;
  }

  protected beamOf(_seat: number): Node {
    return (this.laserBulletNode ??= this.newBeam()) as Node;
  }

  protected newBeam(): Node {
    const node = addNode(this.bulletGroupsNode, 'laserBullet');
    // The anchor is in the middle of the left edge, so the beam starts at the cannon and turns
    // about it.
    setBox(node, [BEAM.length, BEAM.width], { x: 0, y: 0.5 });
    const sprite = node.addComponent(Sprite);
    // Keeps the box set above instead of taking the size of a picture.
    sprite.sizeMode = Sprite.SizeMode.CUSTOM;
    const clip = clipOf('laser');
    if (clip) node.addComponent(Animation).addClip(clip);
    return node;
  }
}

/**
 * Speed and rotation are set before calculateAngleRad, and the velocity is read after it. Velocity
 * over speed is the direction: 600 and 800 at speed 1000 start the bullet 54 and 72 from the
 * pivot. A speed of 0 would give no position.
 */
function launch(bullet: Bullet, { seat, weaponLevel, rotation }: Shot): void {
  const cannon = cannonAt(seat);
  bullet.speed = model.speedOf(weaponLevel);
  bullet.rotation = headingOf(seat, rotation);
  bullet.calculateAngleRad();
  const { velocityX, velocityY, speed } = bullet;
  bullet.startAt(cannon.x + (velocityX / speed) * BARREL, cannon.y + (velocityY / speed) * BARREL);
}
