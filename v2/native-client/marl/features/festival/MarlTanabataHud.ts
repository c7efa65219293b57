/*
 * Shows the festival's progress at the top of the screen, as a bar with a score or as a countdown
 * in its place. Each message goes through update, which checks it, notes when a heart was gained
 * or the bar burst, and draws at once; between messages draw works out everything from those
 * moments and the time it is given. The root stays hidden until the first valid message. Texts and
 * fills are redone when their value changes, and -1 as the remembered value forces that.
 */
import { SceneNode, type Label, type Point } from '../../../../../engine/index';
import { onViewport } from '../../../../../client/src/ui/ViewportLayout';
import { FESTIVAL_BAR, FESTIVAL_CLOCKS } from '../../../../src/mirror-marl/art/festival';
import { isInteger, type Fields } from '../../../../src/primitives';
import type { ServerMs } from '../../../../src/records/authority';
import { centredText } from '../../../kit/controls/texts';
import type { MarlVexaArt } from '../../art/MarlVexaArt';
import type { MarlVexaClip } from '../../art/MarlVexaClip';
import type { DrawSlice } from '../../art/sprites';
import { ramp, share } from '../motion';
import { fitted } from '../nodes';
import type { Mounts } from '../Mounts';

/** One at each end of the bar, and three in its middle that beat with every heart that is won. */
const HEARTS = ['fishLoveRed', 'fishLoveBlue', 'fishLoveBottom', 'fishLoveRed', 'fishLoveBlue'] as const;
const INK = { color: '#ffffff', outline: { color: '#320a48', width: 2 } } as const;
/** Behind the digits: some games' water is as pale as they are. */
const GROUND = { fill: '#1a0d28b8' } as const;
/** Each half of the bar. */
const HALF = 220;
const BURST_MS = 1000;
/**
 * Shorter than the burst: the hearts swell and fade within the first 750 of its 1000 ms, and then
 * the timer may take the bar's place.
 */
const SWELL_MS = 750;
const BEAT_MS = 250;

interface HudArt {
  readonly background: DrawSlice;
  readonly fill: DrawSlice;
  readonly clock: SceneNode;
  readonly hearts: readonly MarlVexaClip[];
}

export async function prepareMarlTanabataHud(art: MarlVexaArt): Promise<Mounts<MarlTanabataHud> & { dispose(): void }> {
  const [background, fill, clock] = await Promise.all([
    art.prepareSlice(FESTIVAL_BAR.background),
    art.prepareSlice(FESTIVAL_BAR.fill),
    art.sprite(FESTIVAL_CLOCKS[art.sourceId]!),
    art.prepareClips(HEARTS, false),
  ]);
  const hearts = HEARTS.map((name) => art.clipIfAny(name));
  // The clock and the hearts are made here, before any mount. Once mounted they hang under the
  // HUD's root and go with it; until then this dispose has to destroy them.
  let isMounted = false;
  return {
    mount(hud) {
      isMounted = true;
      return new MarlTanabataHud(hud, { background, fill, clock, hearts });
    },
    dispose() {
      if (isMounted) return;
      clock.destroy();
      for (const { node } of hearts) node.destroy();
    },
  };
}

/** The bar that hearts fill until the festival's own fish comes. Then it counts the time until the fish leaves. */
export class MarlTanabataHud {
  private readonly root = new SceneNode('festival');
  private readonly bar = this.root.add(new SceneNode('bar'));
  private readonly timer = this.root.add(new SceneNode('timer'));
  private readonly fills: SceneNode;
  private readonly love: SceneNode;
  private readonly scoreText: Label;
  private readonly timeText: Label;
  private readonly stopLayout: () => void;

  private startedAt: ServerMs | undefined;
  private endTime: ServerMs = 0;
  private gainedAt: ServerMs = -Infinity;
  private burstAt: ServerMs = -Infinity;
  private isWarning = false;
  private score = 0;
  private total = 0;
  private shownSeconds = -1;
  private paintedScore = -1;

  constructor(
    hud: SceneNode,
    private readonly art: HudArt,
  ) {
    const { bar, timer, root } = this;
    // The order of HEARTS matters: the first two run along the halves, as paint finds them by
    // index, and the other three go into `love`, which beats and bursts as one.
    const [left, right, ...middle] = art.hearts.map(({ node }) => node);
    root.visible = false;
    root.input = 'off';
    art.background(bar, -225, -14.5, 450, 29);
    this.fills = bar.add(new SceneNode('fills'));
    bar.add(left!);
    bar.add(right!);
    this.love = bar.add(new SceneNode('love')).at(0, -5);
    for (const [i, heart] of middle.entries()) this.love.add(heart).at([0, -10, 10][i]!, 0);
    middle[0]!.scale(0.5);
    bar.add(new SceneNode('ground')).draw.roundRect(-48, 17, 96, 25, 12, GROUND);
    this.scoreText = centredText(bar, '', [160, 26], 0, 29, { size: 20, ...INK });
    timer.draw.roundRect(-92, -24, 200, 48, 24, GROUND);
    timer.add(fitted(art.clock, { width: 77, height: 50 })).at(-46, 0);
    this.timeText = centredText(timer, '', [110, 32], 50, 0, { size: 26, ...INK });
    hud.add(root);
    this.stopLayout = onViewport(root, ({ safe }) => root.at(safe.x + safe.width / 2, safe.y + 71));
  }

