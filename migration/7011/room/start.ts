/*
 * Starts the room in a fixed order: engine, scene, art, stage, then the parts that share one
 * `RoomParts` record, and at last the tick of each frame. From then on messages enter through
 * `receive` and reach features, controls or battle, while `tick` moves the same three along. What
 * has to be undone is handed to the boot scope on the way, and the returned `dispose` runs through
 * that scope. Art that can wait is loaded after the room has reported itself ready.
 */
import { fetchJson } from '../../../files/fetch-file';
import { MIRROR7011_ASSETS, MIRROR7011_ORIGINAL_UI } from '../../../v2/src/mirror7011/art';
import { mirror7011FormatCredit } from '../../../v2/src/mirror7011/credit';
import { Mirror7011RoomModel } from '../../../v2/src/mirror7011/room';
import { MIRROR7011_AIM_HEIGHT, MIRROR7011_BARREL } from '../../../v2/src/mirror7011/world/sea';
import { requireValue, type Fields } from '../../../v2/src/primitives';
import { expectAssets, loadAsset } from '../page/engine/assets';
import { cc, presentationNow } from '../page/engine/cc';
import { showStatus } from '../page/document';
import { runScene, startEngine } from '../page/engine/scene';
import { bindMirror7011Orientation } from '../page/orientation';
import type { Post } from '../page/port';
import { RoomArt } from './art/RoomArt';
import type { RoomTable } from './art/table';
import { Mirror7011Audio } from './Audio';
import { Battle } from './Battle';
import { Mirror7011BootScope } from './BootScope';
import { AuthorityClock } from './Clocks';
import { Controls } from './Controls';
import { Features } from './Features';
import { expectAimButtons } from './hand/AimUi';
import { loadBoard } from './hand/Hud';
import type { RoomParts } from './parts';
import { Reports } from './Reports';
import { mirror7011OperationSession } from './session';
import { Effects } from './stage/Effects';
import { Guns } from './stage/Guns';
import { Screen } from './stage/Screen';
import { openStage } from './stage/stage';
import { textOf } from '../page/error-text';

/**
 * What the caller holds once the room is ready. Messages that come after the scope has closed are
 * dropped.
 */
export interface Room {
  receive(message: Fields): void;
  dispose(): void;
}

/** For a look behind the scenes. It never holds anything secret. */
const newDiagnostics = () => ({
  mode: 'server-authoritative-room',
  sourceId: 7011,
  ready: false,
  disposed: false,
  errors: [] as string[],
  sourceAssetsModified: false,
  localAwarding: false,
  muzzleOffset: { x: 0, y: MIRROR7011_AIM_HEIGHT, z: -MIRROR7011_BARREL },
});

