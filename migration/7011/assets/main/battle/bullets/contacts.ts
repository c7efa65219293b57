/*
 * Tells whether a bullet touches a target, and what follows if it does. `handleCollide` only
 * compares places and boxes and changes nothing. `handleHit` puts the target into its hit state
 * and sends the player's own hits on, along with other targets in range. If it returns false, the
 * bullet isn't used up and flies on.
 */
import { BoxCollider, type Node } from '../../../../../../hosted/engine';
import { notify } from '../../framework/mvc';
import { CSProtocolEvent } from '../../protocol/events';
import type { HitCSProtocolData } from '../../protocol/shots';
import { SymbolStateTableEnum as State } from '../../tables/records';
import { tables } from '../../tables/TableProxy';
import { BulletComponent } from './BulletComponent';
import { SymbolComponent } from '../targets/SymbolComponent';
import { SymbolProxy } from '../targets/SymbolProxy';
import { CollideSymbolComponent, type CollideHandle } from '../collision/CollideProxy';

/** Some bullets strike what swims around their target, too: the nearest first. */
function struckAround(bullet: Node, target: Node): SymbolComponent[] {
  const { bulletType } = bullet.getComponent(BulletComponent)!.getData();
  if (!tables().getBulletTypeTableData(bulletType)?.isRange) return [];
  const { radius, hitCount } = tables().getBulletRangeHitConfigTableData();
  const away = (node: Node) => Math.hypot(node.position.x - target.position.x, node.position.z - target.position.z);
  // The dead and those without a permitting row are dropped before the cut, so they take no place
  // from others. The main target counts as one hit: a `hitCount` of 5 leaves at most 4 here.
  return Array.from(SymbolProxy.getInstance().getSymbolMap().values())
    .filter((node) => node !== target && node.active && away(node) <= radius)
    .sort((one, other) => away(one) - away(other))
    .map((node) => node.getComponent(SymbolComponent)!)
    .filter((symbol) => {
      const row = tables().getBulletRangeHitSymbolTableData(symbol.getData().tableEntityID);
      return !symbol.isDeath() && row?.canRangeHit;
    })
    .slice(0, hitCount - 1);
}

/** Bullets and targets. Of the player's own hits the server hears: it decides what they bring. */
export const bulletContacts: CollideHandle = {
  handleCollide(bullet, target) {
    const body = target.getComponent(CollideSymbolComponent);
    // A cheap look at the distance spares most pairs the comparison of boxes.
    if (!body?.isNear(bullet.position)) return false;
    const box = bullet.getComponent(BoxCollider);
    return !!box && body.getBoxes().some((each) => box.meets(each));
  },

  handleHit(bullet, target) {
    const bulletComponent = bullet.getComponent(BulletComponent);
    const masterSymbolComponent = target.getComponent(SymbolComponent);
    // The target may have died since the boxes were compared.
    if (!bulletComponent || !masterSymbolComponent || masterSymbolComponent.isDeath()) return false;
    // Whoever performs already isn't disturbed.
    if (masterSymbolComponent.getStatus() === State.Move) masterSymbolComponent.setStatus(State.Hit);
    // Others' hits only move the target here; no request goes out for them.
    if (bulletComponent.getData().self)
      notify(CSProtocolEvent.HIT, {
        bulletComponent,
        masterSymbolComponent,
        slaveSymbolComponents: struckAround(bullet, target),
      } satisfies HitCSProtocolData);
    return true;
  },
};
