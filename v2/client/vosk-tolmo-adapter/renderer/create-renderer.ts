/*
 * Builds the parts that show the authority's state in a hosted game, wires them together and
 * returns one object whose methods hand each call to the part in charge. The parts share the room,
 * and those that deal with fish share one `FishBook`. Whatever is changed in the game is to leave
 * an undo in `room.undos`, and `dispose` runs these. Parts that not every room needs are made on
 * demand: `get()` makes one, while `ifMade` reaches it only if it exists, so that ending or
 * clearing something never creates it.
 */
import { fail } from '../../../src/primitives';
import { integer } from '../../../src/vosk/bridge';
import type { VoskBridgeInit } from '../../../src/vosk/records';
import type { ModuleRegistry } from '../../vosk-page/modules';
import { presentWdExchange } from '../hosted/exchange-panel';
import { restoreNativeFreeTimer } from '../hosted/free-timer';
import type { GameMain } from '../hosted/game';
import { invalidateWdEnvelopeDisplays } from '../syncs/red-envelope/displays';
import { FeatureOwners } from './features/FeatureOwners';
import { resumeFeature } from './features/resume';
import { tellSource } from './features/tell-source';
import { installTolmoDeathOwnership } from './fish/death-ownership';
import { FishBook } from './fish/FishBook';
import { FishList } from './fish/FishList';
import { FishMaker } from './fish/FishMaker';
import { clearSelection } from './fish/selection';
import { SpecialTargets } from './fish/SpecialTargets';
import { mixWaveMusic } from './fish/wave-music';
import { startWave } from './fish/waves';
import { Impacts } from './impacts/Impacts';
import { MissingTargets } from './impacts/MissingTargets';
import { RangeImpacts } from './impacts/RangeImpacts';
import { Welfare } from './impacts/welfare';
import { createPieces } from './pieces';
import { showEvidence } from './room/diagnostics';
import { HostedRoom } from './room/HostedRoom';
import { fillBackpack } from './seats/backpack';
import { Balances } from './seats/Balances';
import { showLuckyProgress } from './seats/lucky-progress';
import { enterRoom } from './seats/room-entry';
import { Seats } from './seats/Seats';
import { scopeShotSound } from './shots/shot-sound';
import { Shots } from './shots/Shots';
import type { TolmoRenderer } from './TolmoRenderer';

