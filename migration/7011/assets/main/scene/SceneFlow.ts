import { Component, tween, UIOpacity, type Node } from '../../../../../hosted/engine';
import { script } from '../../../../../hosted/engine/script';
import { notify } from '../framework/mvc';
import { AdaptiveViewport } from '../util/CanvasUtil';
import { TolmoUtil } from '../util/TolmoUtil';
import { SceneEnum, SceneEvent, ScenePrefabEnum, type SceneName, type SceneValue } from './events';
import { readiness } from './readiness';

/** Lies on a view that leaves with an effect. */
export abstract class SceneTransitionComponent extends Component {
  /** Calls back when the view is gone from sight. */
  abstract playLeave(done: () => void): void;
}

const FADE_SECONDS = 0.4;

/** Lets the next view shine through. */
export class ViewFadeComponent extends SceneTransitionComponent {
  override playLeave(done: () => void): void {
    const opacity = this.node.getComponent(UIOpacity) ?? this.node.addComponent(UIOpacity);
    tween(opacity).to(FADE_SECONDS, { opacity: 0 }).call(done).start();
  }
}

const nameOf = (scene: SceneValue) =>
  (Object.keys(SceneEnum) as SceneName[]).find((name) => SceneEnum[name] === scene) as keyof typeof ScenePrefabEnum;

/** Shows one scene at a time and decides when to go on to the next. Each scene is a prefab below one node. */
export abstract class SceneFlow {
  currentScene: SceneValue = SceneEnum.Main;
  previouslyScene: SceneValue = SceneEnum.Main;
  nextScene: SceneValue = SceneEnum.Main;
  isLoading = false;
  currentSceneView: Node | undefined;
  readonly ready = readiness();
  /** Where the views hang. */
  root: Node | undefined;
  /** Where those parts of theirs hang that have a depth. */
  stageRoot: Node | undefined;
  private readonly stages = new WeakMap<Node, Node>();

  /** The transition that is shown after a room has been left. */
  protected abstract readonly afterBattle: SceneValue;

  loadScene(next: SceneValue): void {
    if (this.isLoading || next === this.currentScene) return;
    this.nextScene = next;
    this.isLoading = true;
    notify(SceneEvent.ON_BEFORE_CHANGE, [this.currentScene, next]);
    this.change(next);
  }

  protected change(next: SceneValue): void {
    const leaving = this.currentSceneView;
    this.enter(next);
    this.leave(leaving);
    this.complete();
  }

  protected leave(view: Node | undefined): void {
    if (!view) return;
    this.stages.get(view)?.destroy();
    view.destroy();
  }

  protected enter(next: SceneValue, index?: number): void {
    const view = TolmoUtil.createPrefabNode(ScenePrefabEnum[nameOf(next)]);
    const stage = view?.getChildByName('Stage3D');
    if (view) {
      // What lies on the screen may look for the sea as soon as it is there.
      if (stage) this.stageRoot?.addChild(stage);
      if (stage) this.stages.set(view, stage);
      view.active = true;
      this.root?.insertChild(view, index ?? this.root.children.length);
      AdaptiveViewport.register(view);
    }
    this.currentSceneView = view;
    this.previouslyScene = this.currentScene;
    this.currentScene = next;
  }

  protected complete(): void {
    this.isLoading = false;
    notify(SceneEvent.ON_CHANGE_DONE, [this.previouslyScene, this.currentScene]);
    // What has arrived during the change.
    this.check();
  }

  /** Goes on where all is there that a next scene waits for. */
  check(): void {
    this.checkCanGoToBattle();
    this.checkAfterBattle();
    this.checkCanGoToLobby();
  }

  checkCanGoToLobby(): void {
    const { lobby } = this.ready;
    const isReady = lobby.isSCUserInfoDone && lobby.isLobbyResourceDone;
    if (this.isLoading || this.currentScene === SceneEnum.Lobby || !isReady || !this.mayEnterLobby) return;
    lobby.isSCUserInfoDone = false;
    this.loadScene(SceneEnum.Lobby);
  }

  protected get mayEnterLobby(): boolean {
    return this.currentScene !== SceneEnum.Battle;
  }

  checkCanGoToBattle(): void {
    const { battle } = this.ready;
    if (this.isLoading || this.currentScene === SceneEnum.Battle) return;
    if (!battle.isBattleResourceDone || !battle.isSCRoomLogin) return;
    battle.isSCRoomLogin = false;
    this.loadScene(SceneEnum.Battle);
  }

  protected checkAfterBattle(): void {
    const { toLobby } = this.ready;
    if (this.isLoading || this.currentScene !== SceneEnum.Battle || !toLobby.isCSRoomLogout) return;
    toLobby.isCSRoomLogout = false;
    this.loadScene(this.afterBattle);
  }
}

/** Through the lobby into each battle and back, for flat games and for those with a stage of models. */
export class NormalSceneFlow extends SceneFlow {
  protected override readonly afterBattle = SceneEnum.TransitionsB2L;

  override check(): void {
    const { toBattle } = this.ready;
    if (!this.isLoading && toBattle.isCSQuickRoomLogin && this.currentScene === SceneEnum.Lobby) {
      toBattle.isCSQuickRoomLogin = false;
      return this.loadScene(SceneEnum.TransitionsL2B);
    }
    super.check();
  }
}

export class Normal3DSceneFlow extends NormalSceneFlow {}

/** This game's: straight into the battle where the server says which, and from battle to battle. */
export class DirectBattle3DSceneFlow extends SceneFlow {
  protected override readonly afterBattle = SceneEnum.TransitionsB2B;
  /** The player needn't choose a room. */
  isDirectBattle = false;

  protected override get mayEnterLobby(): boolean {
    return super.mayEnterLobby && !this.isDirectBattle;
  }

  override checkCanGoToBattle(): void {
    const { battle, betweenBattles } = this.ready;
    if (this.currentScene !== SceneEnum.Battle) return super.checkCanGoToBattle();
    if (this.isLoading || !battle.isSCRoomLogin) return;
    // The same battle goes on after a new login: its parts begin anew, and the view stays.
    if (!betweenBattles.isMaintenance) return;
    betweenBattles.isMaintenance = battle.isSCRoomLogin = false;
    notify(SceneEvent.ON_CHANGE_DONE, [this.previouslyScene, this.currentScene]);
  }

  protected override checkAfterBattle(): void {
    this.checkCanGoToTransitionB2B();
  }

  checkCanGoToTransitionB2B(): void {
    const { betweenBattles } = this.ready;
    if (this.isLoading || this.currentScene !== SceneEnum.Battle || !betweenBattles.isCSRoomLogout) return;
    betweenBattles.isCSRoomLogout = betweenBattles.isMaintenance = false;
    this.loadScene(SceneEnum.TransitionsB2B);
  }

  protected override change(next: SceneValue): void {
    if (next === SceneEnum.TransitionsB2B) this.handleChangeB2B(next);
    else super.change(next);
  }

  /** The battle leaves with its effect, and the next view lies below it meanwhile. */
  handleChangeB2B(next: SceneValue): void {
    const leaving = this.currentSceneView;
    const effect = leaving?.getComponentInChildren(SceneTransitionComponent);
    this.enter(next, 0);
    const done = () => {
      this.leave(leaving);
      this.complete();
    };
    if (effect) effect.playLeave(done);
    else done();
  }
}

script('SceneFlow', { ViewFadeComponent });
