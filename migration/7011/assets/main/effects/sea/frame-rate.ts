import { whileIn } from '../../battle/BattleProxy';
import { BaseProxy, notify, RootMediator, type EventMap } from '../../framework/mvc';
import { SceneEnum, SceneEvent } from '../../scene/events';
import { FPSEvent } from './events';

/** How much decoration the game may show: as much as the frame rate allows, none, or all. */
export const FPSModeEnum = { NORMAL: 0, LOW: 1, HIGH: 2 } as const;
export type FPSMode = (typeof FPSModeEnum)[keyof typeof FPSModeEnum];

const EVERY = 1;
/** A frame that took so long: the page wasn't seen meanwhile. */
const AWAY = 1;

/** Measures how many frames a second the battle has. */
export class FPSProxy extends BaseProxy {
  static override readonly NAME = 'FPSProxy';

  private mode: FPSMode = FPSModeEnum.NORMAL;
  private frames = 0;
  private seconds = 0;
  private slowest = 0;

  getMode(): FPSMode {
    return this.mode;
  }

  setMode(mode: FPSMode): void {
    this.mode = mode;
  }

  init(): void {
    this.reset();
  }

  reset(): void {
    this.frames = this.seconds = this.slowest = 0;
  }

  update(seconds: number): void {
    if (seconds >= AWAY) return this.reset();
    this.frames++;
    this.seconds += seconds;
    this.slowest = Math.max(this.slowest, seconds);
    if (this.seconds < EVERY) return;
    const [average, least] = [this.frames / this.seconds, 1 / this.slowest];
    this.reset();
    notify(FPSEvent.MODIFY_FPS_COMPLETE, least);
    notify(FPSEvent.MODIFY_AVERAGE_FPS_COMPLETE, average);
  }
}

export class FPSMediator extends RootMediator {
  static override readonly NAME = 'FPSMediator';
  private inBattle = false;

  override registerNotification(): EventMap {
    const turn = (inBattle: boolean) => () => {
      this.inBattle = inBattle;
      FPSProxy.getInstance().reset();
    };
    return {
      ...whileIn(SceneEnum.Battle, () => ({ enable: turn(true), disable: turn(false) })),
      [SceneEvent.ENTER_BATTLE_FRAME]: (seconds: number) => {
        if (this.inBattle) FPSProxy.getInstance().update(seconds);
      },
    };
  }
}
