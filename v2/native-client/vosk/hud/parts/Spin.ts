import type { SceneNode } from '../../../../../engine/index';
import { sampleVoskChannel } from '../../../../src/packages';
import { channelOf, type ClipArt } from '../../../kit/picture/clip-art';

/** How a clip turns its own node; nothing where it doesn't. */
export const turnOf = ({ channels }: ClipArt) => channelOf(channels?.get(''), 'eulerAngles', 2)?.keys;

/** Turns a light as a clip says, beginning when it is first seen. */
export class Spin {
  private begun: number | undefined;

  constructor(
    private readonly light: SceneNode,
    private readonly clip: ClipArt,
  ) {}

  restart(): void {
    this.begun = undefined;
  }

  draw(now: number): void {
    const { light, clip } = this;
    const keys = turnOf(clip);
    if (!keys?.length || !(clip.duration > 0)) return;
    this.begun ??= now;
    const seconds = ((now - this.begun) * clip.speed) / 1000;
    light.rotation = -sampleVoskChannel(keys, seconds % clip.duration);
  }
}
