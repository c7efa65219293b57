import { Component, Tween, tween, Vec3, type Node } from '../../../../../../hosted/engine';
import { script } from '../../../../../../hosted/engine/script';
import { mirror7011PlayAnimation } from '../../../../room/art/pieces';
import { BattleEvent } from '../../framework/events';
import { JsUtil, notify, RootMediator, type EventMap } from '../../framework/mvc';
import type { BattleBGTableData } from '../../tables/records';
import { tables, TableUtil } from '../../tables/TableProxy';
import { TolmoUtil } from '../../util/TolmoUtil';
import { SoundEvent } from '../sound/events';
import { FPSEvent } from './events';
import { FPSBackgroundComponent } from './extras';
import { emptySea } from './leaving';
import { SeaProxy, withTheSea, type SeaLayer } from './SeaProxy';

/** So many frames a second are enough to see how one sea gives way to the next. */
const SMOOTH = 15;

/** The sea's far end, and its song. */
export class BattleBackgroundProxy extends SeaProxy {
  static override readonly NAME = 'BattleBackgroundProxy';

  isSmooth = true;
  private song = 0;

  get backgroundID(): number {
    return this.getCurrentTableId();
  }

  override disable(): void {
    super.disable();
    if (this.song) notify(SoundEvent.STOP_BY_ID, this.song);
    this.song = 0;
  }

  override changeBackground(): void {
    const last = this.row;
    super.changeBackground();
    if (this.activity && this.row !== last) emptySea();
  }

  modifyAverageFPSComplete(fps: number): void {
    this.isSmooth = fps >= SMOOTH;
  }

  protected override show(row: BattleBGTableData): void {
    super.show(row);
    if (row.soundID === this.song) return;
    this.song = row.soundID;
    if (this.song) notify(SoundEvent.PLAY, this.song);
  }
}

export class BattleBackgroundMediator extends RootMediator {
  static override readonly NAME = 'BattleBackgroundMediator';

  override registerNotification(): EventMap {
    const background = () => BattleBackgroundProxy.getInstance();
    return {
      ...withTheSea(background),
      [FPSEvent.MODIFY_AVERAGE_FPS_COMPLETE]: (fps: number) => background().modifyAverageFPSComplete(fps),
    };
  }
}

/** One sea gives way to the next. */
abstract class SeaTransition extends Component {
  /** Where the next one comes from, of the layer's ways across and up. */
  protected abstract from(layer: BattleBackgroundLayerComponent): Vec3;

  play(layer: BattleBackgroundLayerComponent, last: Node, next: Node, done: () => void): void {
    const { x, y, z } = this.from(layer);
    const { moveSpeed, transitionSpeed, baseWidth } = tables().getAnimateBackgroundConfigTableData();
    const seconds = baseWidth / (transitionSpeed || moveSpeed || baseWidth);
    next.setPosition(x, y, z);
    tween(last)
      .to(seconds, { position: { x: -x, y: -y, z: -z } }, { easing: 'sineInOut' })
      .start();
    tween(next)
      .to(seconds, { position: { x: 0, y: 0, z: 0 } }, { easing: 'sineInOut' })
      .call(done)
      .start();
  }
}

class RightToLeftTransitionComponent extends SeaTransition {
  protected from({ across }: BattleBackgroundLayerComponent): Vec3 {
    return across;
  }
}

class DownToUpTransitionComponent extends SeaTransition {
  protected from({ up }: BattleBackgroundLayerComponent): Vec3 {
    return new Vec3(-up.x, -up.y, -up.z);
  }
}

const play = (sea: Node, clip: string) => {
  if (!TableUtil.isNull(clip)) mirror7011PlayAnimation(sea, clip);
};

/** On the node behind everything in the sea. */
export class BattleBackgroundLayerComponent extends Component implements SeaLayer {
  /** As wide and as high as a background is, in the sea's units. */
  across = new Vec3();
  up = new Vec3();
  private id = 0;
  private shown: Node | undefined;
  private last: Node | undefined;

  override onLoad(): void {
    BattleBackgroundProxy.getInstance().setLayer(this);
  }

  override onDestroy(): void {
    this.settle();
    BattleBackgroundProxy.getInstance().onLayerDestroy(this);
  }

  /** The first one is there at once. */
  setTableID(id: number): void {
    const row = id === this.id ? null : tables().getBattleBGTableData(id);
    const next = row && TolmoUtil.createPrefabNode(row.prefabName, this.node.layer);
    if (!next) return;
    this.settle();
    this.id = id;
    this.last = this.shown;
    this.shown = next;
    next.addComponent(FPSBackgroundComponent);
    // What shakes the background shakes this child.
    (this.node.children[0] ?? this.node).addChild(next);
    next.active = true;
    play(next, row.inAni);
    if (!this.last) return;
    play(this.last, row.outAni);
    const transition = BattleBackgroundProxy.getInstance().isSmooth ? this.transitionTo(id) : undefined;
    if (transition) transition.play(this, this.last, next, () => this.settle());
    else this.settle();
  }

  /** They take turns. */
  private transitionTo(id: number): SeaTransition | undefined {
    const ways = tables().battleBGTransitionStrategyTableDataArray;
    const type = JsUtil.getClassByName<SeaTransition>(ways[id % ways.length]?.componentName ?? '');
    return type && (this.node.getComponent(type) ?? this.node.addComponent(type));
  }

  /** The last one is gone, however far its end has come. */
  private settle(): void {
    const { last, shown } = this;
    this.last = undefined;
    if (!last) return;
    Tween.stopAllByTarget(last);
    last.destroy();
    if (!shown?.isValid) return;
    Tween.stopAllByTarget(shown);
    shown.setPosition(0, 0, 0);
    notify(BattleEvent.BACKGROUND_CHANGED, this.id);
  }

  /** It is to be seen as long as its view is. */
  cleanAllUiObjs(): void {}
}

script('Background', {
  BattleBackgroundLayerComponent,
  RightToLeftTransitionComponent,
  DownToUpTransitionComponent,
});
