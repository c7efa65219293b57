/*
 * Takes the game's exchange panel away from its own handlers and lets views decide what it shows.
 * A touch sends a request to the server but settles nothing; the answer comes back through
 * present, which writes the bank, changes the mode, then resets and locks the panel if it is
 * visible. Three flags carry the state between calls: visible, busy with a request, and bound to
 * an unsettled amount. Disposal closes the dialog for good and gives the replaced members back.
 */
import { requireValue } from '../../../../src/primitives';
import { wdPoints, type WdExchangeView } from '../../../../src/vosk/bridge';
import { engineOf, type ModuleRegistry } from '../../../vosk-page/modules';
import { replaceMember } from '../../../vosk-page/replace';
import type { PelkoEngine, StageNode, TouchEvent } from '../../hosted/engine';
import type { PelkoMain } from '../../hosted/game';
import type { CreditExchangePanel } from '../../hosted/interface';
import { exportOf } from '../../hosted/modules';
import { playSound } from '../../hosted/sound';
import type { ExchangeMode } from '../../renderer/PelkoDriver';
import { assignChanged, readExchange, showBank, switchOff } from './show-bank';

const TOUCH = 'touch-start';
const SECONDS = 0.1;
const WAITING = 'MSG.WAIT_EXCHANGING';

/** The game's own panel for changing coins into points, played by the authority. */
export interface PelkoExchangeDialog {
  /** Whether it keeps the player from firing. */
  blocked(): boolean;
  /**
   * Without a mode only the figures are refreshed. With 'open' or 'error', pendingPoints says that
   * this amount is still unsettled, so the player can't choose another.
   */
  present(view: WdExchangeView, mode?: ExchangeMode, pendingPoints?: string): void;
  dispose(): void;
}

/** `onChange` is called whenever the dialog may have begun or ceased to keep the player from firing. */
export function installPelkoExchangeUi(
  main: PelkoMain,
  registry: ModuleRegistry,
  onChange: () => void,
): PelkoExchangeDialog {
  const panel = main._guiSystem._creditExchange;
  const engine = engineOf<PelkoEngine>(registry);
  // Checked before anything is touched; the constructor relies on both buttons being there.
  requireValue(panel?._enterGameBtn && panel._exitGameBtn && engine?.Button, 'PELKO_EXCHANGE_UI_REQUIRED');
  const mask = exportOf(registry, 'GuisSystemView')?.BGMask;
  requireValue(mask, 'PELKO_EXCHANGE_MASK_REQUIRED');
  return new ExchangeDialog(main, registry, onChange, panel, mask, engine);
}

class ExchangeDialog implements PelkoExchangeDialog {
  private isClosed = false;
  private isVisible = false;
  /** A request is on its way. */
  private isBusy = false;
  /** A request's outcome isn't known: only the same amount can be asked for again. */
  private isRetry = false;
  private readonly buttons: readonly StageNode[];
  /**
   * Undo steps for the replaced members, run on disposal.
   */
  private readonly restores: readonly (() => void)[];

  constructor(
    private readonly main: PelkoMain,
    private readonly registry: ModuleRegistry,
    private readonly onChange: () => void,
    private readonly panel: CreditExchangePanel,
    private readonly mask: StageNode,
    private readonly engine: PelkoEngine,
  ) {
    const { _autoExchangeSencorZone: zone } = panel;
    this.buttons = [panel._enterGameBtn!, panel._exitGameBtn!];
    for (const button of this.buttons) {
      // Must come before the members are replaced below: off has to be given the game's own
      // function to find its listener.
      button.off(TOUCH, panel.infoBtnHandler, panel);
      button.on(TOUCH, this.press, this);
    }
    zone?.off(TOUCH, panel.autoExchangeBtnMouseHandler, panel);
    zone?.on(TOUCH, this.refuseAutomatic, this);
    // Calls that the game makes itself, by these names, now arrive here as well.
    this.restores = [
      replaceMember(panel, 'openOrClose', (isShown) => this.open(isShown)),
      replaceMember(panel, 'infoBtnHandler', this.press),
      replaceMember(panel, 'autoExchangeBtnMouseHandler', this.refuseAutomatic),
    ];
    switchOff(panel);
  }

  blocked(): boolean {
    // A request under way keeps the player from firing even when the panel is hidden.
    return this.isVisible || this.isBusy;
  }

  present(value: WdExchangeView, mode: ExchangeMode = 'sync', pendingPoints?: string): void {
    if (this.isClosed) return;
    const { main, panel } = this;
    // View and amount are both read before the first write, so bad input throws and leaves the
    // panel as it was.
    const shown = readExchange(value);
    const amount = pendingPoints === undefined ? undefined : Number(wdPoints(pendingPoints, true));
    showBank(main._model, this.registry, panel, shown);
    this.enterMode(mode, amount);
    if (this.isVisible) {
      // The reset comes first, so that the unsettled amount, the bank text and the lock are
      // applied on top of it.
      panel.reSetexChangePanel();
      if (this.isRetry) {
        panel._creditTx?.display(panel._exchange, 'right');
        panel._balanceTx?.displayWithStr(shown.bankText, 'right');
      }
      this.lock();
    }
    this.onChange();
  }

