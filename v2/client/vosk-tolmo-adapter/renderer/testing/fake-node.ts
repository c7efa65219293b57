/*
 * Makes a bare engine node for tests that keeps its place and validity and finds neither children
 * nor components.
 */
import type { EngineNode } from '../../../vosk-page/game-engine';

export function fakeNode(): EngineNode {
  const node = {
    name: '',
    active: true,
    angle: 0,
    parent: null,
    children: [],
    isValid: true,
    position: { x: 0, y: 0 },
    setPosition(x: number, y: number) {
      // A new object each time, so a position read earlier doesn't change.
      node.position = { x, y };
    },
    addChild() {},
    getChildByName: () => null,
    getComponent: () => null,
    destroy() {
      node.isValid = false;
    },
  };
  return node;
}
