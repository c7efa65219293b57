import { Component } from '../../../hosted/engine';
import type { BulletScript } from '../../../v2/client/vosk-tolmo-adapter/hosted/game';
import { toDegrees, toRadians } from '../../../v2/src/vosk/numbers';
import { HEIGHT, WIDTH } from '../room/Layers';

/** A correction up to this is glided over, in this share of the way that is left after a second. */
const GLIDE = { most: 160, left: 0.00001 };

/** A shot in flight. It bounces at the edges until it is told what it has hit. */
export class Bullet extends Component implements BulletScript {
  id = 0;
  /** The weapon level. */
  type = 0;
  seat = 0;
  isCustom = false;
  isFree = false;
  isAllowCollision = true;
  lockFishID: number | string | undefined;
  x = 0;
  y = 0;
  velocityX = 0;
  velocityY = 0;
  rotation = 0;
  speed = 1000;
  angleRad = 0;
  /** How far it is still drawn from where it is. */
  private driftX = 0;
  private driftY = 0;

  calculateAngleRad(): void {
    this.angleRad = toRadians(this.rotation);
    this.velocityX = this.speed * Math.sin(this.angleRad);
    this.velocityY = this.speed * Math.cos(this.angleRad);
  }

  /** Shows it where it was put. */
  setBulletPos(): void {
    const { x, y } = this.node.position;
    const [driftX, driftY] = [x - this.x, y - this.y];
    const isSmall = Math.hypot(driftX, driftY) <= GLIDE.most;
    this.driftX = isSmall ? driftX : 0;
    this.driftY = isSmall ? driftY : 0;
    this.draw();
  }

  /** Puts it there at once. */
  startAt(x: number, y: number): void {
    Object.assign(this, { x, y, driftX: 0, driftY: 0 });
    this.draw();
  }

  /** False when its flight is over. */
  updatePosition(seconds: number): boolean {
    this.x += this.velocityX * seconds;
    this.y += this.velocityY * seconds;
    if (this.x < 0 || this.x > WIDTH) this.velocityX = Math.abs(this.velocityX) * (this.x < 0 ? 1 : -1);
    if (this.y < 0 || this.y > HEIGHT) this.velocityY = Math.abs(this.velocityY) * (this.y < 0 ? 1 : -1);
    const left = GLIDE.left ** seconds;
    this.driftX *= left;
    this.driftY *= left;
    this.draw();
    return this.node.active;
  }

  bulletHide(): void {
    this.node.active = false;
  }

  private draw(): void {
    this.node.setPosition(this.x + this.driftX, this.y + this.driftY);
    this.node.angle = -toDegrees(Math.atan2(this.velocityX, this.velocityY));
  }
}
