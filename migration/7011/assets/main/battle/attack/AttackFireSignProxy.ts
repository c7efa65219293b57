/*
 * Shows a spine sign at the place aimed at, converted from the sea to the flat layer. The table
 * row gives the art when the battle part begins; from then on both position notifications end in
 * setTargetPosition(), which moves, hides or starts the sign. An undefined place hides it. Before
 * begin() and after end() there is no sign, and positions are ignored.
 */
import type { Node, Vec3 } from '../../../../../../hosted/engine';
import { script } from '../../../../../../hosted/engine/script';
import { notify, RootMediator, type EventMap } from '../../framework/mvc';
import { AttackFireSignConfigTableEnum } from '../../tables/records';
import { tables } from '../../tables/TableProxy';
import { CanvasUtil } from '../../util/CanvasUtil';
import { SpineAnimation } from '../../util/table-art';
import { whileInBattle } from '../BattleProxy';
import { layerOf, LayeredProxy } from '../LayeredProxy';
import { AttackFireSignEvent } from './events';

/** Marks the place in the sea that the player fires at. */
export class AttackFireSignProxy extends LayeredProxy {
  static override readonly NAME = 'AttackFireSignProxy';

  private sign: SpineAnimation | undefined;

  protected override begin(): void {
    const row = tables().getAttackFireSignConfigTableData(AttackFireSignConfigTableEnum.FireSign);
    if (!row) return;
    this.sign = new SpineAnimation(row.resID, this.layer!);
    // The sign starts hidden, so the first real place counts as new and starts the clips.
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
    // Must be read before active is set below. Only the step from hidden to shown restarts the
    // clips; a sign that is merely moved keeps its animation.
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
    // With labels [a, b, c] and isLoop true, a plays once, b is queued once and c loops; a single
    // label loops at once.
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

script('AttackFireSignLayer', { AttackFireSignLayerComponent: layerOf(() => AttackFireSignProxy.getInstance()) });
