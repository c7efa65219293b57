/*
 * Combines a prop's count, active time and cooldown into one button. Rows come in through update,
 * and start covers the time between a use and the row that confirms it; both set the end of the
 * cooldown and then draw. Since draw also decides whether presses count, it has to be called again
 * as time passes, or a cooled-down prop stays locked. All times are on the server's clock.
 */
import { SceneNode } from '../../../../../engine/index';
import type { ServerMs } from '../../../../src/records/authority';
import { VOSK_PROP_NAMES, type VoskProp, type VoskPropType } from '../../../../src/vosk/props';
import { FrameDigits } from '../../../kit/controls/FrameDigits';
import { PictureButton, type Title } from '../../../kit/controls/PictureButton';
import { around, picture } from '../../../kit/controls/pictures';
import type { CooldownSweep } from './cooldown';
import type { VoskPelkoHudArt } from './hud-art';

/** Beside the count. */
const TITLE: Title = { at: [-13, 46], box: [80, 40], size: 28, bold: true, outline: { color: '#071623', width: 8 } };

/** How often the player can use a prop, and how soon. */
export class PropButton {
  private readonly highlight: SceneNode;
  private readonly shade: SceneNode;
  private readonly badges: Readonly<
    Record<'idle' | 'active', { readonly box: SceneNode; readonly count: FrameDigits }>
  >;
  private row: VoskProp | undefined;
  private readyAt: ServerMs = 0;
  private cooldown = 0;
  private isReady = false;
  /**
   * The share the shade was last drawn with, so that it is drawn again only when the whole
   * percentage changes.
   */
  private shownPercent = 0;

  constructor(
    parent: SceneNode,
    art: VoskPelkoHudArt,
    type: VoskPropType,
    y: number,
    private readonly sweep: CooldownSweep,
    use: ((type: VoskPropType) => void) | undefined,
  ) {
    // Prop types begin at 1 and the art list at 0.
    const { up, down } = art.props[type - 1]!;
    const { node } = new PictureButton(parent, {
      caption: VOSK_PROP_NAMES[type],
      title: TITLE,
      at: [1835, y],
      size: [170, 170],
      faces: { up, down },
      area: around([110, 110]),
      press: () => {
        if (this.isReady) use?.(type);
      },
    });
    this.highlight = picture(node, art.propHighlight, [161, 161]);
    this.shade = node.add(new SceneNode());
    const badge = (isActive: boolean) => {
      const box = picture(node, isActive ? art.propCountActive : art.propCount, [87, 87], 43, 40);
      const digits = isActive ? art.activePropDigits : art.propDigits;
      const color = isActive ? '#fff5ab' : '#fbffba';
      return { box, count: new FrameDigits(box, digits, { width: 60, scale: 0.9, color }) };
    };
    this.badges = { idle: badge(false), active: badge(true) };
    // Without a row this gives a locked button with the idle badge and a count of 0.
    this.draw(0);
  }

  update(row: VoskProp | undefined, now: ServerMs): void {
    this.row = row;
    const until = row?.cooldownUntil ?? 0;
    // A repeated end time must not restart the sweep. For a new one the time left counts as the
    // full length, so with 13,000 ms to go the shade begins full.
    if (until !== this.readyAt) this.cool(until, until - now);
    this.draw(now);
  }

  /** The prop has just been used: the row that tells so comes later. */
  start(at: ServerMs, ms: number, now: ServerMs): void {
    const until = at + ms;
    // A use that ends before the known cooldown, or is over already, changes nothing. An equal end
    // is let through, since it brings the real length: with 8,000 of 10,000 ms left the shade goes
    // to 80 percent.
    if (until < this.readyAt || until <= now) return;
    this.cool(until, ms);
    this.draw(Math.max(at, now));
  }

  private cool(until: ServerMs, ms: number): void {
    this.readyAt = until;
    this.cooldown = Math.max(0, ms);
  }

  draw(now: ServerMs): void {
    const { row, shade, badges } = this;
    const left = Math.max(0, this.readyAt - now);
    this.isReady = left === 0 && !!row && row.count > 0;
    // Rounding can reach 0 shortly before the end: 30 ms of 10,000 leave no shade, yet the button
    // stays locked until nothing is left.
    const percent = this.cooldown ? Math.min(100, Math.round((left / this.cooldown) * 100)) : 0;
    if (percent !== this.shownPercent) {
      this.shownPercent = percent;
      shade.draw.clear();
      if (percent) this.sweep.draw(shade, percent);
    }
    const isActive = !!row && row.activeUntil > now;
    this.highlight.visible = badges.active.box.visible = isActive;
    badges.idle.box.visible = !isActive;
    badges[isActive ? 'active' : 'idle'].count.show(String(row?.count ?? 0));
  }
}
