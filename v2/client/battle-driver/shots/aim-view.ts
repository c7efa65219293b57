import { torvaneAimPoint } from '../../../src/combat/TorvaneScreenGeometry';
import { speciesSymbol } from '../../../src/pym/capture/species';
import type { ServerMs } from '../../../src/records/authority';
import { attempt } from '../../battle-base/attempt';
import type { BattleFish } from '../../battle-base/fish';
import type { AimTarget, AimView } from '../../battle-base/part';
import { state } from '../../main';
import { pymNativeCannonSpec } from '../../pym/cannons/PymNativeCannonRules';
import { pymNativeSpecialCannon } from '../../pym/weapons/PymNativeSpecialCannon';
import { pym7001TideActive, pymBonusBlocksControls, pymPresentationBlocked } from '../blocking';
import { driver, type Scene } from '../driver';
import { nextWeapon } from '../room/own';
import { currentPymTarget } from './lock-target';

/** With these bullet types a line leads from the cannon to the target; 7001 only. */
const LINED: readonly number[] = [0, 1, 2, 3];

/** Turns the cannon to the locked fish, and tells what the marks of the aim are to show. */
export function followTarget(scene: Scene, now: number, server: ServerMs): AimView {
  const { view, parts } = scene;
  const { pymPack: pack } = view;
  const target = currentPymTarget(scene);
  if (target) {
    const { x, y } = target.node;
    state.aim = { x, y };
    view.aim(state.aim);
  }
  const active =
    state.screen === 'battle' && !pymPresentationBlocked() && !pymBonusBlocksControls() && !pym7001TideActive(server);
  if (!pack || !active) return {};
  if (pack === 7001 && driver.pymAuto) {
    attempt(() => parts.ombrelAim?.pressGround(view.perspective.point(state.aim), now, pack));
  }
  if (!target) return {};
  const type = nextWeapon();
  const hasLine = pack === 7004 || (pack === 7001 && LINED.includes(type));
  return {
    target: aimTarget(view, target, server),
    ...(hasLine && { muzzle: view.perspective.point(view.muzzleOrigin(view.perspective.ownSeat)) }),
    ...(pack === 7004 && { fortId: lockFort(scene, type) }),
  };
}

function aimTarget({ perspective }: Scene['view'], { data, node, kind }: BattleFish, server: ServerMs): AimTarget {
  const world = kind === 'screen' ? torvaneAimPoint(data, server) : { x: node.x, y: node.y };
  return {
    key: `${data.id}:${data.generation}`,
    point: perspective.point(world),
    world,
    symbol: speciesSymbol(data.species),
  };
}

const lockFort = ({ view }: Scene, type: number): number | undefined =>
  (type ? pymNativeSpecialCannon(7004, type, 'lock') : pymNativeCannonSpec(7004, view.nativeState()))?.fortId;
