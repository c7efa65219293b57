import type { Node } from '../../../../../../hosted/engine';
import { registerClasses } from '../../framework/mvc';
import { SymbolNormalMoveStrategyTypeTableEnum as Kinds, type SymbolTableData } from '../../tables/records';
import { tables } from '../../tables/TableProxy';
import {
  getLengthByNumber,
  getPositionByRotationReturnPoint,
  getRotationByNumber,
  toRadians,
  type Heading,
  type Spot,
} from '../geometry/angles';
import { getSeed } from '../waves/seeded';
import { PositionAndRotation } from './facing';
import { SymbolPathUtil } from './paths';
import { MoveSymbolComponent, SymbolComponent } from './SymbolComponent';

const ORIGIN: Spot = { x: 0, y: 0 };
const TURN = 360;
/** Pictures of fish look a quarter to the side of where they swim. */
const SIDEWAYS = 271;

const plus = (one: Spot, other: Spot): Spot => ({ x: one.x + other.x, y: one.y + other.y });
const times = ({ x, y }: Spot, factor: number): Spot => ({ x: x * factor, y: y * factor });

/** What places a member of a team: its own place in the formation, and the way so far. */
function memberOf(component: SymbolComponent) {
  const data = component.getData();
  const leader = tables().getSymbolTableData(data.leaderSymbolID)!;
  const team = component.getSymbolTeamTableData()!;
  const slots = tables().getFormationTableData(team.formationType)?.objectArray ?? [ORIGIN];
  const space = { x: leader.spaceX * leader.scale, y: leader.spaceY * leader.scale };
  const slotAt = (index: number): Spot => {
    const { x, y } = slots[index % slots.length]!;
    return { x: x * space.x, y: y * space.y };
  };
  const angleOf = (index: number) => (TURN / data.totalCount) * index;
  return {
    data,
    team,
    space,
    row: component.getSymbolTableData(),
    slots,
    slot: slotAt(data.index),
    angleOf,
    /** On a circle as wide as the first place is far out. */
    circle: getPositionByRotationReturnPoint(angleOf(data.index), getLengthByNumber(ORIGIN, slotAt(0))),
  };
}

type Member = ReturnType<typeof memberOf>;

interface Step extends Member {
  /** Where its way begins, and where on it the member is. */
  readonly start: Spot;
  readonly point: Spot & { readonly rotation: Heading };
  readonly distance: number;
}

/** A class that tables can name. Formations of points place a member by its way's points. */
const follower = (placed: (step: Step) => { readonly at: Spot; readonly heading: Heading }) =>
  class {
    static implement(node: Node): void {
      const member = memberOf(node.getComponent(SymbolComponent)!);
      const { pathPointArray: points } = member.data;
      const point = points[Math.min(node.getComponent(MoveSymbolComponent)!.pathIndex, points.length - 1)];
      if (!point) return;
      const start = points[0]!;
      const { at, heading } = placed({ ...member, start, point, distance: getLengthByNumber(start, point) });
      PositionAndRotation.setFaceVector(node, at.x, 0, at.y, heading);
    }
  };

/** A circle around the way's start that grows as they swim. */
const spreadCircle = (shift: number) =>
  follower(({ start, distance, angleOf, data }) => {
    const angle = angleOf(data.index - shift);
    return { at: plus(start, getPositionByRotationReturnPoint(angle, distance)), heading: SIDEWAYS + angle };
  });

/** The formation itself grows from the way's start. */
const spreadFormation = () =>
  follower(({ start, distance, slot, space }) => ({
    at: plus(start, times(slot, distance / space.x / 2)),
    heading: SIDEWAYS + getRotationByNumber(ORIGIN, slot),
  }));

const FollowDiffusionCircle = spreadCircle(0);
const FollowLineCircle = spreadCircle(0);
const ImitateDiffusionCircle = spreadCircle(1);
const FollowDiffusionGeneral = spreadFormation();
const ImitateDiffusionGeneral = spreadFormation();
const FollowLineGeneral = follower(({ point, slot }) => ({
  at: { x: point.x, y: point.y + slot.y },
  heading: point.rotation,
}));
const ImitateLineGeneral = follower(({ point, slot }) => ({ at: plus(point, slot), heading: point.rotation }));
const ImitateLineCircle = follower(({ point, circle }) => ({ at: plus(point, circle), heading: point.rotation }));

/** Each bobs in a time of its own, the same on all clients. */
function wobble(speed: number, amplitude: number, scale: number, time: number, sn: number): number {
  if (!speed || !amplitude) return 0;
  const seed = getSeed(sn);
  return Math.sin(toRadians(((time / 10) * speed + seed) % TURN)) * (seed % (amplitude * scale));
}

/** Along a way in the sea, with heights. */
class FollowLineGeneral3D {
  static implement(node: Node): void {
    const { data, row, team, slot } = memberOf(node.getComponent(SymbolComponent)!);
    const move = node.getComponent(MoveSymbolComponent)!;
    const { at, heading } = wayAt(move);
    const turned = toRadians(heading);
    const x = slot.y * Math.cos(turned) - slot.x * Math.sin(turned);
    const z = slot.y * Math.sin(turned) + slot.x * Math.cos(turned);
    const bob = (speed: number, amplitude: number) => wobble(speed, amplitude, row.scale, move.currentTime, data.sn);
    PositionAndRotation.setFaceVector(
      node,
      at.x - (x + bob(row.offsetSpeedX, row.offsetX)),
      team.startY + bob(row.offsetSpeedY, row.offsetY),
      at.y + z + bob(row.offsetSpeedZ, row.offsetZ),
      heading,
    );
  }
}

function wayAt({ data, pathIndex, currentTime, maxTime }: MoveSymbolComponent): { at: Spot; heading: Heading } {
  if (data.moveType === 0) {
    const point = data.pathPointArray[Math.min(pathIndex, data.pathPointArray.length - 1)]!;
    return { at: point, heading: point.rotation };
  }
  const share = Math.min(1, currentTime / maxTime);
  return {
    at: SymbolPathUtil.getBezierPoint(share, data.symbolPathEntityID),
    heading: SymbolPathUtil.calculateRotation(share, data.symbolPathEntityID),
  };
}

registerClasses({
  FollowDiffusionCircle,
  FollowDiffusionGeneral,
  FollowLineCircle,
  FollowLineGeneral,
  FollowLineGeneral3D,
  ImitateDiffusionCircle,
  ImitateDiffusionGeneral,
  ImitateLineCircle,
  ImitateLineGeneral,
});

const ownSpace = ({ spaceX, scale }: SymbolTableData) => spaceX * scale;

/** How far along their way members of a formation begin: ahead of their leader, or behind. */
export function formationInitIndex(kind: number, component: SymbolComponent): number {
  if (kind !== Kinds.FollowLineCircle && kind !== Kinds.FollowLineGeneral3D) return 0;
  const { data, row, slots, space, circle } = memberOf(component);
  if (kind === Kinds.FollowLineCircle) return (ownSpace(row) * circle.x) / space.x;
  return ownSpace(row) * slots[data.index % slots.length]!.x;
}