  /** `body`: that of a message 21/40. */
  update(body: Fields, at: ServerMs, warning = false): void {
    // Number lets numeric strings through, and a missing field becomes NaN and is refused. The
    // total must be at least 1, since paint divides by it. A bad message changes nothing.
    const [score, total, end] = [body.score, body.total_score, body.end_time].map(Number) as [number, number, number];
    if (!isInteger(total, 1) || !isInteger(score, 0, total) || !isInteger(end)) return;
    this.startedAt ??= at;
    const isFull = body.explode === true && score === total;
    // These comparisons need the old end and score, so they come before the fields are stored. A
    // full bar bursts once for each new end: the same message told again has the same end and
    // starts nothing.
    if (isFull && end > at && end !== this.endTime) this.burstAt = at;
    else if (score > 0 && score < total && score !== this.score) this.gainedAt = at;
    if (end !== this.endTime) this.shownSeconds = -1;
    this.endTime = end;
    this.isWarning = warning;
    if (end === 0 || body.explode !== true) this.burstAt = -Infinity;
    // The text and the lengths depend on the total too. Going from 40/99 to 40/120 must repaint
    // although the score is the same.
    if (total !== this.total) this.paintedScore = -1;
    this.score = score;
    this.total = total;
    this.root.visible = true;
    this.draw(at);
  }

  draw(at: ServerMs): void {
    const { root, bar, timer, startedAt, endTime } = this;
    if (!root.visible || startedAt === undefined) return;
    // Without a burst, burstAt is -Infinity and this is Infinity, which counts as a burst long
    // past.
    const sinceBurst = at - this.burstAt;
    const seconds = Math.max(0, Math.ceil((endTime - at) / 1000));
    // During a warning the bar stays, however much time is left. Otherwise the timer waits for the
    // burst to end: with a burst at 1000 and an end at 6000, it first shows at 2000 with 4
    // seconds.
    timer.visible = !this.isWarning && seconds > 0 && sinceBurst >= BURST_MS;
    bar.visible = !timer.visible;
    if (timer.visible) this.writeTime(seconds);
    else this.drawBar(at, sinceBurst, endTime > 0 && seconds === 0);
    for (const heart of this.art.hearts) heart.draw(at - startedAt, true);
  }

  private writeTime(seconds: number): void {
    if (seconds === this.shownSeconds) return;
    this.shownSeconds = seconds;
    // 125 seconds give 02:05. Minutes are not carried into hours, so 3600 seconds give 60:00.
    this.timeText.text = [seconds / 60, seconds % 60]
      .map((part) => String(Math.floor(part)).padStart(2, '0'))
      .join(':');
  }

  private drawBar(at: ServerMs, sinceBurst: number, isOver: boolean): void {
    // Once the end has passed, the bar shows 0 although the stored score stands until the next
    // message.
    this.paint(isOver ? 0 : this.score);
    const { love } = this;
    const isBursting = !isOver && sinceBurst < BURST_MS;
    const beat = at - this.gainedAt;
    const half = BEAT_MS / 2;
    // A triangle over 250 ms: scale 1 at the gain, 1.1 after 125 ms, and 1 again at 250.
    const pulse = beat < BEAT_MS ? 1 + 0.1 * (1 - Math.abs(beat - half) / half) : 1;
    love.scale(isBursting ? ramp(1, 14, sinceBurst, SWELL_MS) : pulse);
    love.alpha = isBursting ? 1 - share(sinceBurst, SWELL_MS) : 1;
  }

  /** Both halves grow from the ends towards the middle, each with a heart before it. */
  private paint(score: number): void {
    if (score === this.paintedScore) return;
    this.paintedScore = score;
    const { fills, art, total } = this;
    // At 40/99 the length is about 88.9. The left fill runs from -220 to -131.1 with its heart at
    // -151.1, and the right side mirrors it. At 0 the hearts stand at -240 and 240, at full score
    // at -20 and 20.
    const length = (score / total) * HALF;
    fills.draw.clear();
    if (length > 0) for (const x of [-HALF, HALF - length]) art.fill(fills, x, -9.5, length, 19);
    art.hearts[0]!.node.at(length - 240, 0);
    art.hearts[1]!.node.at(240 - length, 0);
    this.scoreText.text = `${score}/${total}`;
  }

  /** Where hearts fly to, in that layer; nothing while it is hidden. */
  collectPoint(layer: SceneNode): Point | undefined {
    // The root is asked, not the bar, so there is still a point while the timer stands in the
    // bar's place.
    return this.root.visible ? this.love.toNode({ x: 0, y: 0 }, layer) : undefined;
  }

  dispose(): void {
    this.stopLayout();
    this.root.destroy();
  }
}
