import { BaseProxy, type EventMap } from '../framework/mvc';
import { ProtocolEvent } from '../protocol/events';
import { SceneEnum, SceneEvent, type SceneChange, type SceneValue } from '../scene/events';
import { SeatEvent } from './seats/events';

/** A part of the game that works while the player sits in a battle: it is shown, he is logged in, and all seats are set. */
export abstract class BattleProxy extends BaseProxy {
  protected _enable = false;
  protected _onLogin = false;
  protected _onInitDone = false;
  protected _activity = false;

  get activity(): boolean {
    return this._activity;
  }

  enable(): void {
    this._enable = true;
    this.check();
  }

  onLoginDone(): void {
    this._onLogin = true;
    this.check();
  }

  initAllSeatData(): void {
    this._onInitDone = true;
    this.check();
  }

  disable(): void {
    this.rest();
  }

  onLogoutDone(): void {
    this.rest();
  }

  /** It begins to work. */
  protected begin(): void {}
  /** It is to let go of all that belongs to this battle. Comes with every end, also where it never began. */
  protected end(): void {}
  /** What else it waits for: its layer, for one. Call `check` when that has changed. */
  protected get isReady(): boolean {
    return true;
  }

  protected check(): void {
    if (this._activity || !(this._enable && this._onLogin && this._onInitDone && this.isReady)) return;
    this._activity = true;
    this.begin();
  }

  private rest(): void {
    this._enable = this._onLogin = this._onInitDone = this._activity = false;
    this.end();
  }
}

interface Switched {
  enable(): void;
  disable(): void;
}

/** Switches a part on while one scene is shown. */
export const whileIn = (scene: SceneValue, part: () => Switched): EventMap => ({
  [SceneEvent.ON_CHANGE_DONE]: (change: SceneChange) => {
    if (change.length > 1 && change[1] === scene) part().enable();
  },
  [SceneEvent.ON_BEFORE_CHANGE]: (change: SceneChange) => {
    if (change.length > 1 && change[0] === scene) part().disable();
  },
});

/** All that tells a part of the battle when to work. */
export const whileInBattle = (part: () => BattleProxy): EventMap => ({
  ...whileIn(SceneEnum.Battle, part),
  [ProtocolEvent.ON_SET_SC_ROOM_LOGIN_DONE]: () => part().onLoginDone(),
  [ProtocolEvent.ON_SET_CS_ROOM_LOGOUT_DONE]: () => part().onLogoutDone(),
  [SeatEvent.INIT_ALL_SEAT_DATA_DONE]: () => part().initAllSeatData(),
});
