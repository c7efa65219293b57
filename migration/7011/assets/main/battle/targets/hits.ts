import { SkeletalAnimation, type Node } from '../../../../../../hosted/engine';
import { registerClasses } from '../../framework/mvc';
import { SymbolStateTableEnum as State } from '../../tables/records';
import type { Strategy } from '../entities/EntitySystem';
import { partsOf } from './swimming';

/** Its swimming leaps ahead. */
function jolt(node: Node): void {
  const { isHitShake, moveLabelName, hitShakeDenominator } = partsOf(node).symbol.getSymbolTableData();
  const swimming = isHitShake && node.getComponentInChildren(SkeletalAnimation)?.getState(moveLabelName);
  if (!swimming || !swimming.isPlaying) return;
  const leap = (swimming.duration / (hitShakeDenominator || 4)) * (0.5 + Math.random());
  swimming.setTime((swimming.time + leap) % swimming.duration);
}

/** How a target shows a hit: it flashes and jolts where its kind does, and swims on. */
export class HitSymbolStrategy implements Strategy {
  enable(node: Node): void {
    const { symbol, feature } = partsOf(node);
    if (symbol.getSymbolTableData().isHitFilter) feature.startRender();
    jolt(node);
    this.show(node);
    symbol.setStatus(State.Move);
  }

  /** What its kind does besides. */
  protected show(_node: Node): void {}
}

registerClasses({
  Normal3DHitSymbolStrategy: HitSymbolStrategy,
  Normal3DHurtSymbolStrategy: HitSymbolStrategy,
  Path3DHitSymbolStrategy: HitSymbolStrategy,
  Symbol1043DHitSymbolStrategy: HitSymbolStrategy,
});
