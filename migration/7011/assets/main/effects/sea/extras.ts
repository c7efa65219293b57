/*
 * Much of the game's art has decoration that costs time in each frame. The player may switch it off, and so does a device that
 * is too slow for it.
 */
import { Component, director, type Node } from '../../../../../../hosted/engine';
import { script } from '../../../../../../hosted/engine/script';
import { whileIn } from '../../battle/BattleProxy';
import { BaseProxy, RootMediator, type EventMap } from '../../framework/mvc';
import { SceneEnum } from '../../scene/events';
import { ExCtrlEvent, FPSEvent } from './events';
import { FPSModeEnum, FPSProxy } from './frame-rate';

const ENOUGH = 30;

/** The option menu's button for extra effects. */
export interface IExBattleOptionLayer {
  changeExImage(isOn: boolean, isSilent?: boolean): void;
}

export class ExCtrlProxy extends BaseProxy {
  static override readonly NAME = 'ExCtrlProxy';

  private isEnabled = false;
  private fps: number | undefined;
  private isOn = true;
  private button: IExBattleOptionLayer | undefined;

  get activity(): boolean {
    return this.isEnabled;
  }

  get isSwitchedOn(): boolean {
    return this.isOn;
  }

  enable(): void {
    this.isEnabled = true;
  }

  disable(): void {
    this.isEnabled = false;
  }

  canPerformEx(): boolean {
    return this.isOn && this.isExFpsAllowPlay();
  }

  isExFpsAllowPlay(): boolean {
    const mode = FPSProxy.getInstance().getMode();
    if (mode === FPSModeEnum.NORMAL) return this.fps !== undefined && this.fps >= ENOUGH;
    return mode === FPSModeEnum.HIGH;
  }

  /** The player's. A device that is too slow keeps it off. */
  onSwitchEx(): void {
    if (!this.isOn && !this.isExFpsAllowPlay()) return;
    this.isOn = !this.isOn;
    this.checkExEnable();
  }

  /** It stays off until the player switches it on again. */
  modifyAverageFPSComplete(fps: number): void {
    this.fps = fps;
    if (this.isOn && !this.isExFpsAllowPlay()) this.forceDisableEx();
  }

  forceDisableEx(): void {
    this.isOn = false;
    this.button?.changeExImage(false, true);
  }

  /** A new menu says what is on without a sound. */
  setExLayer(button: IExBattleOptionLayer): void {
    this.button = button;
    button.changeExImage(this.isOn, true);
  }

  /** The next menu's button may be there already when the last one's goes. */
  onExLayerDestroy(button = this.button): void {
    if (this.button === button) this.button = undefined;
  }

  checkExEnable(): void {
    this.button?.changeExImage(this.isOn);
  }

  setOptionExOn(): void {
    decoratedSea()?.openExtra();
  }

  setOptionExOff(): void {
    decoratedSea()?.closeExtra();
  }
}

export class ExCtrlMediator extends RootMediator {
  static override readonly NAME = 'ExCtrlMediator';

  override registerNotification(): EventMap {
    const extras = () => ExCtrlProxy.getInstance();
    return {
      // The switch is kept from one battle to the next.
      ...whileIn(SceneEnum.Battle, () => ({ enable: () => extras().enable(), disable() {} })),
      [ExCtrlEvent.SWITCH_EX]: () => extras().onSwitchEx(),
      [ExCtrlEvent.SET_OPTION_EX_ON]: () => extras().setOptionExOn(),
      [ExCtrlEvent.SET_OPTION_EX_OFF]: () => extras().setOptionExOff(),
      [FPSEvent.MODIFY_AVERAGE_FPS_COMPLETE]: (fps: number) => extras().modifyAverageFPSComplete(fps),
    };
  }
}

/** Marks a node that is decoration. */
export class ExComponent extends Component {}

const markedIn = (node: Node): Node[] => node.getComponentsInChildren(ExComponent).map((mark) => mark.node);

const show = (nodes: readonly Node[], isShown: boolean) => {
  for (const node of nodes) if (node.isValid) node.active = isShown;
};

/** On a piece of art: its decoration follows the switch. What belongs to others has none. */
export class ExManager extends Component {
  isOther = false;
  private marked: readonly Node[] | undefined;

  setIsOther(isOther: boolean): void {
    this.isOther = isOther;
  }

  /** After its tree has changed. */
  refreshExComponents(): void {
    this.marked = markedIn(this.node);
  }

  handleOther(): void {
    show((this.marked ??= markedIn(this.node)), false);
  }

  canPerformEx(): boolean {
    return ExCtrlProxy.getInstance().canPerformEx();
  }

  override update(): void {
    if (!this.isOther && this.marked?.length) show(this.marked, this.canPerformEx());
  }
}

/** Lets the decoration of a finished piece of art follow the switch from now on. */
export function followExtras(art: Node, isOther = false): ExManager {
  const manager = art.getComponent(ExManager) ?? art.addComponent(ExManager);
  manager.setIsOther(isOther);
  manager.refreshExComponents();
  if (isOther) manager.handleOther();
  else manager.update();
  return manager;
}

const FIRST_CHECK = 10;
const EVERY = 1;

/** The sea's own decoration. It doesn't flicker: its state holds for a while. */
export class FPSBackgroundComponent extends Component {
  private extras: readonly Node[] = [];

  override onLoad(): void {
    this.extras = markedIn(this.node);
    if (!this.extras.length) return;
    if (!ExCtrlProxy.getInstance().isSwitchedOn) this.closeExtra();
    this.schedule(this.follow, EVERY, Infinity, FIRST_CHECK);
  }

  private readonly follow = (): void => show(this.extras, ExCtrlProxy.getInstance().canPerformEx());

  openExtra(): void {
    show(this.extras, true);
  }

  closeExtra(): void {
    show(this.extras, false);
  }
}

const decoratedSea = () => director.getScene()?.getComponentInChildren(FPSBackgroundComponent);

script('Extras', { ExComponent, ExManager, FPSBackgroundComponent });
