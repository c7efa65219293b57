/*
 * Swaps the room's background and keeps bubbles rising in front of it. A change loads the new
 * picture, puts it up, removes the old one, starts its music and then loads the bubble art without
 * waiting for it. Because loads can overlap, each step after a wait checks that its background is
 * still the one asked for. The bubbles depend on tick being called regularly.
 */
import { MIRROR7011_ORIGINAL_UI } from '../../../../v2/src/mirror7011/art';
import { fail } from '../../../../v2/src/primitives';
import { loadAsset } from '../../page/engine/assets';
import { cc, surround } from '../../page/engine/cc';
import type { Node, Place, Prefab } from '../../page/engine/members';
import { loadNamed } from '../art/named';
import { makeArt, marksOf, placeArt } from '../art/pieces';
import type { RoomTable } from '../art/table';
import type { Reports } from '../Reports';
import { Effects, extrasOf } from './Effects';
import type { RoomStage } from './stage';

/** One group of places from which bubbles rise in turn. */
interface BubbleLoop {
  readonly positions: readonly Place[];
  readonly delay: number;
  /**
   * The time on the now clock, in milliseconds, when this group's next bubble is due.
   */
  next: number;
  index: number;
}

const MOST_BUBBLES = 50;
const BUBBLE_SECONDS = 12;

/** The sea's far end, its bubbles and its song. Of several changes the last one asked for counts. */
export class Background {
  /** 0 before the first. */
  id = 0;
  private shown: Node | undefined;
  /**
   * The id last asked for. It runs ahead of id, which changes when the picture is up.
   */
  private wanted = 0;
  private particle: Prefab | undefined;
  private loops: BubbleLoop[] = [];
  /** Apart from the others: there may only be so many. */
  private readonly bubbles: Effects;

  constructor(
    private readonly stage: RoomStage,
    private readonly effects: Effects,
    private readonly bubbleArt: RoomTable['bubbles'],
    private readonly reports: Reports,
    private readonly now: () => number,
    private readonly play: (music: number) => void,
  ) {
    this.bubbles = new Effects(now);
  }

  async set(id: number): Promise<void> {
    // Also covers a repeated request while the first is still loading.
    if (id === this.wanted) return;
    const row = MIRROR7011_ORIGINAL_UI.backgrounds.find((each) => each.id === id) ?? fail('MIRROR7011_BACKGROUND');
    const before = this.wanted;
    this.wanted = id;
    try {
      const prefab = await loadNamed(({ backgrounds }) => backgrounds.find((each) => each.id === id)!, cc.Prefab);
      // A later request or a destroyed stage makes this result useless. Without the check a slow
      // load could cover a newer background.
      if (this.wanted !== id || !this.stage.root.isValid) return;
      // The old picture goes after the new one is placed, so there is no gap, and it stays if
      // placing fails.
      const old = this.shown;
      this.shown = placeArt(prefab, this.stage.background);
      old?.destroy();
      surround(this.shown);
    } catch (error) {
      // May be asked for again.
      if (this.wanted === id) this.wanted = before;
      throw error;
    }
    this.id = id;
    this.showExtras(this.effects.extras);
    this.play(row.music);
    void this.setUpBubbles(id);
  }

  showExtras(shown: boolean): void {
    this.effects.showExtras(shown);
    this.bubbles.showExtras(shown);
    for (const node of this.shown ? extrasOf(this.shown) : []) node.active = shown;
  }

  private async setUpBubbles(id: number): Promise<void> {
    // The old places are dropped before loading, so no bubbles rise from the former background's
    // spots in the meantime.
    this.loops = [];
    this.bubbles.end();
    if (!this.stage.bubbles) return this.reports.once('MIRROR7011_BUBBLE_LAYER');
    const art = this.bubbleArt?.[id];
    const load = (part: 'positions' | 'particle') =>
      this.reports.optional(`MIRROR7011_BUBBLE_${part.toUpperCase()}:${id}`, () =>
        loadAsset(art?.[part] ?? fail('MIRROR7011_BUBBLE_ART'), cc.Prefab),
      );
    const [positions, particle] = await Promise.all([load('positions'), load('particle')]);
    if (!positions || !particle || this.id !== id || !this.stage.root.isValid) return;
    // The art is built just to read its marks and is destroyed at once.
    const places = makeArt(positions);
    const groups = marksOf(places).bubbleGroups;
    places.destroy();
    if (groups.length === 0) return this.reports.once(`MIRROR7011_BUBBLE_GROUPS:${id}`);
    this.particle = particle;
    const now = this.now();
    this.loops = groups
      .filter((group) => group.positions.length > 0 && group.delay > 0)
      .map((group) => {
        const delay = group.delay * 1000;
        // A delay of 3 seconds becomes 3000 ms; unless the group starts at once, its first bubble
        // comes after that wait.
        return { positions: group.positions, delay, next: group.immediateStart ? now : now + delay, index: 0 };
      });
  }

  tick(): void {
    this.bubbles.tick();
    const now = this.now();
    for (const loop of this.loops) {
      if (now < loop.next) continue;
      // Counted from now and not from the missed time, so a long pause is followed by one bubble
      // per group and not by a burst.
      loop.next = now + loop.delay;
      // Goes round the places: with three of them 0, 1, 2 and 0 again. The index moves on even if
      // the limit below then holds the bubble back.
      const position = loop.positions[loop.index++ % loop.positions.length]!;
      if (this.bubbles.size >= MOST_BUBBLES) continue;
      this.reports.attempt(`MIRROR7011_BUBBLE_PLAY:${this.id}`, () => {
        const parent = this.stage.bubbles!.effects;
        this.bubbles.play(this.particle!, { parent, position, seconds: BUBBLE_SECONDS, watch: true, isLocal: true });
      });
    }
  }
}
