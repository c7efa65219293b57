/*
 * Holds what the page has told and carries calls both ways. Outgoing calls go through `getWebFun`,
 * which finds a global function by its name. Incoming ones arrive at the `on...` methods, and
 * those that keep an answer store it before they notify, so that a listener reading this proxy
 * finds the new value. Five answers are needed before `checkInit` announces that the start is
 * complete. A layout must be given to `initWebAPIStrategy` before `init`, since without one no
 * answers are asked for.
 */
import { device } from '../../../../../hosted/engine';
import { script } from '../../../../../hosted/engine/script';
import { BaseProxy, notify } from '../framework/mvc';
import { WebEvent } from './events';
import type { WebAPI } from './layouts';
import type { DrawerWebData, GameDataWebData, InitTicketWebData, ServerInfoWebData, UserInfoWebData } from './records';

/** The page around the game: it is asked by name, and answers whenever it likes. */
export class WebProxy extends BaseProxy {
  static override readonly NAME: string = 'WebProxy';

  isSetConfigDone = false;
  soundEnable = true;
  initTicketWebData: InitTicketWebData | undefined;
  userInfoWebData: UserInfoWebData | undefined;
  serverInfoWebData: ServerInfoWebData | undefined;
  gameDataWebData: GameDataWebData | undefined;
  drawerWebDataArray: readonly DrawerWebData[] = [];
  version: string | undefined;
  isNotifyWebGameLoadingStarted = false;
  private layout: WebAPI | undefined;

  initWebAPIStrategy(layout: WebAPI): void {
    this.layout = layout;
  }

  init(): void {
    this.layout?.init();
    // `document` is optional here, so `init` also runs where there is none.
    globalThis.document?.addEventListener('fullscreenchange', () =>
      this.onFullScreenChange(document.fullscreenElement !== null),
    );
  }

  /** Only a phone is too small for the browser's bars. A page may not let the game. */
  setFullScreen(): void {
    // Browsers refuse by a rejected promise, for instance without a gesture of the player, and the
    // empty `catch` keeps that from surfacing as an unhandled rejection. Where the method doesn't
    // exist, nothing is called.
    if (device.isMobile && !document.fullscreenElement) document.documentElement.requestFullscreen?.().catch(() => {});
  }

  // ── What the game asks of the page ─────────────────────────────────────────────────────────────────────────────────

  getWebObj(name: string): unknown {
    return (globalThis as Record<string, unknown>)[name];
  }

  /** A page without that function isn't asked. */
  getWebFun(name: string, ...given: readonly unknown[]): void {
    const call = this.getWebObj(name);
    // A wish without a payload calls the page's function with no argument at all. `null`, `0` and
    // `false` are kept.
    const known = given.filter((argument) => argument !== undefined);
    if (typeof call === 'function') call.apply(globalThis, known);
  }

  writeLog(text: string): void {
    this.getWebFun('writeLog', text);
  }

  notifyGameResourcePhaseReady(phase: number): void {
    this.getWebFun('notifyGameResourcePhaseReady', phase);
  }

  notifyGameLoadingStarted(): void {
    if (this.isNotifyWebGameLoadingStarted) return;
    // Set before the call, so a page that leads back here at once isn't told twice.
    this.isNotifyWebGameLoadingStarted = true;
    this.getWebFun('notifyGameLoadingStarted');
  }

  /** Where the game's files lie. */
  getResPath(): string {
    return this.serverInfoWebData?.gameHost ?? '';
  }

  // ── What the page tells ────────────────────────────────────────────────────────────────────────────────────────────

  onInitTicket(ticket: InitTicketWebData): void {
    this.initTicketWebData = ticket;
    notify(WebEvent.ON_GET_INIT_TICKET_DONE, ticket);
    this.checkInit();
  }

  /**
   * A renewed ticket takes the place of the first without `checkInit`, so it doesn't complete the
   * start by itself. Listeners get no payload and have to read `initTicketWebData`.
   */
  onUpdateTicket(ticket: InitTicketWebData): void {
    this.initTicketWebData = ticket;
    notify(WebEvent.ON_GET_NEW_TICKET_DONE);
  }

  onUserInfo(info: UserInfoWebData): void {
    this.userInfoWebData = info;
    notify(WebEvent.ON_GET_USER_INFO_DONE, info);
    this.checkInit();
  }

  onServerInfo(info: ServerInfoWebData): void {
    this.serverInfoWebData = info;
    notify(WebEvent.ON_GET_SERVER_INFO_DONE, info);
    this.checkInit();
  }

  onGameData(data: GameDataWebData): void {
    this.gameDataWebData = data;
    notify(WebEvent.ON_GET_GAME_DATA_DONE, data);
    this.checkInit();
  }

  onGetUIVersion({ gameVersion }: { readonly gameVersion: string }): void {
    this.version = gameVersion;
    notify(WebEvent.ON_GET_VERSION_DONE, gameVersion);
    this.checkInit();
  }

  /**
   * The answers may come in whatever order: with four there and the version still `undefined`,
   * this returns and waits for the next. Only `undefined` counts as missing.
   */
  private checkInit(): void {
    const { initTicketWebData, userInfoWebData, serverInfoWebData, gameDataWebData, version } = this;
    const answers = [initTicketWebData, userInfoWebData, serverInfoWebData, gameDataWebData, version];
    if (this.isSetConfigDone || answers.includes(undefined)) return;
    // Set before notifying, so an answer that comes during the notification, or is repeated later,
    // doesn't announce the start again.
    this.isSetConfigDone = true;
    notify(WebEvent.ON_INIT_DONE);
  }

  onSetTransferAmount(amount: unknown): void {
    notify(WebEvent.ON_GET_TRANSFER_AMOUNT_DATA_DONE, amount);
  }

  onTransferAmountCompleted(result: unknown): void {
    notify(WebEvent.ON_GET_TRANSFER_AMOUNT_COMPLETED_DONE, result);
  }

  onFullScreenChange(isFull: unknown): void {
    notify(WebEvent.ON_GET_FULL_SCREEN_CHANGE_DONE, isFull);
  }

  /**
   * `soundEnable` is left alone here. It changes in `onSoundSwitched`, once the switch has been
   * made.
   */
  onCloseSound(isOn: boolean): void {
    notify(WebEvent.ON_SET_SOUND_ENABLE, isOn);
  }

  /** Whoever has switched it: the page, or the player in the game. */
  onSoundSwitched(isOn: boolean): void {
    this.soundEnable = isOn;
  }

  isSoundOff(): boolean {
    return !this.soundEnable;
  }

  onSendDrawerData(entries: readonly DrawerWebData[]): void {
    this.drawerWebDataArray = entries;
    notify(WebEvent.ON_GET_DRAWER_DATA_DONE, entries);
  }
}

script('WebProxy', { WebProxy });