  private enterMode(mode: ExchangeMode, amount: number | undefined): void {
    const { _model: model, _guiSystem: gui } = this.main;
    const { panel } = this;
    switch (mode) {
      case 'pending':
        // Busy until 'complete' or 'error'; opening the panel doesn't end a request.
        this.isBusy = this.isRetry = true;
        assignChanged(model, { _onCreditExchange: false });
        break;
      case 'complete':
        this.isBusy = this.isRetry = false;
        panel._exchange = 0;
        assignChanged(model, { _onCreditExchange: true });
        gui.removeMessages?.([WAITING]);
        // Closed after the flags are cleared, so blocked is already false when open reports the
        // change.
        this.open(false);
        break;
      case 'error':
        this.isBusy = false;
        // An error that names an amount leaves the outcome unknown; one without it frees the
        // choice.
        this.isRetry = amount !== undefined;
        assignChanged(model, { _onCreditExchange: true });
        break;
      case 'open':
        this.isRetry = amount !== undefined;
        // A given amount, such as 25, is put back. Without one the field starts at 0, unless a
        // request is under way, whose figure stays.
        if (amount !== undefined || !this.isBusy) panel._exchange = amount ?? 0;
        gui._firstOpen = true;
        gui._openExchangePanel = false;
        this.open(true);
        break;
    }
  }

  private open(isShown: boolean): void {
    if (this.isClosed) return;
    const { panel, mask, engine } = this;
    const { node } = panel;
    this.isVisible = isShown;
    // An earlier opening or closing must not go on scaling the node against the new one.
    engine.Tween.stopAllByTarget(node);
    if (isShown) {
      // Adding the mask puts it last, so the panel is moved behind it in the list: of two
      // children, to index 1.
      node.parent?.addChild(mask);
      // Over the mask.
      const last = (node.parent?.children.length ?? 1) - 1;
      if (node.setSiblingIndex) node.setSiblingIndex(last);
      else node.siblingIndex = last;
      node.active = true;
      node.setScale(0, 0);
    } else mask.removeFromParent();
    const size = isShown ? 1 : 0;
    engine
      .tween(node)
      .to(SECONDS, { scale: { x: size, y: size } })
      .call(() => {
        // A callback that comes late, after the panel was turned the other way or closed for good,
        // does nothing.
        if (this.isClosed || this.isVisible !== isShown) return;
        if (isShown) this.lock();
        else node.active = false;
      })
      .start();
    // Called again at the end of present, so one view may report more than once.
    this.onChange();
  }

  /** Keeps the player from what would change a request that is under way. */
  private lock(): void {
    const { panel, engine, buttons, isBusy, isRetry } = this;
    // Both buttons rest while a request runs. With an unsettled amount they work, so that it can
    // be sent again.
    for (const button of buttons) {
      const control = button.getComponent(engine.Button);
      if (control) control.interactable = !isBusy;
    }
    // With nothing under way or unsettled, the amount buttons are left as the panel has them.
    if (!isBusy && !isRetry) return;
    panel._aryExchangeBtns.forEach((button, index) => {
      button.setMouseStatus(false);
      panel.removeOrAddListen(index, false);
    });
  }

  /**
   * An arrow function in a field keeps its this and stays one and the same function, which off
   * needs on disposal. Fields are set before the constructor's body runs, so it can be attached
   * there.
   */
  private readonly press = ({ currentTarget }: TouchEvent): void => {
    if (this.isClosed || this.isBusy) return;
    const { panel, main, registry } = this;
    playSound(registry, 'sounds/button');
    if (currentTarget === panel._exitGameBtn || currentTarget.name === 'exitBtn') {
      main._model.sendServer('fp.fpHandler.LeaveRoom', {});
      return;
    }
    // Throws for what isn't a whole number of points, before anything is sent.
    const points = wdPoints(String(panel._exchange));
    if (points === '0') this.open(false);
    else main._model.sendServer('fp.fpHandler.Exchange', { p: Number(points) });
  };

  private readonly refuseAutomatic = (): void => {
    if (this.isClosed) return;
    playSound(this.registry, 'sounds/button');
    switchOff(this.panel);
  };

  dispose(): void {
    if (this.isClosed) return;
    // Set first, so that touches, views and callbacks arriving from here on are ignored.
    this.isClosed = true;
    this.isVisible = this.isBusy = false;
    const { panel, mask, engine } = this;
    engine.Tween.stopAllByTarget(panel.node);
    mask.removeFromParent();
    // Done directly, since the stopped tween no longer gets to its callback.
    panel.node.active = false;
    for (const button of this.buttons) button.off(TOUCH, this.press, this);
    panel._autoExchangeSencorZone?.off(TOUCH, this.refuseAutomatic, this);
    for (const restore of this.restores) restore();
  }
}
