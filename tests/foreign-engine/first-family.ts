/*
 * Lists the members that three kinds of page script may expect of their engine, and makes our
 * engine answer to them. The builders leave out what only ours has, in the form foreignEngine
 * checks accesses against. completeEngine changes our classes' prototypes in place and returns
 * what the module gets besides. At run time it uses nothing but its argument, since it runs in the
 * page.
 */
import type * as Ours from '../../hosted/engine';
import type { Members } from './foreign-engine';
import { membersOf } from './members-of';

/*
 * The engine that packages of the first family bring, as far as this family's pages know it. Where their interfaces name two
 * members for the same thing, it has the one that ours hasn't.
 */

/** Only ours gives assets before their pictures. */
const EARLY = ['Bundle.read', 'assetManager.loadSeenImages'];

export const lobbyEngine = (): Members =>
  membersOf(
    'v2/client/vosk-lobby-renderer/engine.ts',
    'LobbyEngine',
    { Bundle: 'LobbyBundle', AnimationClip: 'Clip', 'sp.SkeletonData': 'SkeletonData', Tween: 'Tween', Size: 'Size' },
    ['cc.classNamed', 'cc.classNameOf', 'view.surroundings', 'Button.handlers', ...EARLY],
  );

export function tolmoEngine(): Members {
  const others = {
    Node: 'EngineNode',
    Component: 'EngineComponent',
    Bundle: 'AssetBundle',
    AnimationState: 'AnimationState',
    NodePool: 'NodePool',
  };
  const members = membersOf('v2/client/vosk-page/game-engine.ts', 'HostedEngine', others, EARLY);
  // foreignEngine knows a class without a row by an empty list and would refuse its members, so
  // Vec3 shares the row of Vec2.
  return { ...members, Vec3: members.Vec2! };
}

/**
 * Some of what is left out returns under another name in completeEngine: Node.siblingIndex as
 * setSiblingIndex, view.frameSize as setFrameSize.
 */
export const pelkoEngine = (): Members =>
  membersOf(
    'v2/client/vosk-pelko-adapter/hosted/engine.ts',
    'PelkoEngine',
    {
      Node: 'SolidNode',
      Component: 'EngineComponent',
      ParticleSystem: 'Emitter',
      UITransform: 'Transform',
      Animation: 'AnimationComponent',
      AnimationState: 'AnimationState',
      AnimationClip: 'Clip',
      SpriteFrame: 'SpriteFrame',
      Size: 'Size',
      Vec3: 'Point3',
      Quat: 'Turn',
      Tween: 'Tween',
    },
    [
      'Node.toWorld',
      'Node.fromWorld',
      'Node.siblingIndex',
      'view.designSize',
      'view.frameSize',
      'AnimationState.simpleProcess',
    ],
  );

/** Adds to our engine what that one has. Runs in the page. */
export function completeEngine(engine: typeof Ours): object {
  // Both names stand for one value: the accessor keeps nothing itself, so a write to
  // cameraComponent is read back from camera, and the other way round.
  const rename = (type: { readonly prototype: object }, theirs: string, ours: string): void => {
    Object.defineProperty(type.prototype, theirs, {
      configurable: true,
      get(this: Record<string, unknown>) {
        return this[ours];
      },
      set(this: Record<string, unknown>, value: unknown) {
        this[ours] = value;
      },
    });
  };
  rename(engine.Canvas, 'cameraComponent', 'camera');
  // In scenes of its editor each node of the interface has a box.
  const { getComponent } = engine.Node.prototype;
  Object.assign(engine.Node.prototype, {
    getComponent(this: Ours.Node, type: string) {
      const isBox = type === 'cc.UITransform';
      // This calls the method taken before the replacement; this.getComponent would end up here
      // again without end. Only the name 'cc.UITransform' adds a missing box, any other type still
      // gives null.
      return getComponent.call(this, type) ?? (isBox ? this.addComponent(engine.UITransform) : null);
    },
    setSiblingIndex(this: Ours.Node, index: number) {
      this.siblingIndex = index;
    },
  });
  Object.assign(engine.UITransform.prototype, {
    convertToWorldSpaceAR(this: Ours.UITransform, point: Ours.Vec3) {
      return this.node.toWorld(new engine.Vec3().set(point));
    },
    convertToNodeSpaceAR(this: Ours.UITransform, point: Ours.Vec3) {
      return this.node.fromWorld(new engine.Vec3().set(point));
    },
  });
  Object.assign(engine.View.prototype, {
    setDesignResolutionSize(this: Ours.View, width: number, height: number) {
      this.setDesignSize(width, height);
    },
    setFrameSize(this: Ours.View, width: number, height: number) {
      this.frameSize = { width, height };
    },
  });
  Object.assign(engine.Bundle.prototype, {
    loadScene(this: Ours.Bundle, name: string, done: Parameters<Ours.Bundle['load']>[2]) {
      // The slash keeps 'main' from matching 'scenes/domain', while 'scenes/main' is found. The
      // first match wins, and without one the bare name goes to load.
      const path = this.pathsOf(engine.SceneAsset).find((each) => each.endsWith(`/${name}`));
      this.load(path ?? name, engine.SceneAsset, done);
    },
  });
  // know spreads this over the engine's own members, so a js already there would be replaced as a
  // whole.
  return { js: { getClassByName: engine.classNamed } };
}
