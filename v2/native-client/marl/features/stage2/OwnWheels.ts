/*
 * Plays the player's own wheels one after another. News waits in a map until a draw finds no wheel
 * on show, none loading and no wheel's receipt open; then the first in the authority's order is
 * opened. A wheel that ends is settled, its receipt is queued, and it stands still until that
 * receipt has been tried or its payment drops it. Art loads asynchronously, so the loading field
 * doubles as the sign that a load is still wanted.
 */
import type { ServerMs } from '../../../../src/records/authority';
import { prepareMarl5009ClassicWheel } from './classic-wheel';
import { prepareMarl5009Wheel } from './Marl5009Wheel';
import { Playing } from './Playing';
import type { Stage2Desk } from './Stage2Desk';
import type { FeatureNews } from './Stage2Scope';
import type { MarlStage2Visual } from './visual';

interface ActiveWheel {
  readonly news: FeatureNews;
  readonly playing: Playing;
  isOver: boolean;
}

/** The player's own wheels, one at a time, in the order in which they are paid. */
export class OwnWheels {
  private readonly waiting = new Map<string, FeatureNews>();
  private loading: FeatureNews | undefined;
  private active: ActiveWheel | undefined;

  constructor(private readonly desk: Stage2Desk) {}

  get isPresenting(): boolean {
    return !!this.active;
  }

  add(news: FeatureNews): void {
    this.waiting.set(news.notice.id, news);
  }

  /** Wherever it stands: it has been paid, or played out. */
  drop(id: string): void {
    this.waiting.delete(id);
    if (this.loading?.notice.id === id) this.loading = undefined;
    if (this.active?.news.notice.id !== id) return;
    this.active.playing.visual.destroy();
    this.active = undefined;
  }

  clear(): void {
    this.waiting.clear();
    this.loading = undefined;
    // Going through drop destroys the visual along with the reference.
    if (this.active) this.drop(this.active.news.notice.id);
  }

  draw(at: ServerMs): void {
    const { active, desk } = this;
    if (active) {
      // Once over, the wheel is no longer drawn, and while it stands here no other is opened.
      if (active.isOver || !active.playing.draw(at)) return;
      active.isOver = true;
      const { notice } = active.news;
      desk.settleWheel(active.news, at);
      // It keeps its last pose until the authority knows.
      desk.receipts.finish(notice, () => this.drop(notice.id));
      return;
    }
    // A receipt that failed stays open after its wheel has been dropped, so the next wheel waits
    // until the earlier one has been acknowledged or paid.
    const [next] = this.loading || desk.receipts.hasWheel ? [] : desk.scope.inOrder(this.waiting.values());
    if (next) void this.open(next);
  }

  private async open(news: FeatureNews): Promise<void> {
    const { desk } = this;
    const { id } = news.notice;
    this.waiting.delete(id);
    // Marked before loading, so that the same feature told again meanwhile isn't added a second
    // time.
    desk.scope.seen.set(id, true);
    this.loading = news;
    try {
      const visual = await this.prepare(news);
      // The wheel was paid or cleared during the load. Nothing else holds this visual, so it is
      // destroyed here.
      if (this.loading !== news) return visual?.destroy();
      if (visual) this.active = { news, playing: new Playing(visual), isOver: false };
    } catch (error) {
      if (this.loading !== news) return;
      desk.scene.status(error);
      // The player gets his prize even where it can't be shown.
      desk.receipts.finish(news.notice);
    }
    this.loading = undefined;
  }

  private async prepare(news: FeatureNews): Promise<MarlStage2Visual | undefined> {
    const { scene, receipts } = this.desk;
    const { notice, body } = news;
    const sound = (name: string) => scene.sound(name);
    if (notice.kind === 'old') return prepareMarl5009ClassicWheel(scene.art, body, scene.wheelLayer, sound);
    const make = await prepareMarl5009Wheel(scene.art, body);
    // Dropped while its art was loading: it ends before anything is built for the layer.
    if (this.loading !== news) return undefined;
    const walletAt = () => scene.walletAt(notice.uid);
    return make(scene.wheelLayer, { start: () => receipts.start(notice), walletAt, sound });
  }
}
