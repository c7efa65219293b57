/*
 * Wraps methods on the hosted game's classes so that the world object decides what the game would
 * otherwise decide itself. `changeGame` makes one `Changes` and hands it to a function for each
 * concern: the fish programme, the lobby, firing, wins and aiming. A replacement gets the
 * instance, a call to the original and the arguments, and chooses whether and when the original
 * runs. The replacements share the world's pond, shots and scene, and what takes a wrapper off
 * again goes to `undos`.
 */
import type { Undos } from '../../../../../v2/client/vosk-page/Undos';
import { withMember } from '../../../../../v2/client/vosk-page/replace';
import { CORVO_BOUNDS, CORVO_PLANE } from '../../../../../v2/src/mirror-corvo/geometry';
import { GAUSS_BULLET, type SyncRow } from '../../../../../v2/src/mirror-corvo/messages';
import { GAUSS_CONTRACT } from '../../../../../v2/src/mirror-corvo/room-state';
import { isCorvoSymbol, isOrdinaryCorvoFish } from '../../../../../v2/src/mirror-corvo/source/symbols';
import { isInteger, type Fields } from '../../../../../v2/src/primitives';
import type { Point, Rect } from '../../../../../v2/src/records/geometry';
import { around, type Instead, type Methods } from '../around';
import type { Size } from '../engine';
import type { GameModules, Player } from '../modules';
import { putAt } from '../nodes';
import { betGroupOf, lightningViewOf } from '../page';
import type { MirrorCorvoWorld } from './MirrorCorvoWorld';

/**
 * `onFortFire` holds a shot back once `shots.size` has reached this: the tenth may still go, the
 * eleventh waits.
 */
const MOST_OPEN = 10;
const GAUSS_FISH = 203;
/** Bosses that may evolve, and the multiples that only an extra bet leads to. */
const EVOLVING: readonly number[] = [104, 105];
const HIGH_ODDS: readonly number[] = [8, 10];

/**
 * Keeps the names of modules that have an object as `prototype`, so that nothing else can be
 * handed to `around`. The `-?` keeps undefined out of the resulting union.
 */
type Classes = {
  [Name in keyof GameModules]-?: GameModules[Name] extends { readonly prototype: object } ? Name : never;
};
type ClassName = Classes[keyof GameModules];
type Shared<Name extends ClassName> = GameModules[Name] extends { readonly prototype: infer Instance extends object }
  ? Instance
  : never;

/** What is put around methods that all instances of a class share. */
class Changes {
  constructor(
    private readonly world: MirrorCorvoWorld,
    private readonly undos: Undos,
  ) {}

  /**
   * Changes the prototype, so instances that already exist and inherit the method are changed too.
   * When the game lacks the class there is nothing to wrap, and nothing is added to `undos`.
   */
  around<Name extends ClassName, Member extends Methods<Shared<Name>>>(
    name: Name,
    member: Member,
    instead: Instead<Shared<Name>, Member>,
  ): void {
    const { game, debug } = this.world;
    const type = game.mod(name) as { readonly prototype: Shared<Name> } | undefined;
    const restore = type && around(type.prototype, member, instead, debug);
    if (restore) this.undos.add(restore);
  }
}

/**
 * Both the contract and the phase must match. A row without an extension, or in another phase, is
 * no grant and stays with the game's own handling.
 */
const isGaussGrant = ({ extension }: SyncRow): boolean =>
  extension?.v2Gauss?.contract === GAUSS_CONTRACT && extension.v2Gauss.phase === 'grant';

/** Makes the hosted game show the authority's room in place of one of its own. */
export function changeGame(world: MirrorCorvoWorld, undos: Undos): void {
  const changes = new Changes(world, undos);
  stopProgramme(changes);
  changeLobby(world, changes);
  changeFire(world, changes);
  changeWins(world, changes);
  changeAim(world, changes);
  // The game's update comes first, so `follow` finds the component as this frame has left it.
  changes.around('SymbolControllerComponent', 'update', (self, original) => {
    original();
    world.pond.follow(self, world.now);
  });
}

/** The game's own fish stay away. */
function stopProgramme(changes: Changes): void {
  // The originals are never called, so these five methods do nothing while the wrappers are on.
  for (const name of ['playProgramme', 'receiveTurnID', 'startFishing', '_resume', '_pause'] as const)
    changes.around('ScriptProxy', name, () => {});
  // Both numbers take the same turn, so neither side is behind the other after this call.
  changes.around('ScriptProxy', 'initTurnID', (self, _, turn) => {
    self.serverTurnID = self.clientTurnID = turn;
  });
}

