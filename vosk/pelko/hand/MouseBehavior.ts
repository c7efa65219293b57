import { Node, type NodeTouch } from '../../../hosted/engine';
import type { MouseBehavior as HostedMouse } from '../../../v2/client/vosk-pelko-adapter/hosted/logic';
import * as hands from '../../../v2/src/hand/hand';
import type { PelkoModel } from '../room/PelkoModel';
import type { Stage } from '../room/Stage';
import type { GameLogic } from './GameLogic';

const { TOUCH_START, TOUCH_MOVE, TOUCH_END, TOUCH_CANCEL, MOUSE_MOVE } = Node.EventType;
const LONG_PRESS_MS = 250;

/** The player's finger on the sea, and the shots that it fires. */
export class MouseBehavior implements HostedMouse {
  _autoShoot = false;
  _leaveClick = false;
  _block = false;
  readonly _drillblock = false;
  /** Called when the player wants a shot and has no credit for it. */
  onPoor: () => void = () => {};
  private credit = 0;
  private pressedAt = 0;

  constructor(
    { touch }: Stage,
    private readonly model: PelkoModel,
    private readonly logic: GameLogic,
  ) {
    const { hand } = logic;
    touch.on(TOUCH_START, ({ pointerId, point }: NodeTouch) => {
      const now = performance.now();
      if (!hands.press(hand, pointerId, point.clone(), now)) return;
      this.pressedAt = now;
      logic.choose(hand.point);
      this.fire();
    });
    for (const type of [TOUCH_MOVE, MOUSE_MOVE]) {
      touch.on(type, ({ pointerId, point }: NodeTouch) => hands.move(hand, pointerId, point.clone()));
    }
    for (const type of [TOUCH_END, TOUCH_CANCEL]) {
      touch.on(type, ({ pointerId }: NodeTouch) => hands.lift(hand, pointerId));
    }
  }

  get _strMouse2dAction(): 'down' | 'up' {
    return this.logic.hand.finger === undefined ? 'up' : 'down';
  }

  get _flagLongpress(): boolean {
    return this._strMouse2dAction === 'down' && performance.now() - this.pressedAt >= LONG_PRESS_MS;
  }

  /** 0 while the player can't pay for a shot, or mustn't fire. */
  setCreditToClickArea(credit: number): void {
    this.credit = credit;
  }

  blockALL(): void {
    this._block = true;
    this.resetClickStatus();
  }

  unBlockALL(): void {
    this._block = false;
  }

  resetClickStatus(): void {
    hands.letGo(this.logic.hand);
  }

  /** A finger that rests fires on by itself. */
  reStartAutoShoot(): void {}

  /** Once a frame. */
  step(): void {
    hands.wake(this.logic.hand, performance.now());
    this.fire();
  }

  /** Asks for a shot if the player wants one. The page around the game knows when the cannon is ready. */
  private fire(): void {
    const { model, logic } = this;
    const wanted = this._block ? undefined : logic.wanted;
    if (!wanted) return;
    if (this.credit <= 0) return this.onPoor();
    const { x, y } = wanted.at;
    const w = model._weaponLevel;
    const si = { x, y, a: `0_${w}_0_0`, d: false };
    const shot = { w, s: model._playerTableId, si, ...(wanted.fish && { l: wanted.fish.id }) };
    const now = performance.now();
    if (model.sendServer('fp.fpHandler.Shoot', shot) === true) hands.fired(logic.hand, now, 0);
    else hands.hold(logic.hand, now);
  }
}
