/*
 * Puts a target's node at a place and turns it in the manner its kind asks for.
 * PositionAndRotation looks up a class by the name in a table row: chooseStrategy picks the
 * formation's follower, which works out place and heading and hands them to setFaceVector, which
 * picks one of the classes here.
 */
import { director, type Node } from '../../../../../../hosted/engine';
import { JsUtil, registerClasses } from '../../framework/mvc';
import { tables } from '../../tables/TableProxy';
import type { Heading } from '../geometry/angles';
import { MoveSymbolComponent, SymbolComponent } from './SymbolComponent';

function place(node: Node, x: number, y: number, z: number): MoveSymbolComponent {
  const move = node.getComponent(MoveSymbolComponent)!;
  node.setPosition(x, y, z);
  // The setter copies the coordinates, so the stored place does not change along with the node.
  move.currentPosition = node.position;
  return move;
}

/** Looks where it swims. */
export const Normal3DFaceVector = class {
  static set(node: Node, x: number, y: number, z: number, rotation: Heading): void {
    place(node, x, y, z).currentRotation = rotation;
    const { eulerAngles } = node;
    // Tilt around x and z is kept; just the turn around y follows the heading.
    node.setRotationFromEuler(eulerAngles.x, rotation, eulerAngles.z);
  }
};

export const NoRotation3DFaceVector = class {
  static set(node: Node, x: number, y: number, z: number): void {
    place(node, x, y, z);
  }
};

/** Spins, wherever it swims. */
export const Rotation3DAxisYFaceVector = class {
  static set(node: Node, x: number, y: number, z: number, rotation: Heading): void {
    place(node, x, y, z).currentRotation = rotation;
    const { rotation: speed } = node.getComponent(SymbolComponent)!.getSymbolTableData();
    const { eulerAngles } = node;
    // Scaled by the frame's time, so the spin does not depend on the frame rate: a speed of 90 and
    // a deltaTime of 0.02 add 1.8 degrees. The heading is stored but not shown.
    node.setRotationFromEuler(eulerAngles.x, eulerAngles.y + speed * director.deltaTime, eulerAngles.z);
  }
};

// Tables refer to these classes by name, so a renamed one would no longer be found.
registerClasses({ Normal3DFaceVector, NoRotation3DFaceVector, Rotation3DAxisYFaceVector });

interface FaceVector {
  set(node: Node, x: number, y: number, z: number, rotation: Heading): void;
}
interface Follower {
  implement(node: Node): void;
}

/**
 * A missing row or an unknown class gives undefined, and the callers then leave the node as it is.
 */
const classOf = <Type>(row: { readonly className: string } | null) =>
  row ? (JsUtil.getClassByName(row.className) as unknown as Type | undefined) : undefined;

export const PositionAndRotation = {
  /** Puts a target where its team's formation wants it. Before its start it is nowhere. */
  chooseStrategy(node: Node, kind: number): void {
    const move = node.getComponent(MoveSymbolComponent)!;
    // pathIndex is rounded down, so -0.5 already counts as -1 and the target waits until it
    // reaches 0.
    if ((move.data.moveType === 0 ? move.pathIndex : move.currentTime) < 0) return;
    classOf<Follower>(tables().getSymbolNormalMoveStrategyTypeTableData(kind))?.implement(node);
  },

  setFaceVector(node: Node, x: number, y: number, z: number, rotation: Heading): void {
    const { faceVectorType } = node.getComponent(SymbolComponent)!.getSymbolTableData();
    classOf<FaceVector>(tables().getSymbolFaceVectorTypeTableData(faceVectorType))?.set(node, x, y, z, rotation);
  },
};