function changeLobby(world: MirrorCorvoWorld, changes: Changes): void {
  const { game } = world;
  // The two cases exclude each other: a bound world gets its own meter and bets and leaves here,
  // and one that isn't bound gets the room menu held at its first entry.
  if (world.isBound) {
    changes.around('LightningCannonMediator', 'handleNotification', (self, original, notification) => {
      const bet = betGroupOf(self._playersProxy.user)?.totalBetPoint ?? 0;
      const isMeter = notification.getName() === game.mod('LightningCannonEvent')?.SET_METER;
      const view = lightningViewOf(self);
      // `!(bet > 0)` also catches NaN. Without a bet, a proxy or a view, the game handles the
      // notification itself.
      if (!isMeter || !(bet > 0) || !self._lightningCannonProxy || !view) return original();
      view.setMeter(self._lightningCannonProxy.convertRateByBetPoint(bet));
      return true;
    });
    changes.around('Lobby', 'getBetRange', (self, _, min, max) =>
      world.betsOf(self._gameDataProxy.fishingRoomIndex, min, max),
    );
    return;
  }
  const chooseFirst = (self: { _selectRoom: number }): void => {
    self._selectRoom = 0;
  };
  changes.around('RoomMenuView', 'onLoad', chooseFirst);
  changes.around('RoomMenuView', '_turnMenuByIndex', chooseFirst);
}

function changeFire(world: MirrorCorvoWorld, changes: Changes): void {
  const { game, shots, scene } = world;
  // The ranges are set after the original, so they stand whatever it wrote. Without a catalog the
  // game keeps its own.
  changes.around('NormalBulletComponent', '_afterInit', (self, original) => {
    original();
    if (!world.pond.catalog) return;
    const { minX, maxX, minY, maxY } = CORVO_BOUNDS;
    self._xRange = [minX, maxX];
    self._yRange = [minY, maxY];
  });
  // Other bullets, and ordinary fish, are left to the game. A Gauss bullet hits anything else only
  // while the scene owns the budget and the symbol is a known one; otherwise the answer is false
  // and the original isn't asked.
  changes.around('BaseBulletComponent', '_checkHitSymbolComponent', (self, original, target) => {
    const { type } = target.config;
    if (String(self.bulletType) !== GAUSS_BULLET || isOrdinaryCorvoFish(type)) return original();
    return scene.ownsGaussBudget && isCorvoSymbol(type) && original();
  });
  // Learns what a shot costs by listening to `subScreenPoint` while the original runs. Taking 50
  // for 'onFire' records 50; amounts taken for another reason are passed on but not counted.
  changes.around('BulletControlProxy', 'onFire', (self, original) => {
    const { user } = self._playersProxy;
    if (!user?.subScreenPoint) return original();
    let cost = 0;
    const take: Player['subScreenPoint'] = function taken(amount, reason) {
      before.call(user, amount, reason);
      if (reason === 'onFire' && isInteger(amount, 1)) cost += amount;
    };
    // `taken` reads this only when it is called, which is after it has been set. It must be
    // fetched before the member is replaced, or `taken` would call itself.
    const before = user.subScreenPoint;
    try {
      return withMember(user, 'subScreenPoint', take, original);
    } finally {
      // Runs even when the original throws, with the cost that was taken up to then.
      shots.record(user, cost, self._fireRequest as Fields | undefined);
    }
  });
  changes.around('ShootComponent', 'onFortFire', (_, original) => {
    const type = game.proxy('PlayersProxy')?.user?.fortComponent.type;
    // Lightning shots are exempt from the limit, and so is a player whose gun isn't known.
    if (type === undefined || type === game.mod('FortType')?.LIGHTNING || shots.size < MOST_OPEN) return original();
    world.debug.capacityWaits++;
  });
  changes.around('PlayerComponent', '_checkFreeCount', (self, original) => {
    // The check is put off only for the player's own Gauss gun while it has free shots on record.
    const waits = self.isUser && self.fortComponent.type === game.mod('FortType')?.GAUSS && shots.hasFree(self);
    if (!waits) original();
  });
}

