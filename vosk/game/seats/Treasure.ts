import { Node, Sprite } from '../../../hosted/engine';
import type { PlayerInfoUI } from '../../../v2/client/vosk-tolmo-adapter/hosted/game';
import type { Point } from '../../../v2/src/records/geometry';
import { playEffect } from '../room/AudioController';
import { model } from '../room/GameModel';
import { turned, WIDTH } from '../room/Layers';
import { addArt, playMotion, setBox } from '../room/nodes';
import { cannonAt } from '../shots/shot';

const AT = { side: 170, abovePlate: 151 };
const BAR = { x: -35, y: 24, width: 180, height: 24, least: 0.1 };

/** The lucky treasure: the player's hits fill its bar, and then it opens. */
export class Treasure implements NonNullable<PlayerInfoUI['fishTreasure']> {
  private readonly node = new Node('treasure');
  private readonly fill: Node;
  private readonly light: Node;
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
    this.fill = addArt(this.node, 'barFill', BAR);
    setBox(this.fill, [BAR.width, BAR.height], { x: 0, y: 0.5 });
    this.fill.getComponent(Sprite)!.type = Sprite.Type.FILLED;
    this.light = addArt(this.node, 'barLight', BAR);
    this.node.active = false;
  }

  /** On the player's own side of the screen. */
  place(parent: Node): void {
    parent.addChild(this.node);
    const isLeft = turned(cannonAt(model.customSeatID)).x < WIDTH / 2;
    this.node.setPosition(isLeft ? AT.side : WIDTH - AT.side, model.spec.plate.bottom + AT.abovePlate);
  }

  get position(): Point {
    return this.node.position;
  }

  setTreasureActive(shown: boolean): void {
    this.node.active = shown && model.spec.treasure !== undefined;
  }

  setTotalNum(total: number): void {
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
    const share = Math.min(1, this.times / this.total);
    const shown = share > 0 ? BAR.least + (1 - BAR.least) * share : 0;
    this.fill.getComponent(Sprite)!.fillRange = shown;
    this.light.active = share > 0;
    this.light.setPosition(BAR.x + BAR.width * shown, BAR.y);
  }
}
