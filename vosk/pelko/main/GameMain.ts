import { assetManager, Component, Director, director } from '../../../hosted/engine';
import type { PelkoMain } from '../../../v2/client/vosk-pelko-adapter/hosted/game';
import { loadPelkoArt } from '../art';
import { EffectView } from '../effects/EffectView';
import { GameLogic } from '../hand/GameLogic';
import { GuiSystem } from '../hud/GuiSystem';
import { PelkoModel } from '../room/PelkoModel';
import { FishGameConnectBase } from '../room/services';
import { SoundsManager } from '../room/sounds';
import { Stage } from '../room/Stage';
import { util } from '../room/util';
import { Background } from '../sea/Background';
import { FishView } from '../sea/FishView';
import { Cannons } from '../seats/Cannons';
import { BulletSystem } from '../shots/BulletSystem';
import { MESSAGES } from './messages';

type Status = 'calm' | 'frozen' | 'boss';
type Messages = Readonly<Record<number, (main: Fish1GameMain, payload: never) => void>>;

/** The game. The page around it tells it what happens in the room, and takes what the player wants to do. */
export class Fish1GameMain extends Component implements PelkoMain {
  stage!: Stage;
  _model!: PelkoModel;
  _fishSystem!: FishView;
  _bulletSystem!: BulletSystem;
  _guiSystem!: GuiSystem;
  _gameLogic!: GameLogic;
  _aniEffectViewSystem!: EffectView;
  private background!: Background;
  private isReady = false;
  private hasStatus = false;

  override onLoad(): void {
    loadPelkoArt()
      .then(() => {
        if (!this.isValid) return;
        this.build();
        void assetManager.loadLateImages();
      })
      .catch((error: unknown) => reportError(error))
      // Where nothing could be built, the page around the game sees so and tells the player.
      .then(() => this.isValid && this.initGameSystemReady());
  }

  private build(): void {
    const connection = new FishGameConnectBase();
    const stage = (this.stage = new Stage(this.node));
    const later = (seconds: number, work: () => void) => this.scheduleOnce(work, seconds);
    SoundsManager.getInstance().begin(this.node);
    this.background = new Background(stage);
    const model = (this._model = new PelkoModel(
      (code, payload) => (MESSAGES as Messages)[code]?.(this, payload),
      (route, data) => connection.sendServer(route, data),
      // Through the object: the page around the game has put itself around it.
      (name, values) => this._gameLogic?.processModelData(name, values),
    ));
    const cannons = new Cannons(stage, model);
    this._fishSystem = new FishView(stage);
    this._bulletSystem = new BulletSystem(stage, model, cannons);
    this._gameLogic = new GameLogic(stage, model, this._fishSystem, (name) => this.show(name));
    this._aniEffectViewSystem = new EffectView(stage, model, this._fishSystem, cannons, later, (seat, amount) =>
      this._guiSystem.keepPrize(seat, amount),
    );
    this._guiSystem = new GuiSystem(stage, model, this._gameLogic, cannons, () => util.general.exit());
    this._gameLogic._mouseBehavior.onPoor = () => {
      if (model._credit >= model.cost) return;
      this._guiSystem.stopFire();
      // Where the room has a bank, the page around the game opens it.
      const hasBank = model.sendServer('fp.fpHandler.GetBalance', {});
      if (!hasBank) this._guiSystem.refuse('INSUFFICIENT_COINS');
    };
    director.on(Director.EVENT_PAUSE, () => this._guiSystem.stopFire());
    this.isReady = true;
  }

  /** All systems stand. The page around the game goes on from here. */
  initGameSystemReady(): void {}

  setLocalDebugMode(_isOn: boolean): void {}

  playSound(): void {
    if (this.isReady) SoundsManager.getInstance().playMusic('music');
  }

  handleVisibilityChangeHide(): void {}
  handleVisibilityChangeShow(): void {}

  override unscheduleAllCallbacks(): void {
    super.unscheduleAllCallbacks();
    this.isReady = false;
  }

  override update(seconds: number): void {
    if (!this.isReady || this._model._playerTableId < 0) return;
    // By name, in this order: the page around the game takes part in each of them.
    this._fishSystem.updateFish();
    this._fishSystem.renderFish(seconds);
    this._bulletSystem.updateAction(seconds);
    this._bulletSystem.removeBullets();
    this._model.playerUsePropTimer(seconds);
    this._gameLogic._mouseBehavior.step();
    this._guiSystem.step();
    this.aim();
  }

  /** The player's cannon follows his finger, or the fish that he has locked. */
  private aim(): void {
    const { _model: model, _gameLogic: logic } = this;
    const { x, y } = logic.aimedAt;
    this._guiSystem._cannonGuiCenter.rotationCannon(model._playerTableId, x, y);
  }

  // ── What the model's changes show ──────────────────────────────────────────────────────────────────────────────

  private show(name: string): void {
    const { _model: model, _guiSystem: gui } = this;
    if (!gui) return;
    if (name === '_aryRoomInfo') gui.seat();
    if (name === '_weaponLevel' && model._playerTableId >= 0) {
      gui._cannonGuiCenter.setLevel(model._playerTableId, model._weaponLevel);
      gui.showBars();
    }
    if (name === '_aryScorePool') gui.showBars();
    if (name === '_inGameMessage' && model._inGameMessage.msg) gui.refuse(model._inGameMessage.msg);
    if (name === '_useCrazyProp') gui._cannonGuiCenter.rage(model._useCrazyProp.index, model._useCrazyProp.open);
  }

  /** What a seat has now, and the cannon that it has fired. */
  pay(seat: number, credit: number, weaponLevel?: number): void {
    const { _model: model } = this;
    const player = model._aryRoomInfo[seat];
    if (!player) return;
    if (model.isOwn(seat)) model._credit = credit;
    const level = weaponLevel ?? player.weaponLevel;
    Object.assign(player, { credit, weaponLevel: level });
    this._guiSystem.showBars();
  }

  setStatus(status: Status, since: number): void {
    this._fishSystem.freeze(status === 'frozen' ? since : undefined);
    if (status === 'boss') this._fishSystem.fear();
    this.background.isFrozen = status === 'frozen';
    this.background.show(status === 'boss', this.hasStatus);
    this.hasStatus = true;
    SoundsManager.getInstance().playMusic(status === 'boss' ? 'bossMusic' : 'music');
  }
}