function changeWins(world: MirrorCorvoWorld, changes: Changes): void {
  const { scene, game } = world;
  changes.around('ParsePublicSyncCommand', 'execute', (_, original, notification) => {
    const rows = notification.getBody();
    if (!Array.isArray(rows) || !(rows as SyncRow[]).some(isGaussGrant)) return original();
    // The game changes these rows; the message itself keeps its values.
    const copies = (rows as SyncRow[]).map((row) => (isGaussGrant(row) ? { ...row } : row));
    // `_checkSpecialWeapon` below sets `winPoint` to 0 on the row it is given, so a grant must
    // reach it as a copy. Other rows are passed on as the same objects.
    withMember(notification, 'getBody', () => copies, original);
  });
  changes.around('ParsePublicSyncCommand', '_checkSpecialWeapon', (self, original, row) => {
    if (!isGaussGrant(row)) return original();
    const player = self._playersProxy.getPlyerComponentByLocation(row.location);
    // Asked before the original runs, so a medal that first appears during it gets nothing added
    // here.
    const hadMedal = Boolean(player?.accMedalComponent);
    const { winPoint } = row;
    const result = original({ ...row });
    if (hadMedal && isInteger(winPoint, 1)) player!.addPointToAccMedal(winPoint);
    // Comes last, because the original and the medal need the full win. With 500 and a medal
    // already there, the original sees 500, the medal gets 500 more, and later readers of the row
    // find 0.
    Object.assign(row, { winPoint: 0 });
    return result;
  });

  const isTold = (symbol: unknown) =>
    Number(symbol) !== GAUSS_FISH || (scene.ownsGaussBudget && game.proxy('GameDataProxy')?.extraBetMode === 1);
  changes.around('SideNotificationMediator', 'receiveNotification', (_, original, symbol) => {
    if (isTold(symbol)) original();
  });
  changes.around('SideNotificationView', 'show', (self, original, symbol) => {
    // A notice that isn't shown still has the queue checked, so the ones behind it aren't left
    // waiting on it.
    if (isTold(symbol)) original();
    else self._proxy.checkQueue();
  });

  changes.around('EvolutionSymbol', '_setTargetOdds', (self, original, odds) => {
    const modes = game.mod('ExtraBetMode');
    const isPlain = modes && self.extraBetMode === modes.NONE && EVOLVING.includes(Number(self._symbolType));
    // Set before the original runs, so that it works with the new mode. Symbol 104 in mode NONE
    // with odds of 8 goes to LEVEL_2; with odds of 5 it stays as it is.
    if (isPlain && HIGH_ODDS.includes(odds)) self.extraBetMode = modes.LEVEL_2;
    original();
  });
  changes.around('MedalACComponent', '_createEvolutionAnimation', (self, original) => {
    if (self._isEvolution && game.find('Canvas/CoverPlayerDynamicLayer')) scene.evolutions.add(self);
    try {
      original();
    } catch (error) {
      // An animation that failed to start must not stay listed, since its `_close` may never come.
      scene.evolutions.delete(self);
      throw error;
    }
  });
  changes.around('MedalACComponent', '_close', (self, original) => {
    scene.evolutions.delete(self);
    original();
  });
}

/** Fish beyond the game's own plane can be aimed at as far as they are seen. */
function changeAim({ game }: MirrorCorvoWorld, changes: Changes): void {
  const seen = () => game.mod('ScreenTool')?._screenRect;
  changes.around('AimPointComponent', '_updatePosition', (self, original, point) => {
    const result = original();
    const area = seen();
    if (area) putAt(self.node, within(area, point));
    return result;
  });
  changes.around('AimPointComponent', 'update', (self, original) => {
    const area = seen();
    const tool = game.mod('ThreeDimensionalTool');
    if (!area || !tool) return original();
    // Fetched before `widened` takes its place; calling `tool.onScreen` from inside would never
    // end.
    const { onScreen } = tool;
    const margin = self.OFFSET_LOCK_RANGE;
    const wider = (each: Size, at: Point): Rect => ({
      x: at.x - margin,
      y: at.y - margin,
      width: each.width + 2 * margin,
      height: each.height + 2 * margin,
    });
    const widened = (point: Point, rect: Rect) => {
      const { x, y, width, height } = rect;
      const own = { x, y, width, height };
      // Just the rectangle that equals the plane plus the margin on each side is widened. The
      // match is exact, so it depends on the game reckoning with the same plane and margin.
      if (!isSame(own, wider(CORVO_PLANE, { x: 0, y: 0 }))) return onScreen.call(tool, point, rect);
      // The game's own rectangle stays what it is, and has these values for the length of the call.
      Object.assign(rect, wider(area, area));
      try {
        return onScreen.call(tool, point, rect);
      } finally {
        Object.assign(rect, own);
      }
    };
    withMember(tool, 'onScreen', widened, original);
  });
}

/**
 * Moves a point to the nearest place in the rectangle, edges included: with x 0 and width 100, 130
 * becomes 100 and -5 becomes 0.
 */
const within = ({ x, y, width, height }: Rect, point: Point): Point => ({
  x: Math.min(Math.max(point.x, x), x + width),
  y: Math.min(Math.max(point.y, y), y + height),
});

const isSame = (one: Rect, other: Rect) =>
  one.x === other.x && one.y === other.y && one.width === other.width && one.height === other.height;
