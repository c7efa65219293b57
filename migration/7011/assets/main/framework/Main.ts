/*
 * Starts the game from the first scene and leads it through loading, each step set off by the
 * notification that ends the one before. Main registers the mediator, whose start registers all
 * other parts. From the page's ON_INIT_DONE the way goes over the preload bundle, the tables,
 * batch 0, the connection and the server's login to batches 1 and 2, after which the page is told.
 * The bundles are loaded by a command; this code only decides when.
 */
import { Component } from '../../../../../hosted/engine';
import { script } from '../../../../../hosted/engine/script';
import { Facade } from '../../../../shared/mvc';
import { LoadResourceCommand } from '../assets/AssetsProxy';
import { AssetsEvent, BundleIndexEnum } from '../assets/events';
import { networkQualityService } from '../assets/network-quality';
import { WebEvent } from '../host/events';
import { REGISTRATIONS as REPORTS } from '../host/report-modules';
import { WebProxy } from '../host/WebProxy';
import { GameServerEvent } from '../protocol/events';
import { ConnectCommand } from '../protocol/GameServerMediator';
import { AdaptiveViewport } from '../util/CanvasUtil';
import '../util/i18n';
import { INSTALLATIONS, REGISTRATIONS } from './all-modules';
import { AppFacadeEvent } from './events';
import { followLifecycle } from './lifecycle';
import { registerModules } from './modules';
import { notify, RootMediator, type EventMap } from './mvc';

export class RootMain extends Component {}

/** Lies on the first scene, and starts the game. */
export class Main extends RootMain {
  override onLoad(): void {
    AdaptiveViewport.start();
    registerModules(REPORTS);
    const mediator = new MainMediator(this);
    // Comes before start, because registering the parts may already bring the page's answers, and
    // a mediator that isn't registered yet would miss them.
    Facade.getInstance().registerMediator(mediator);
    mediator.start();
  }
}

const load = (bundle: number) => notify(LoadResourceCommand.NAME, bundle);

/** The way from the page's answers to the first scene. */
export class MainMediator extends RootMediator {
  static override readonly NAME = 'MainMediator';

  /**
   * Takes the component as an argument, so it can't stand in a registration table, whose classes
   * are created without any.
   */
  constructor(readonly viewComponent: Main) {
    super();
  }

  /**
   * Looked up at each use, since this mediator is created before start registers the game's parts.
   */
  get webProxy(): WebProxy {
    return WebProxy.getInstance();
  }

  override registerNotification(): EventMap {
    return {
      [WebEvent.ON_INIT_DONE]: () => this.onWebInitDone(),
      [AssetsEvent.ON_TABLE_INJECTED]: () => load(BundleIndexEnum.batch_0),
      [AssetsEvent.ON_LOAD_BATCH_0_DONE]: () => notify(ConnectCommand.NAME),
      [GameServerEvent.ON_SC_LOGIN_DONE]: () => this.onServerLoginDone(),
      [AssetsEvent.ON_LOAD_BATCH_1_DONE]: () => load(BundleIndexEnum.batch_2),
      [AssetsEvent.ON_LOAD_BATCH_2_DONE]: () => this.onLoadBatch2Done(),
    };
  }

  start(): void {
    registerModules(REGISTRATIONS);
    followLifecycle();
    notify(AppFacadeEvent.REGISTER_DONE);
    // Listeners to REGISTER_DONE have finished by now, so none of them can count on what an
    // installation sets up.
    for (const install of Object.values(INSTALLATIONS)) install();
  }

  onWebInitDone(): void {
    networkQualityService.startProbe();
    this.webProxy.notifyGameLoadingStarted();
    load(BundleIndexEnum.preload);
  }

  /** Later logins find everything loaded. */
  private onServerLoginDone(): void {
    // The mediator stays registered and only drops this handler. A login after a reconnect
    // therefore doesn't begin the batches again.
    this.offEvent(GameServerEvent.ON_SC_LOGIN_DONE);
    load(BundleIndexEnum.batch_1);
  }

  onLoadBatch2Done(): void {
    this.offEvent(AssetsEvent.ON_LOAD_BATCH_2_DONE);
    this.webProxy.notifyGameResourcePhaseReady(2);
  }
}

script('Main', { Main, RootMain, MainMediator });
