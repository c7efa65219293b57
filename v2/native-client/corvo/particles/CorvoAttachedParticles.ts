/*
 * Moves a fish's emitters on and draws their particles as squares, in one layer for each texture.
 * Every draw advances the emitters by the time since the last one, then carries each particle from
 * the model's space into the room. Without emitters for the symbol, or without exactly two
 * textures, there are no layers and nothing counts as present.
 */
import { SceneNode, type Texture } from '../../../../engine/index';
import { AttachedEmitters } from '../../../src/mirror-corvo/particles/AttachedEmitters';
import type { CorvoPose } from '../../../src/mirror-corvo/world/pose';
import type { CorvoDepthWorld } from '../model/CorvoDepthWorld';
import { turned } from '../model/space';
import { ParticleQuads } from './ParticleQuads';

/** Draws the flames, orbs and stars that go with a fish. */
export class CorvoAttachedParticles {
  readonly node = new SceneNode('attached-particles');
  private readonly emitters: AttachedEmitters;
  private readonly layers: readonly ParticleQuads[] = [];
  private drawnAt: number | undefined;

  /** `textures`: the glow, then the star. */
  constructor(symbol: number, textures: readonly Texture[], depth: CorvoDepthWorld | undefined) {
    this.node.input = 'off';
    this.emitters = new AttachedEmitters(symbol);
    if (textures.length !== 2 || !this.emitters.present) return;
    this.layers = textures.map((texture) => new ParticleQuads(this.node, { texture, isLight: true }, depth));
  }

  /** Whether the fish has any that can be drawn. */
  get present(): boolean {
    return this.layers.length > 0;
  }

  /** `seconds` of the room's own time. */
  draw(pose: CorvoPose, modelScale: number, seconds: number): void {
    this.node.visible = true;
    // The first draw steps by 0. After a pause in drawing, the next step covers the whole gap.
    const step = seconds - (this.drawnAt ?? seconds);
    this.drawnAt = seconds;
    const { layers } = this;
    const { position } = pose;
    for (const layer of layers) layer.begin();
    this.emitters.step(step, (picture, x, y, z, size, color) => {
      // Scaling and turning come before the fish's position is added, so particles swing with the
      // fish around its own origin. The size is passed on without the model's scale.
      const by = turned(pose, x * modelScale, y * modelScale, z * modelScale);
      const at = { x: position.x + by.x, y: position.y + by.y, z: position.z + by.z };
      // Any picture other than the star falls to the glow, so the order of the textures matters.
      layers[picture === 'star' ? 1 : 0]!.square(at, size, color);
    });
    for (const layer of layers) layer.end();
  }

  dispose(): void {
    this.node.destroy();
  }
}
