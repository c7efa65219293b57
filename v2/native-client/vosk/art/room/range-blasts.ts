import type { VoskSourceArt } from '../package/VoskSourceArt';
import type { ClipArt } from '../../../kit/picture/clip-art';
import { loadPrefabVisual } from '../../../kit/prefab/prefab-visual';

/** How a shot of one of the three highest weapons of game 38002 explodes. */
export interface RangeBlast {
  /** By seat. */
  readonly clips: readonly ClipArt[];
  /** From the explosion to the hit, in ms. */
  readonly delay: number;
  readonly sound?: string;
}

const DELAYS = [600, 700, 1000];
const SEATS = [1, 2, 3, 4];

/** From weapon level 6 on. */
export const readRangeBlasts = (source: VoskSourceArt): Promise<readonly (RangeBlast | undefined)[]> =>
  Promise.all(
    DELAYS.map(async (delay, i) => {
      const name = `Weapon_ExpLV${i + 1}`;
      const clips = SEATS.map((seat) =>
        loadPrefabVisual(source, `prefab/explosion/${name}`, {
          motion: `${name}_p${seat}`,
          loop: false,
          centerRoot: true,
        }),
      );
      const read = await source.optional(name, Promise.all(clips));
      return read && { clips: read, delay, sound: source.audio(`audio/Bomb_LV${i + 1}`) };
    }),
  );
