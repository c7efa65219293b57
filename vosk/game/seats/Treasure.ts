/*
 * Draws the treasure chest with its bar and plays its opening. The nodes are made at once but stay
 * hidden until the treasure is switched on, which has no effect in a game whose spec has none.
 * Total and hits arrive by separate calls in either order, and each call redraws the bar from
 * both.
 */
import { Node, Sprite } from '../../../hosted/engine';
import type { PlayerInfoUI } from '../../../v2/client/vosk-tolmo-adapter/hosted/game';
import type { Point } from '../../../v2/src/records/geometry';
import { playEffect } from '../room/AudioController';
import { model } from '../room/GameModel';
import { turned, WIDTH } from '../room/Layers';
import { playMotion, setBox } from '../../../hosted/kit/nodes';
import { addArt } from '../room/art-store';
import { cannonAt } from '../shots/shot';

/** Above the middle of the player's plate. */
const PRIZE_AT = 151;
/** Of the bar's length, as soon as there is anything in it. */
const LEAST = 0.1;

/** The lucky treasure: the player's hits fill its bar, and then it opens. */
export class Treasure implements NonNullable<PlayerInfoUI['fishTreasure']> {
  private readonly node = new Node('treasure');
  private readonly fill: Node;
  private readonly light: Node;
  /**
   * An empty box in a game without a treasure, so that the nodes can be built all the same.
   */
  private readonly bar = model.spec.treasure?.fill ?? { x: 0, y: 0, width: 0, height: 0 };
  private total = 1;
  private times = 0;

  constructor(private readonly chest: Node | undefined) {
    if (chest) {
      this.node.addChild(chest);
      chest.setPosition(0, 0);
      chest.active = true;
      // The bar is drawn here.
      for (const path of model.spec.treasure?.bar ?? []) chest.getChildByPath(path)?.destroy();
    }
    const { bar } = this;
    this.fill = addArt(this.node, 'barFill', bar);
    // Set by its left end, from which the light's place is reckoned too.
    setBox(this.fill, [bar.width, bar.height], { x: 0, y: 0.5 });
    this.fill.getComponent(Sprite)!.type = Sprite.Type.FILLED;
    this.light = addArt(this.node, 'barLight', bar);
    this.node.active = false;
  }

  /** On the player's own side of the screen. */
  place(parent: Node): void {
    parent.addChild(this.node);
    const { treasure, plate } = model.spec;
    if (!treasure) return;
    const { left, right, abovePlate } = treasure.at;
    const isLeft = turned(cannonAt(model.customSeatID)).x < WIDTH / 2;
    this.node.setPosition(isLeft ? left : right, plate.bottom + abovePlate);
  }

  /** Where its prize shows. */
  get position(): Point {
    // Follows the chest from side to side, but its height comes from the plate alone.
    return { x: this.node.position.x, y: model.spec.plate.bottom + PRIZE_AT };
  }

  setTreasureActive(shown: boolean): void {
    this.node.active = shown && model.spec.treasure !== undefined;
  }

  setTotalNum(total: number): void {
    // At least 1, as the hits are divided by it.
    this.total = Math.max(1, total);
    this.draw();
  }

  setTreasureBarTimes(times: number): void {
    this.times = times;
    this.draw();
  }

  open(): void {
    playEffect('treasureOpen');
    if (this.chest) playMotion(this.chest, model.spec.treasure?.open ?? '');
  }

  private draw(): void {
    // Hits beyond the total leave the bar full.
    const share = Math.min(1, this.times / this.total);
    // The first hit already shows, as the share is squeezed into the upper nine tenths: 5 hits of
    // 20 give 0.1 + 0.9 * 0.25 = 0.325, none gives 0 and all give 1.
    const shown = share > 0 ? LEAST + (1 - LEAST) * share : 0;
    this.fill.getComponent(Sprite)!.fillRange = shown;
    this.light.active = share > 0;
    // At the end of the filled part, so it moves along with it.
    this.light.setPosition(this.bar.x + this.bar.width * shown, this.bar.y);
  }
}
