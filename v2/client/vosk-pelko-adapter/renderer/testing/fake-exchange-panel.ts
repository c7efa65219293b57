/*
 * Builds a fake exchange panel out of SpaceNode objects, with spies where the game has handlers,
 * and hands its engine along as a member. Panel and engine share one Button class, so getComponent
 * finds the instance that each node was given.
 */
import { vi } from 'vitest';
import type { CreditExchangePanel } from '../../hosted/interface';
import { SpaceNode } from './SpaceNode';

class Button {
  interactable = true;
}

/** The game's panel for changing coins, and the engine that moves it: its tweens end at once. */
export function fakeExchangePanel() {
  const root = new SpaceNode('gui');
  const [node, enter, exit] = ['panel', 'enterBtn', 'exitBtn'].map(
    (name) => new SpaceNode(name, { x: 0, y: 0 }, [new Button()]),
  );
  root.addChild(node!);
  // The scale is set and the callback run while the chain is being built, so everything is done
  // before start is called and tests need no timers.
  const tween = (target: SpaceNode) => {
    const steps = {
      to: (_: number, { scale }: { scale: { x: number; y: number } }) => (target.setScale(scale.x, scale.y), steps),
      call: (callback: () => void) => (callback(), steps),
      start: () => steps,
    };
    return steps;
  };
  // No tween outlives its own chain, so there is nothing to stop.
  const engine = { Button, Tween: { stopAllByTarget() {} }, tween, find: (path: string) => new SpaceNode(path) };
  const panel = {
    node: node!,
    _enterGameBtn: enter!,
    _exitGameBtn: exit!,
    _autoExchangeSencorZone: new SpaceNode('automatic'),
    _aryExchangeBtns: [{ setMouseStatus: vi.fn() }],
    base: '',
    _balance: 0,
    _credit: 0,
    _exchange: 0,
    _changeAuto: true,
    removeOrAddListen: vi.fn(),
    openOrClose: vi.fn(),
    infoBtnHandler: vi.fn(),
    autoExchangeBtnMouseHandler: vi.fn(),
    changeAutoState: vi.fn(),
    reSetexChangePanel: vi.fn(),
    // Reads the enter button alone.
    isEnabled: () => enter!.getComponent(Button)!.interactable,
  };
  return Object.assign(panel as typeof panel & CreditExchangePanel, { engine });
}