/** Builds the room of the game's own art. What the authority says is shown, and what the player does is asked for. */
export async function startMirror7011Room(init: Fields, emit: Post, signal: AbortSignal): Promise<Room> {
  // The start may be called off during any wait, so `check` follows the waits before more is built
  // on their results.
  const scope = new Mirror7011BootScope(signal);
  // Only an absent scale becomes 1000. A null or the text '1000' is kept as it is and doesn't pass
  // the next line.
  const { amountScale = 1000 } = init;
  requireValue(amountScale === 1000 || amountScale === 10_000, 'MIRROR7011_AMOUNT_SCALE');
  const model = new Mirror7011RoomModel(init);
  const diagnostics = newDiagnostics();
  // On the window before anything loads, so `ready` and `errors` can be read during the start.
  // `Reports` writes to the same array.
  Object.assign(window, { __mirror7011Room: diagnostics });
  const reports = new Reports(diagnostics.errors);
  showStatus('正在加载Ombrel JACKPOT');

  await startEngine();
  scope.check();
  const scene = runScene('Mirror7011AuthorityRoom');
  scope.own(() => {
    scene.destroy();
    cc.game.pause();
  });
  const { backgrounds, menu } = MIRROR7011_ORIGINAL_UI;
  expectAssets(
    backgrounds.filter(({ id }) => id === model.background),
    cc.Prefab,
  );
  // Without the engine's Spine module there is no `SkeletonData` type to name here.
  if (cc.sp) expectAssets([menu], cc.sp.SkeletonData);
  const art = new RoomArt(await readDescriptor(), reports);
  scope.check();
  expectAimButtons(art.table);
  const audio = new Mirror7011Audio(scene, art.table);
  scope.own(() => audio.dispose());
  // The three loads don't wait for one another, and the first failure ends the wait. `loadFirst`
  // gives nothing back, but it has to be over before `Screen` takes `art.betInfo` and `Guns` looks
  // up its first prefabs.
  const [stagePrefab, board] = await Promise.all([
    loadAsset(MIRROR7011_ASSETS.stage, cc.Prefab),
    loadBoard(),
    art.loadFirst(),
  ]);
  scope.check();

  const stage = openStage(stagePrefab, scene);
  const screen = new Screen(scene, stage, art.betInfo);
  let serial = 0;
  const parts: RoomParts = {
    model,
    selfSeat: model.init.selfSeat,
    scene,
    stage,
    screen,
    art,
    effects: new Effects(presentationNow),
    guns: new Guns(stage.forts, art),
    audio,
    reports,
    clock: new AuthorityClock(model.at),
    presentationNow,
    format: (units) => mirror7011FormatCredit(units, amountScale),
    emit,
    // Gives 1, then 2, and so on. The count belongs to this room, so the next room begins at 1
    // again.
    operation: () => ++serial,
    session: mirror7011OperationSession(),
  };
  const battle = new Battle(parts);
  const controls = new Controls(parts, battle, board);
  const features = new Features(parts, controls);
  // The reverse of the order of building: features hold controls, controls hold battle, and all
  // three were given the model.
  scope.own(() => {
    features.dispose();
    controls.dispose();
    battle.dispose();
    model.dispose();
    diagnostics.disposed = true;
  });
  // Both methods are handed over without their object, so they have to work without a `this` from
  // the call.
  const orientation = bindMirror7011Orientation(controls.hand.stop, controls.leave);
  scope.own(() => orientation.dispose());
  // A getter, so that each question sees the orientation of that moment and not the one at the
  // start.
  controls.blockers.add({
    get blocksFire() {
      return orientation.blocked;
    },
  });
  await battle.background.set(model.background);
  scope.check();
  await controls.start();
  scope.check();
  scope.own(
    screen.follow((layout) => {
      Object.assign(diagnostics, { layout });
    }),
  );
  Object.assign(diagnostics, {
    audio: audio.diagnostics,
    orientation,
    ombrel: battle.ombrel.diagnostics,
    specials: features.specials.diagnostics,
    range: features.range.evidence,
    owned: features.owned?.evidence,
  });

  expose(diagnostics, battle.counts);
  expose(diagnostics, controls.hand.diagnostics);
  expose(diagnostics, {
    get attackMode() {
      return controls.hand.mode;
    },
    get held() {
      return controls.hand.isHolding;
    },
    get visibleFish() {
      return battle.fish.size;
    },
    get visibleProjectiles() {
      return battle.shots.size;
    },
    get sourceStates() {
      return model.sourceStates;
    },
  });

  // Everything is placed and begun before `tick` is hooked up, so no frame reaches a part that
  // hasn't begun.
  controls.hud.place();
  battle.begin();
  features.begin();
  controls.hud.refresh();
  const tick = () => {
    battle.tick();
    features.tick();
    controls.tick();
  };
  cc.director.on(cc.Director.EVENT_AFTER_UPDATE, tick);
  scope.own(() => cc.director.off(cc.Director.EVENT_AFTER_UPDATE, tick));
  // Open before the ready message goes out, so whoever answers it finds the controls working.
  controls.isOpen = diagnostics.ready = true;
  showStatus('');
  emit({ type: 'mirror7011.room.ready', sourceId: 7011 });
  // Not awaited: the room is handed back while the rest still loads.
  void loadRest(parts, battle, controls, features);

  const receive = (message: Fields) => {
    if (scope.closed) return;
    try {
      // Controls say whether a message was theirs; battle gets what they leave, along with the
      // features it may need.
      if (message.type === 'mirror7011.special.result') features.takeResult(message);
      else if (!controls.receive(message)) battle.receive(message, features);
      controls.hud.refresh();
    } catch (error) {
      // The hand stops first, because the message may have been taken in only halfway. The error
      // isn't thrown on, so later messages are still received.
      controls.hand.stop();
      const code = textOf(error);
      reports.add(code);
      emit({ type: 'mirror7011.room.error', code });
    }
  };
  return { receive, dispose: () => scope.dispose() };
}

/** Shows the fields of another record, as they are whenever someone looks. */
function expose<Source extends object>(target: object, source: Source): void {
  // The names are listed once, so a field added to the source later doesn't appear. A new property
  // made this way can't be redefined, so two sources mustn't share a name.
  for (const name of Object.keys(source) as (keyof Source)[])
    Object.defineProperty(target, name, { get: () => source[name], enumerable: true });
}

const readDescriptor = () => fetchJson('room-art.json') as Promise<RoomTable>;

/** What the first shot can do without, in the order in which it may be wanted. */
async function loadRest(
  { art, audio, reports }: RoomParts,
  battle: Battle,
  controls: Controls,
  features: Features,
): Promise<void> {
  // Functions and not promises, so that a step begins only when the one before it has ended.
  const steps: readonly (() => Promise<void>)[] = [
    () => audio.preload(),
    () => controls.loadLate(),
    () => art.loadLate(),
    () => features.loadLate(),
    async () => battle.armOmbrel(),
  ];
  for (const step of steps) await reports.optional('MIRROR7011_LATE_ART', step);
}
