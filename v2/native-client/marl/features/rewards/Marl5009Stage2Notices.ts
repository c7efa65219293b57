/*
 * Keeps a queue of short notices and plays its head through one shared clip and label, 2.5 seconds
 * apiece. The preparation puts the label into the popup and hangs the clip on the hud. After that,
 * show adds to the queue, while draw retires what has run out and moves the clip. Both must be
 * given times from one clock.
 */
import { Label, type Rect, type SceneNode } from '../../../../../engine/index';
import { NOTICE_CLIP_5009 } from '../../../../src/mirror-marl/art/pearls';
import { NOTICE_5009 } from '../../../../src/mirror-marl/art/seats';
import { fail } from '../../../../src/primitives';
import type { ServerMs } from '../../../../src/records/authority';
import type { MarlVexaArt } from '../../art/MarlVexaArt';
import type { MarlVexaClip } from '../../art/MarlVexaClip';
import { NOTICES } from '../../texts';

export type Stage2Notice = 'freeRefund' | 'shootTip';

const SHOWS_MS = 2500;
/** Players learn it: a room tells it a few times, and not at every shot. */
const MOST_TIPS = 5;
const BETWEEN_TIPS_MS = 3000;

export async function prepareMarl5009Stage2Notices(art: MarlVexaArt, hud: SceneNode): Promise<Marl5009Stage2Notices> {
  const popup = await art.battleSubtree(NOTICE_5009);
  try {
    // A popup without its text holder fails here, and the catch below destroys the popup before
    // passing the error on.
    const holder = popup.child('New RichText') ?? fail('MARL5009_NATIVE_COMMON_POPUP_TEXT');
    const { width, height } = holder;
    const style = { size: 30, color: '#ffffff', align: 'center', valign: 'middle' } as const;
    const label = holder.add(new Label('', { ...style, width, height })).at(-width / 2, -height / 2);
    label.input = 'off';
    const clip = await art.originalTransformClip(NOTICE_CLIP_5009, popup);
    hud.add(clip.node);
    return new Marl5009Stage2Notices(clip, label);
  } catch (error) {
    popup.destroy();
    throw error;
  }
}

/** Short notices in the middle of the screen, one at a time. */
export class Marl5009Stage2Notices {
  /** The first one shows. */
  private waiting: Stage2Notice[] = [];
  /**
   * Means something only while a notice is waiting.
   */
  private startedAt: ServerMs = 0;
  private tips = 0;
  /**
   * Lets the first tip through at any time.
   */
  private nextTip: ServerMs = -Infinity;

  constructor(
    private readonly clip: MarlVexaClip,
    private readonly label: Label,
  ) {
    clip.node.visible = false;
    clip.node.input = 'off';
  }

  show(kind: Stage2Notice, at: ServerMs): void {
    if (kind === 'shootTip') {
      if (this.tips >= MOST_TIPS || at < this.nextTip) return;
      this.tips += 1;
      this.nextTip = at + BETWEEN_TIPS_MS;
    }
    // Retires expired notices first. If one began at 0 and the same kind comes at 2600 with no
    // draw between, it would otherwise still be listed and the new one would be dropped as a
    // duplicate.
    this.draw(at);
    if (this.waiting.includes(kind)) return;
    this.waiting.push(kind);
    if (this.waiting.length === 1) this.begin(at);
  }

  private begin(at: ServerMs): void {
    const [kind] = this.waiting;
    this.startedAt = at;
    // With an empty queue there is no kind, and the clip is hidden.
    this.clip.node.visible = kind !== undefined;
    if (kind) this.label.text = NOTICES[kind];
  }

  draw(at: ServerMs): void {
    while (this.waiting.length > 0 && at - this.startedAt >= SHOWS_MS) {
      this.waiting.shift();
      // The next one starts when the last one ended, not when the draw came. With two waiting from
      // 0, a draw at 2600 shows the second at age 100, and one at 5100 finds both over.
      this.begin(this.startedAt + SHOWS_MS);
    }
    if (this.waiting.length > 0) this.clip.draw(at - this.startedAt);
  }

  layout(full: Rect): void {
    // Centres the clip and sizes it by width alone: 1280 across gives a scale of two thirds.
    this.clip.node.at(full.x + full.width / 2, full.y + full.height / 2).scale(full.width / 1920);
  }

  dispose(): void {
    this.waiting = [];
    this.clip.node.destroy();
  }
}
