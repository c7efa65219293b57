import { Node, type NodeTouch } from '../../../hosted/engine';
import type { MouseBehavior as HostedMouse } from '../../../v2/client/vosk-pelko-adapter/hosted/logic';
import type { Point } from '../../../v2/src/records/geometry';
import type { PelkoModel } from '../room/PelkoModel';
import type { Stage } from '../room/Stage';
import type { GameLogic } from './GameLogic';

const { TOUCH_START, TOUCH_MOVE, TOUCH_END, TOUCH_CANCEL, MOUSE_MOVE } = Node.EventType;
/** How often the cannon tries to fire. The page around the game knows when it may. */
const TRIES_EVERY = 0.03;
const LONG_PRESS = 0.25;
/** Each press fires, however short it is: as soon as the cannon is ready, if that isn't later than this. */
const PRESS_COUNTS = 0.5;

/** The player's finger on the sea, and the shots that it fires. */
export class MouseBehavior implements HostedMouse {
  /** Where it points to on the screen. */
  point: Point = { x: 0, y: 0 };
  _autoShoot = false;
  _strMouse2dAction: 'down' | 'up' = 'up';
  _leaveClick = false;
  _block = false;
  readonly _drillblock = false;
  onPoor: () => void = () => {};
  private credit = 0;
  private pointerId: number | undefined;
  private heldFor = 0;
  private waits = 0;
  /** How long the last press still waits for its shot. */
  private owes = 0;

  constructor(
    { touch }: Stage,
    private readonly model: PelkoModel,
    private readonly logic: GameLogic,
  ) {
    touch.on(TOUCH_START, (event: NodeTouch) => {
      // A second finger changes nothing.
      if (this.isDown) return;
      this.pointerId = event.pointerId;
      this._strMouse2dAction = 'down';
      this.heldFor = this.waits = 0;
      this.point = event.point.clone();
      logic.choose(this.point);
      if (!this._block && this.credit <= 0) this.onPoor();
      this.owes = PRESS_COUNTS;
      this.step(0);
    });
    const follow = (event: NodeTouch) => {
      if (!this.isDown || event.pointerId === this.pointerId) this.point = event.point.clone();
    };
    const release = (event: NodeTouch) => {
      if (event.pointerId === this.pointerId) this.letGo();
    };
    touch.on(TOUCH_MOVE, follow);
    touch.on(MOUSE_MOVE, follow);
    touch.on(TOUCH_END, release);
    touch.on(TOUCH_CANCEL, release);
  }

  private get isDown(): boolean {
    return this._strMouse2dAction === 'down';
  }

  get _flagLongpress(): boolean {
    return this.heldFor >= LONG_PRESS;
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

  private letGo(): void {
    this._strMouse2dAction = 'up';
    this.pointerId = undefined;
  }

  resetClickStatus(): void {
    this.letGo();
    this.owes = 0;
  }

  reStartAutoShoot(): void {
    this.waits = 0;
  }

  /** Once a frame. */
  step(seconds: number): void {
    if (this.isDown) this.heldFor += seconds;
    this.waits -= seconds;
    const isAsked = this.isDown || this.owes > 0;
    // Only now: it may have been a long frame.
    this.owes -= seconds;
    if (!(isAsked || this.logic._autoShootStatus) || this._block || this.credit <= 0 || this.waits > 0) return;
    this.waits = TRIES_EVERY;
    if (this.fire(isAsked)) this.owes = 0;
  }

  /** Whether the shot was asked for: the cannon may not be ready. */
  private fire(isAsked: boolean): boolean {
    const { model, logic } = this;
    const target = logic.target();
    // By itself the cannon fires at fish alone.
    if (!target && !isAsked) return false;
    const { x, y } = target?.at ?? this.point;
    const w = model._weaponLevel;
    const si = { x, y, a: `0_${w}_0_0`, d: false };
    const shot = { w, s: model._playerTableId, si, ...(target && { l: target.id }) };
    return model.sendServer('fp.fpHandler.Shoot', shot) === true;
  }
}
