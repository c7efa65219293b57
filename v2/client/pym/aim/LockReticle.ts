import { SceneNode, type Point } from '../../../../engine/index';
import { SOURCE_SCALE } from '../../../src/records/source-pack';
import { dragonImage } from '../art';

/** The ring closes in, and opens again, in this time. */
export const FADE_MS = 300;
const TURN_PER_MS = 0.042;

/** The turning ring that closes in on a locked fish, and opens when the lock is gone. */
export class LockReticle {
  private node: SceneNode | undefined;
  private key = '';
  private lockedAt = 0;
  private fadesSince: number | undefined;

  constructor(
    private readonly layer: SceneNode,
    private readonly name: string,
  ) {}

  /** Another key is another lock. Answers for how long this one has held; nothing without its picture. */
  follow(at: Point, key: string, now: number): number | undefined {
    const node = (this.node ??= this.createMarker());
    if (!node) return undefined;
    if (key !== this.key) this.lockedAt = now;
    this.key = key;
    this.fadesSince = undefined;
    const age = Math.max(0, now - this.lockedAt);
    node.at(at.x, at.y).scale(SOURCE_SCALE * (2 - Math.min(1, age / FADE_MS)));
    node.rotation = (age * TURN_PER_MS) % 360;
    node.alpha = 1;
    node.visible = true;
    return age;
  }

  release(now: number): void {
    this.key = '';
    const { node } = this;
    if (!node?.visible) return;
    this.fadesSince ??= now;
    const progress = Math.min(1, (now - this.fadesSince) / FADE_MS);
    node.scale(SOURCE_SCALE * (1 + progress)).alpha = 1 - progress;
    node.visible = progress < 1;
  }

  clear(): void {
    this.node?.destroy();
    this.node = undefined;
    this.fadesSince = undefined;
    this.key = '';
  }

  private createMarker(): SceneNode | undefined {
    const image = dragonImage('Battle_Aim');
    if (!image) return undefined;
    const node = this.layer.add(new SceneNode(this.name));
    node.input = 'off';
    node.draw.image(image, -image.width / 2, -image.height / 2);
    return node;
  }
}
