import { Component, type Node, type Vec3 } from '../../../../../../hosted/engine';
import { script } from '../../../../../../hosted/engine/script';
import { notify, RootMediator, type EventMap } from '../../framework/mvc';
import { AttackFireSignConfigTableEnum } from '../../tables/records';
import { tables } from '../../tables/TableProxy';
import { CanvasUtil } from '../../util/CanvasUtil';
import { SpineAnimation } from '../../util/table-art';
import { BattleProxy, whileInBattle } from '../BattleProxy';
import { AttackFireSignEvent } from './events';

/** Marks the place in the sea that the player fires at. */
export class AttackFireSignProxy extends BattleProxy {
  static override readonly NAME = 'AttackFireSignProxy';

  private layer: Node | undefined;
  private sign: SpineAnimation | undefined;

  protected override get isReady(): boolean {
    return this.layer !== undefined;
  }

  setLayer(layer: Node): void {
    this.layer = layer;
    this.check();
  }

  onLayerDestroy(layer: Node): void {
    if (this.layer === layer) this.layer = undefined;
  }

  protected override begin(): void {
    const row = tables().getAttackFireSignConfigTableData(AttackFireSignConfigTableEnum.FireSign);
    if (!row) return;
    this.sign = new SpineAnimation(row.resID, this.layer!);
    this.setTargetPosition(undefined);
    notify(AttackFireSignEvent.READY);
  }

  protected override end(): void {
    this.sign?.getObject()?.node.destroy();
    this.sign = undefined;
  }

  setTargetPosition(place: Vec3 | undefined): void {
    const node = this.sign?.getObject()?.node;
    if (!node) return;
    const isNew = !!place && !node.active;
    node.active = place !== undefined;
    if (place) node.setPosition(CanvasUtil.checkCamera().convertToUINode(place, this.layer!));
    if (isNew) this.play();
  }

  /** One clip after the other; the last one goes on. */
  private play(): void {
    const { animationLabels, isLoop } = tables().getAttackFireSignConfigTableData(
      AttackFireSignConfigTableEnum.FireSign,
    )!;
    const [first, ...others] = animationLabels;
    if (first === undefined) return;
    this.sign!.play(first, isLoop && others.length === 0);
    for (const [i, label] of others.entries())
      this.sign!.getObject()!.addAnimation(0, label, isLoop && i === others.length - 1);
  }
}

export class AttackFireSignMediator extends RootMediator {
  static override readonly NAME = 'AttackFireSignMediator';

  override registerNotification(): EventMap {
    const sign = () => AttackFireSignProxy.getInstance();
    return {
      ...whileInBattle(sign),
      [AttackFireSignEvent.SET_TARGET_POSITION]: (place: Vec3 | undefined) => sign().setTargetPosition(place),
      [AttackFireSignEvent.SET_SYMBOL_POSITION]: (target: Node | undefined) =>
        sign().setTargetPosition(target?.worldPosition),
    };
  }
}

export class AttackFireSignLayerComponent extends Component {
  override onLoad(): void {
    AttackFireSignProxy.getInstance().setLayer(this.node);
  }

  override onDestroy(): void {
    AttackFireSignProxy.getInstance().onLayerDestroy(this.node);
  }
}

script('AttackFireSignLayer', { AttackFireSignLayerComponent });
