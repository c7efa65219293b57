/*
 * Counts down the times of higher pay: one view with a shrinking bar for the player himself, and
 * one view for each seat. `update` only stores a window under the player's uid; `draw` decides
 * from the stored windows which views are visible and what they say. `logo` reads and marks the
 * same windows, and `retain` drops those of players who are no longer listed. Windows and the `at`
 * arguments share one clock in milliseconds.
 */
import type { Rect, SceneNode } from '../../../../../engine/index';
import { PROFIT_ADD } from '../../../../src/mirror-marl/art/modes';
import type { Fields } from '../../../../src/primitives';
import type { ServerMs } from '../../../../src/records/authority';
import type { PaintNumber } from '../../art/label-atlas';
import type { MarlVexaArt } from '../../art/MarlVexaArt';
import type { MarlVexaClip } from '../../art/MarlVexaClip';
import { fitted, nodeAt } from '../nodes';
import { readAddition, type Addition } from './addition';

const CODE = 'MARL5009_PROFIT_ADD_NODE';
const BAR = { width: 300, height: 38 };
const STEP_MS = 100;

interface Window extends Addition {
  readonly seat: number;
  /** The first catch says nothing of it; all later ones do. */
  hasCaught: boolean;
}

interface Countdown {
  readonly node: SceneNode;
  draw(addition: number, seconds: number): void;
}

export async function prepareMarl5009ProfitAdd(
  art: MarlVexaArt,
  hud: SceneNode,
  seatStatus: readonly SceneNode[],
): Promise<Marl5009ProfitAdd> {
  const { node, peerPrefab, peerNode, digits, atlas, word, fill, glowClip } = PROFIT_ADD;
  const [own, paint, makeWord, bar, glow, ...peers] = await Promise.all([
    art.battleNode(node, true),
    art.prepareLabelAtlas(digits),
    art.prepareAtlasSprite(atlas, word),
    art.sprite(fill),
    art.originalClip(glowClip),
    ...seatStatus.map(() => art.prefabNode(peerPrefab, peerNode, true)),
  ]);
  // Until the nodes hang in the scene, nothing else would clean them up. A name that `nodeAt`
  // can't find throws, so all loaded nodes are destroyed before the error goes on.
  try {
    const title = (target: SceneNode) => target.add(fitted(makeWord(), target), 0);
    const labels = nodeAt(own, ['New Sprite'], CODE);
    title(labels);
    const track = nodeAt(own, ['New ProgressBar', 'bar'], CODE);
    // The scene's own glow and the track's own drawing make way for the clip and the sprite added
    // below.
    nodeAt(track, ['loading_guang'], CODE).destroy();
    track.draw.clear();
    track.add(bar);
    track.add(glow.node);
    const views = peers.map((peer) => {
      title(nodeAt(peer, [word], CODE));
      return countdown(peer, peer, paint);
    });
    const ownView = countdown(own, labels, paint);
    hud.add(own);
    for (const [seat, peer] of peers.entries()) seatStatus[seat]!.add(peer);
    return new Marl5009ProfitAdd(ownView, views, bar, glow);
  } catch (error) {
    for (const each of [own, bar, glow.node, ...peers]) each.destroy();
    throw error;
  }
}

/** Writes how much more is paid, and for how long still. */
function countdown(node: SceneNode, labels: SceneNode, paint: PaintNumber): Countdown {
  const [value, time] = ['val', 'time'].map((name) => nodeAt(labels, [name], CODE)) as [SceneNode, SceneNode];
  node.visible = false;
  node.input = 'off';
  // The last text of each label. The seconds stay the same over many draws, and the digits are
  // painted again only when the text differs.
  const shown = new Map<SceneNode, string>();
  const write = (target: SceneNode, text: string) => {
    if (shown.get(target) === text) return;
    shown.set(target, text);
    paint(target, text, 18, target.width || undefined);
  };
  return {
    node,
    draw(addition, seconds) {
      node.visible = true;
      write(value, `${addition}:`);
      write(time, String(seconds));
    },
  };
}

/** Counts down the times in which players' catches pay more: the player's own over his cannon, others' at their seats. */
export class Marl5009ProfitAdd {
  private readonly windows = new Map<string, Window>();
  /**
   * No real width is negative, so the first draw always sizes the bar.
   */
  private barWidth = -1;

  constructor(
    private readonly own: Countdown,
    private readonly peers: readonly Countdown[],
    private readonly bar: SceneNode,
    private readonly glow: MarlVexaClip,
  ) {}

  update(body: Fields, uid: string, seat: number, at: ServerMs): void {
    // An addition of 0 ends the window at once. Any other row that `readAddition` refuses, or
    // whose end has passed, leaves the stored window as it was.
    if (Number(body.addition) === 0) this.windows.delete(uid);
    const addition = readAddition(body);
    if (!addition || addition.end <= at) return;
    // `hasCaught` is carried over, so a repeated message about a running window doesn't make the
    // next catch count as the first again. Only removing the window resets it.
    this.windows.set(uid, { ...addition, seat, hasCaught: this.windows.get(uid)?.hasCaught ?? false });
  }

  retain(uids: ReadonlySet<string>): void {
    for (const uid of this.windows.keys()) if (!uids.has(uid)) this.windows.delete(uid);
  }

  /** Whether a catch at that time shows that it has paid more. */
  logo(uid: string, at: ServerMs): boolean {
    // The start belongs to the window, the end doesn't: from 10,000 to 40,000, a catch at 40,000
    // is outside. A call inside the window marks it, so call this once for each catch.
    const window = this.windows.get(uid);
    if (!window || at < window.start || at >= window.end) return false;
    const { hasCaught } = window;
    window.hasCaught = true;
    return hasCaught;
  }

  layout(safe: Rect): void {
    this.own.node.at(safe.x + safe.width / 2, safe.y + safe.height - 110);
  }

  draw(at: ServerMs, ownUid: string): void {
    // All views are hidden first, and `Countdown.draw` shows those that still have a running
    // window. A player whose window was deleted disappears this way.
    for (const { node } of [this.own, ...this.peers]) node.visible = false;
    for (const [uid, window] of this.windows) {
      const { seat, value, start, end } = window;
      if (at >= end) this.windows.delete(uid);
      if (at < start || at >= end) continue;
      const isOwn = uid === ownUid;
      // Rounded up, so a running window never reads 0: with 12,340 ms left it says 13. A seat
      // without a view draws nothing.
      (isOwn ? this.own : this.peers[seat])?.draw(value, Math.ceil((end - at) / 1000));
      if (isOwn) this.drawBar(window, at);
    }
  }

  private drawBar({ start, end }: Window, at: ServerMs): void {
    // The bar moves in steps of 100 ms. With 12,340 ms left of 30,000 it counts 12,400, which
    // makes 300 * 12,400 / 30,000 = 124 wide. Rounding up can pass the whole length when that is
    // no multiple of 100 ms, hence the cap.
    const left = Math.ceil((end - at) / STEP_MS) * STEP_MS;
    const width = Math.min(BAR.width, (BAR.width * left) / (end - start));
    if (width !== this.barWidth) {
      this.barWidth = width;
      // Placed at half its width, so that the left edge stays put while the right one moves in.
      fitted(this.bar, { width, height: BAR.height }).at(width / 2, 0);
    }
    // Outside the width check, because the glow's clip goes on playing while the bar keeps its
    // width.
    this.glow.node.at(width - 24.4, -1.4);
    this.glow.draw(at - start, true);
  }

  dispose(): void {
    this.windows.clear();
    for (const { node } of [this.own, ...this.peers]) node.destroy();
  }
}
