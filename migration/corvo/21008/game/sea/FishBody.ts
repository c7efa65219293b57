import type { Triangles } from '../../../../../engine/index';
import { Renderable, Vec3, type Node } from '../../../../../hosted/engine';
import { fishPicture } from '../art/art';

const COLUMNS = 10;
/** Pictures have two pixels for each unit of the plane. */
const DETAIL = 2;
/** A fish that swims nearly straight up or down keeps its side. */
const STEEP = 0.15;
/** A fish that comes towards the viewer is still seen from the side, only shorter. */
const SHORTEST = 0.45;
/** Seconds that a hit shows. */
const HURT = 0.12;
const HURT_TINT = '#ff8a6a';
const BANNED_TINT = '#55687a';
/** How far the tail swings, as a share of the fish's height. */
const SWING = 0.1;
/** The ball that carries the gauss cannon doesn't turn. */
const BALL = 203;

const indices = Uint16Array.from(
  Array.from({ length: COLUMNS }, (_, i) => [2 * i, 2 * i + 1, 2 * i + 2, 2 * i + 1, 2 * i + 3, 2 * i + 2]).flat(),
);
const uvs = Float32Array.from(Array.from({ length: COLUMNS + 1 }, (_, i) => [i / COLUMNS, 0, i / COLUMNS, 1]).flat());

const ahead = new Vec3();

/** The picture of a fish, which looks left, bends as it swims, and never lies on its back. */
export class FishBody extends Renderable {
  symbol = 0;
  /** How fast it moves its tail. */
  pace = 1;
  private readonly points = new Float32Array((COLUMNS + 1) * 4);
  private shape: Triangles | undefined;
  private phase = Math.random() * 6;
  private hurtFor = 0;
  private banned = false;
  private side = 1;

  get width(): number {
    return (fishPicture(this.symbol)?.originalSize.width ?? 0) / DETAIL;
  }

  get height(): number {
    return (fishPicture(this.symbol)?.originalSize.height ?? 0) / DETAIL;
  }

  hurt(): void {
    this.hurtFor = HURT;
    this.changed();
  }

  /** Shots pass it by. */
  ban(banned: boolean): void {
    if (banned !== this.banned) this.changed();
    this.banned = banned;
  }

  override update(seconds: number): void {
    this.phase += seconds * 5 * this.pace;
    if (this.hurtFor > 0 && (this.hurtFor -= seconds) <= 0) this.changed();
    this.bend();
    this.shape?.changed();
  }

  /** Turns it to where its swimmer is heading. */
  face(swimmer: Node): void {
    if (this.symbol === BALL) return;
    const { x, y, z } = swimmer.rotation.rotate(ahead.set(0, 0, 1));
    const across = Math.hypot(x, y);
    if (across < 1e-4) return;
    if (Math.abs(x) / across > STEEP) this.side = x > 0 ? -1 : 1;
    const length = Math.max(SHORTEST, across / Math.hypot(across, z));
    this.node.setScale(this.side * length, 1);
    this.node.angle = (Math.atan2(y, x) * 180) / Math.PI + (this.side > 0 ? 180 : 0);
  }

  /** How far it has bent aside there, from 0 at its head to 1 at the tail's end. */
  swingAt(along: number): number {
    if (this.symbol === BALL) return 0;
    return Math.sin(this.phase - along * 3.4) * this.height * SWING * (0.15 + along * along);
  }

  private bend(): void {
    const { width, height, points } = this;
    for (let i = 0; i <= COLUMNS; i++) {
      const along = i / COLUMNS;
      const swing = this.swingAt(along);
      points[i * 4] = points[i * 4 + 2] = (along - 0.5) * width;
      points[i * 4 + 1] = swing - height / 2;
      points[i * 4 + 3] = swing + height / 2;
    }
  }

  protected paint(): void {
    const { draw } = this.node.view;
    draw.clear();
    this.bend();
    const tint = this.hurtFor > 0 ? HURT_TINT : this.banned ? BANNED_TINT : '#ffffff';
    this.shape = draw.triangles(fishPicture(this.symbol)?.texture, this.points, uvs, indices, { tint });
  }
}
