import { onViewport } from '../../../../client/src/ui/ViewportLayout';
import { SceneNode } from '../../../../engine/index';
import { isInteger } from '../../../src/primitives';
import type { TierOf } from '../../../src/primitives/tiers';
import { packRow } from '../../../src/pym/capture/dispatch';
import type { Point } from '../../../src/records/geometry';
import type { TierId } from '../../../src/records/hall';
import type { PymLabelRecord, PymMovieClipRecord } from '../../../src/records/pym-art';
import { SOURCE_SCALE, type SourcePackId } from '../../../src/records/source-pack';
import { attempt } from '../../battle-base/attempt';
import { dragonBitmapLabel, dragonData, dragonImageFrame, dragonMovie, type PymMovieActor } from '../art';
import type { PymImageFrame } from '../art/actors';
import type { TitleStyle } from '../games/PymGame';
import { formatPymCredits, type MoneyUnits } from '../PymCurrency';

const ROOM_WORDS: Readonly<Record<TierOf<SourcePackId>, string>> = {
  beginner: 'Battle_UI_Room01_FNT_cn',
  intermediate: 'Battle_UI_Room02_FNT_cn',
  advanced: 'Battle_UI_Room03_FNT_cn',
};

const SIGNAL = 901;
const SIGNAL_MS = 5000;
/** A line slower than this loses a bar. */
const SLOWER = [400, 600, 800] as const;

/** The board at the top of a room: its tier, in some games the tier's bets, and how fast the line is. */
export class OmbrelRoomHud {
  private readonly root = new SceneNode('OmbrelRoomHud').scale(SOURCE_SCALE);
  private signal: PymMovieActor | undefined;
  private signalUntil = 0;
  /** From the safe area up to the screen's edge. */
  private above = 0;

  constructor(parent: SceneNode) {
    const { root } = this;
    root.input = 'off';
    root.visible = false;
    parent.add(root);
    onViewport(root, ({ safe, full }) => {
      root.at(safe.x + safe.width / 2, safe.y);
      this.above = (safe.y - full.y) / SOURCE_SCALE;
    });
  }

  get visible(): boolean {
    return this.root.visible;
  }

  /** A pack that lacks a part of the board shows the rest; without frame or word there is none. */
  show(tier: string, style: TitleStyle, powers: readonly MoneyUnits[] = []): void {
    this.clear();
    const { root } = this;
    const title = packRow(dragonData(), 'RoomInfoConfig', 1);
    const board = dragonImageFrame(String((style.hangs && title?.bgTexture) || style.board));
    const word = Object.hasOwn(ROOM_WORDS, tier) ? dragonImageFrame(ROOM_WORDS[tier as TierId]) : undefined;
    if (!board || !word) return;
    root.visible = true;
    if (style.hangs) {
      // The board reaches up to the screen's edge; its words stay in the safe area.
      hang(root, board, 0, this.above);
      hang(root, word, 5);
      // A digit that the font lacks costs only the range.
      attempt(() => this.showBets(powers, title?.betRangeLabelResID));
    } else {
      root.draw.nineSlice(board.texture, [8, 17, 8, 18], -70, 0, 140, 36);
      root.draw.image(word.texture, 10 + word.offsetX - word.width / 2, 16 + word.offsetY - word.height / 2);
    }
    attempt(() => this.addSignal(style.signal));
  }

  private showBets(powers: readonly MoneyUnits[], font: unknown): void {
    const row = packRow(dragonData(), 'BitmapLabelData', font) as unknown as PymLabelRecord | undefined;
    if (!row || powers.length === 0 || !powers.every((power) => isInteger(power, 1))) return;
    const [low, high] = [Math.min(...powers), Math.max(...powers)].map((power) => formatPymCredits(power));
    const label = dragonBitmapLabel(low === high ? low! : `${low}-${high}`, { ...row, heigh: 14 });
    label.y += 29;
    this.root.add(label);
  }

  private addSignal({ x, y }: Point): void {
    const row = packRow(dragonData(), 'MovieClipData', SIGNAL) as unknown as PymMovieClipRecord | undefined;
    if (!row) return;
    this.signal = dragonMovie(row, false);
    const { node } = this.signal;
    node.at(x, y).visible = false;
    this.root.add(node);
  }

  /** `rtt`: milliseconds that the line took for an answer. */
  showSignal(rtt: number, now: number): void {
    if (!this.signal || !Number.isFinite(rtt) || rtt < 0) return;
    const level = SLOWER.filter((limit) => rtt < limit).length;
    // A frame of the clip for each level.
    this.signal.tick((level + 0.01) / 30);
    this.signal.node.visible = true;
    this.signalUntil = now + SIGNAL_MS;
  }

  tick(now: number): void {
    if (this.signal && now >= this.signalUntil) this.signal.node.visible = false;
  }

  clear(): void {
    this.signal = undefined;
    this.signalUntil = 0;
    this.root.destroyChildren();
    this.root.draw.clear();
    this.root.visible = false;
  }
}

/** Draws a picture with its top centre below the node's origin, or stretched to `above` it. */
function hang({ draw }: SceneNode, { texture, width, offsetX, offsetY }: PymImageFrame, y: number, above = 0): void {
  draw.image(texture, offsetX - width / 2, y + offsetY - above, texture.width, texture.height + above);
}
