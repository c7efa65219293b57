/*
 * Builds and moves what surrounds the fish: the background picture, the ice and the drifting
 * particles. Each state goes to the freeze, which says whether its sound is due. On each draw the
 * freeze also turns room time into the background's time, so the picture stands still with the
 * fish, while the particles run on by their own age.
 */
import type { Rect } from '../../../../../engine/index';
import type { AuthorityRoomState, ServerMs } from '../../../../src/records/authority';
import { SOUND_NAMES } from '../../../../src/mirror-marl/art/sounds';
import type { MarlBackground } from '../../art/background';
import { MarlAmbientParticles } from '../../particles/ambient';
import type { MarlPart } from '../MarlPart';
import type { MarlSea } from '../MarlSea';
import { prepareMarlFreeze, type MarlFreeze } from './MarlFreeze';
import { WORLD_CENTRE } from './WorldView';

/** The sea behind the fish, the bubbles in it, and the ice that may lie over it. */
export class Backdrop implements MarlPart {
  private ambientSince: ServerMs | undefined;

  private constructor(
    private readonly room: MarlSea,
    private readonly background: MarlBackground,
    private readonly freeze: MarlFreeze,
    private readonly ambient: MarlAmbientParticles,
  ) {}

  static async build(room: MarlSea): Promise<Backdrop> {
    const { art, layers, game } = room;
    const [background, freeze, emitters] = await Promise.all([
      art.background(),
      prepareMarlFreeze(art, game.freeze),
      art.ambientParticles(),
    ]);
    layers.background.add(background.node);
    // A game without ice has no node to add, yet its freeze still times the background.
    if (freeze.node) layers.sea.add(freeze.node);
    return new Backdrop(room, background, freeze, new MarlAmbientParticles(layers.ambient, emitters));
  }

  meet(state: AuthorityRoomState): void {
    if (this.freeze.observe(state)) this.room.sounds.effect(SOUND_NAMES.frozen);
  }

  layout(_: Rect, full: Rect): void {
    const { world, layers } = this.room;
    const { node } = this.background;
    node.at(full.x + full.width / 2, full.y + full.height / 2);
    // The larger ratio covers the whole area and lets the rest run over: a 1280 by 720 picture on
    // 1600 by 720 gets 1.25 and becomes 1600 by 900.
    node.scale(Math.max(full.width / node.width, full.height / node.height));
    // The background is fitted even without a visible world; ice and particles need the world's
    // scale.
    if (!world.visible) return;
    this.freeze.layout(world.toScreen(WORLD_CENTRE), world.scale);
    const { x, y } = world.toScreen({ x: 0, y: 2 * WORLD_CENTRE.y });
    layers.ambient.at(x, y).scale(world.scale).rotation = world.rotated ? 180 : 0;
  }

  draw(at: ServerMs): void {
    this.freeze.draw(at);
    this.background.draw(this.freeze.backgroundAt(at));
    // The first draw sets the zero, so the particles start at age 0 whatever the room's time is.
    this.ambientSince ??= at;
    this.ambient.draw(at - this.ambientSince);
  }

  dispose(): void {
    this.ambient.dispose();
  }
}
