import { M7011Actor } from '../../art';
import type { M7011Part } from '../M7011Part';
import type { M7011Table } from '../M7011Table';

/** The ground of the sea, with the song that belongs to it. */
export class Backdrop implements M7011Part {
  private actor: M7011Actor | undefined;
  private shown = 0;

  constructor(private readonly table: M7011Table) {}

  follow(): void {
    const { art, layers, depth, sounds, model } = this.table;
    const id = model.background;
    if (id === this.shown) return;
    this.shown = id;
    sounds.setSong({ background: id });
    // A sea that the package lacks looks like another one.
    const ground = art.backgrounds.get(id) ?? art.backgrounds.values().next().value;
    if (!ground) return;
    this.actor?.dispose();
    const isDeep = ground.parts.every(({ surface }) => surface);
    this.actor = new M7011Actor(art, ground, isDeep ? depth : undefined, true);
    layers.backdrop.add(this.actor.node);
    layers.surroundings.show(art.textures.get(ground.parts[0]!.image));
  }

  /** The boss's entry moves the camera, and the ground has to follow. */
  tick(): void {
    this.actor?.pose(this.table.art.backgroundPosition, 0);
  }

  dispose(): void {
    this.actor?.dispose();
  }
}