/** Takes over a hosted game that has started. */
export function createTolmoRenderer(
  init: VoskBridgeInit,
  main: GameMain,
  registry: ModuleRegistry,
  now: () => number = Date.now,
): TolmoRenderer {
  const room = new HostedRoom(init, main, registry, now);
  const { game, fishManager, undos } = room;
  const isWendlow = game === 38002;
  const endEnvelopes = () => isWendlow && invalidateWdEnvelopeDisplays(main.redEnvelopeUI);

  // Disposing ends the hosted game itself, not just the page's hold on it: its scheduled callbacks
  // stop and its node is destroyed. Another renderer needs a game started anew.
  undos.add(() => {
    main.unscheduleAllCallbacks?.();
    main.node?.destroy();
  });
  const balances = new Balances(room);
  const deaths = installTolmoDeathOwnership(fishManager, game);
  undos.add(() => deaths.dispose());
  showEvidence(room, '__voskCaptureDiagnostics', () => deaths.evidence());

  const book = new FishBook(now);
  const pieces = createPieces(room, book);
  // Looks the boss part up for each fish, as it may be made after the maker. A fish alone doesn't
  // bring it into being.
  const maker = new FishMaker(room, book, (boss, localId) => pieces.boss.ifMade?.attach(boss, localId));
  // Fish and book go together, or the book would still list fish that the game no longer has.
  undos.add(() => {
    fishManager.removeTotalFishs();
    book.clear();
  });
  if (isWendlow) mixWaveMusic(room);

  const owners = new FeatureOwners();
  undos.add(() => {
    owners.clear();
    endEnvelopes();
  });
  const seats = new Seats(room, balances, owners);
  const shots = new Shots(room, scopeShotSound(room));
  const targets = new SpecialTargets(room, book, maker);
  const welfare = new Welfare(room);
  // The spread copies the on-demand holders, not what they hold, so a laser made through `bonus`
  // is the one that `featureReset` ends through `pieces`.
  const bonus = { room, owners, ...pieces };
  // A function, so that the part is made when a hit first asks for it, and in game 38002 alone.
  const captureAtOnce = () => isWendlow && pieces.immediateCapture.get();
  // The last argument lets a strike run the game's own handler under the same bonus context as
  // `source`. The copy is shallow: `hs` is still the caller's array.
  const strikes = new RangeImpacts(room, book, targets, welfare, captureAtOnce, (payload) =>
    tellSource(bonus, 48, { ...payload }),
  );
  const impacts = new Impacts(room, new MissingTargets(room, book, maker, targets), welfare, captureAtOnce);
  // Both are asked anew at each call, and one yes is enough: a fish may be held by a strike, by
  // its death, or by both.
  const fish = new FishList(room, book, pieces.boss, (id) => strikes.protects(id) || deaths.owns(id));

  return {
    // Runs the work at once and passes its error on. What was shown before the error stays.
    transaction: (work) => work(),
    enter: (start) => enterRoom(room, start),
    seats: (members) => seats.show(members),
    removeSeat: (seat) => seats.remove(seat),
    balance: (member) => balances.show(member),
    luckyProgress: (seat, progress, threshold) => showLuckyProgress(room, seat, progress, threshold),

    fish: (added, removed, retreating) => fish.change(added, removed, retreating),
    fishState: (list) => fish.refresh(list),
    wave: (list, formationId) => startWave(room, book, pieces.waves, list, formationId),
    specialTargets: (list) => targets.restore(list),
    clearSelection: (localId) => clearSelection(room, localId),
    bossLifecycle: (lifecycle) => (isWendlow ? pieces.boss.get().set(lifecycle) : fail('VOSK_WD_BOSS_SCOPE')),

    launch: (shot) => shots.launch(shot),
    projectiles: (list, replace) => shots.follow(list, replace),
    settleProjectile: (bulletId) => shots.settle(bulletId),
    recycleBullet: (bulletId) => shots.takeBack(bulletId),
    hit: (record) => impacts.show(record),
    rangeHit: (payload, hits) => strikes.show(payload, hits),

    featureOwner: (state) => owners.take(state),
    // Once the seat has left, `owners.owns` is false for its old game, so a guarded reset that
    // fires later does nothing. Envelopes are shown for the own player alone, so another seat's
    // reset mustn't close them.
    featureReset(seat) {
      pieces.laser.ifMade?.end(seat);
      owners.leave(seat);
      if (room.isOwn(seat)) endEnvelopes();
    },
    source: (code, payload) => tellSource(bonus, code, payload),
    resumeFeature: (event) => resumeFeature(bonus, event),
    // An empty list makes no sync just to show nothing, but one that exists is still told of it.
    lightning(flights, replace) {
      const sync = flights.length > 0 ? pieces.lightning.get() : pieces.lightning.ifMade;
      sync?.sync(flights, replace);
    },
    lightningEnd: (seat, eventId) => pieces.lightning.ifMade?.end(seat, eventId),
    freeTime: (seat, remainingMs) => game !== 14003 && restoreNativeFreeTimer(main, seat, remainingMs, now()),
    freeShots(seat, count) {
      if (room.isOwn(seat)) main.achievementMsg?.setFreeShotLB(integer(count));
    },

    inventory: (items) => fillBackpack(room, items),
    inventoryError(text) {
      main.achievementMsg?.setTipMsg(text);
      main.achievementMsg?.activeTip();
    },
    wdExchange: (view, mode, pendingPoints) => presentWdExchange(main, room.info, view, mode, pendingPoints),
    // Only an open exchange panel holds fire, and only in a room entered with an exchange. A game
    // without the panel may fire.
    canFire: () => !(init.wdExchange && main.exchangeUI?.exchangeNode?.active),
    stopFire: () => main.stopFire?.(),
    dispose: () => undos.run(),
  };
}
