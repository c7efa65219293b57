import type { Rect } from '../../../../../hosted/engine';
import type { Undos } from '../../../../../v2/client/vosk-page/Undos';
import { replaceMember, withMember } from '../../../../../v2/client/vosk-page/replace';
import { CORVO_BOUNDS, CORVO_PLANE } from '../../../../../v2/src/mirror-corvo/geometry';
import { GAUSS_BULLET, type SyncRow } from '../../../../../v2/src/mirror-corvo/messages';
import { GAUSS_CONTRACT } from '../../../../../v2/src/mirror-corvo/room-state';
import { isInteger, type Fields } from '../../../../../v2/src/primitives';
import type { Point } from '../../../../../v2/src/records/geometry';
import type { PlayerComponent } from '../../game/seats/PlayerComponent';
import type { GameModules } from '../../game/modules';
import type { MirrorCorvoWorld } from './MirrorCorvoWorld';

const MOST_OPEN = 10;
const GAUSS_FISH = 203;
const LAST_PLAIN_FISH = 17;

type Method = (this: never, ...parameters: never[]) => unknown;
/** The names of an object's methods. */
type Methods<Target> = { [Name in keyof Target]: Target[Name] extends Method ? Name : never }[keyof Target];
type Parameters_<Target, Name extends keyof Target> = Target[Name] extends (...parameters: infer All) => unknown
  ? All
  : never;
type Result<Target, Name extends keyof Target> = Target[Name] extends (...parameters: never[]) => infer One
  ? One
  : never;

/** Does something in place of a method, which it is given to call. */
type Instead<Target, Name extends keyof Target> = (
  self: Target,
  original: () => Result<Target, Name>,
  ...parameters: Parameters_<Target, Name>
) => Result<Target, Name>;

/** Puts ours around methods that all instances of a class share. */
class Changes {
  constructor(readonly undos: Undos) {}

  around<Target extends object, Name extends Methods<Target>>(
    target: Target,
    name: Name,
    instead: Instead<Target, Name>,
  ): void {
    const before = target[name] as (this: Target, ...parameters: unknown[]) => Result<Target, Name>;
    function changed(this: Target, ...parameters: unknown[]) {
      const original = () => before.apply(this, parameters);
      return instead(this, original, ...(parameters as Parameters_<Target, Name>));
    }
    this.undos.add(replaceMember(target, name, changed as Target[Name]));
  }
}

const isGaussGrant = ({ extension }: SyncRow): boolean =>
  extension.v2Gauss?.contract === GAUSS_CONTRACT && extension.v2Gauss.phase === 'grant';

/** Makes the hosted game show the authority's room in place of one of its own. */
export function changeGame(world: MirrorCorvoWorld, undos: Undos): void {
  const changes = new Changes(undos);
  const mod = <Name extends keyof GameModules>(name: Name): GameModules[Name] => world.game.mod(name)!;
  stopProgramme(changes, mod('ScriptProxy').prototype);
  changeLobby(world, changes, mod);
  changeFire(world, changes, mod);
  changeWins(world, changes, mod);
  changeAim(changes, mod);
  changes.around(mod('SymbolControllerComponent').prototype, 'update', (self, original) => {
    original();
    world.pond.follow(self, world.now);
  });
}

type Mod = <Name extends keyof GameModules>(name: Name) => GameModules[Name];

/** The game's own fish stay away. */
function stopProgramme(changes: Changes, script: GameModules['ScriptProxy']['prototype']): void {
  for (const name of ['playProgramme', 'receiveTurnID', 'startFishing', '_resume', '_pause'] as const)
    changes.around(script, name, () => {});
  changes.around(script, 'initTurnID', (self, _, turn) => {
    self.serverTurnID = self.clientTurnID = turn;
  });
}

function changeLobby(world: MirrorCorvoWorld, changes: Changes, mod: Mod): void {
  if (world.isBound) {
    changes.around(mod('LightningCannonMediator').prototype, 'handleNotification', (self, original, notification) => {
      const bet = self._playersProxy.user?.betGroupComponent.totalBetPoint ?? 0;
      if (notification.getName() !== mod('LightningCannonEvent').SET_METER || !(bet > 0)) return original();
      self._view.setMeter(self._lightningCannonProxy.convertRateByBetPoint(bet));
    });
    changes.around(mod('Lobby').prototype, 'getBetRange', (self, _, min, max) =>
      world.betsOf(self._gameDataProxy.fishingRoomIndex, min, max),
    );
    return;
  }
  const choosesFirst = (self: { _selectRoom: number }): void => {
    self._selectRoom = 0;
  };
  changes.around(mod('RoomMenuView').prototype, 'onLoad', choosesFirst);
  changes.around(mod('RoomMenuView').prototype, '_turnMenuByIndex', choosesFirst);
}

function changeFire(world: MirrorCorvoWorld, changes: Changes, mod: Mod): void {
  const { shots, scene } = world;
  changes.around(mod('NormalBulletComponent').prototype, '_afterInit', (self, original) => {
    original();
    if (!world.pond.catalog) return;
    const { minX, maxX, minY, maxY } = CORVO_BOUNDS;
    self._xRange = [minX, maxX];
    self._yRange = [minY, maxY];
  });
  changes.around(mod('BaseBulletComponent').prototype, '_checkHitSymbolComponent', (self, original, target) => {
    const { type } = target.config;
    if (self.bulletType !== GAUSS_BULLET || type <= LAST_PLAIN_FISH) return original();
    return scene.ownsGaussBudget && (isInteger(type, 100, 105) || isInteger(type, 200, GAUSS_FISH)) && original();
  });
  changes.around(mod('BulletControlProxy').prototype, 'onFire', (self, original) => {
    const { user } = self._playersProxy;
    if (!user) return original();
    let cost = 0;
    const take: PlayerComponent['subScreenPoint'] = function taken(amount, reason) {
      before.call(user, amount, reason);
      if (reason === 'onFire' && isInteger(amount, 1)) cost += amount;
    };
    const before = user.subScreenPoint;
    try {
      withMember(user, 'subScreenPoint', take, original);
    } finally {
      shots.record(user, cost, self._fireRequest as unknown as Fields | undefined);
    }
  });
  changes.around(mod('ShootComponent').prototype, 'onFortFire', (_, original) => {
    const { LIGHTNING } = mod('FortType');
    const type = world.game.proxy('PlayersProxy')?.user?.fortComponent.type;
    if (type === undefined || type === LIGHTNING || shots.size < MOST_OPEN) return original();
    world.debug.capacityWaits++;
  });
  changes.around(mod('PlayerComponent').prototype, '_checkFreeCount', (self, original) => {
    const waits = self.isUser && self.fortComponent.type === mod('FortType').GAUSS && shots.hasFree(self);
    if (!waits) original();
  });
}

function changeWins(world: MirrorCorvoWorld, changes: Changes, mod: Mod): void {
  const { scene, game } = world;
  const sync = mod('ParsePublicSyncCommand').prototype;
  changes.around(sync, 'execute', (_, original, notification) => {
    const rows = notification.getBody();
    if (!Array.isArray(rows) || !(rows as SyncRow[]).some(isGaussGrant)) return original();
    // The game changes these rows; the message itself keeps its values.
    const copies = (rows as SyncRow[]).map((row) => (isGaussGrant(row) ? { ...row } : row));
    withMember(notification, 'getBody', () => copies, original);
  });
  changes.around(sync, '_checkSpecialWeapon', (self, original, row) => {
    if (!isGaussGrant(row)) return original();
    const player = self._playersProxy.getPlyerComponentByLocation(row.location);
    const hadMedal = Boolean(player?.accMedalComponent);
    original();
    if (hadMedal && row.winPoint > 0) player!.addPointToAccMedal(row.winPoint);
    Object.assign(row, { winPoint: 0 });
  });

  const isTold = (symbol: unknown) =>
    Number(symbol) !== GAUSS_FISH || (scene.ownsGaussBudget && game.proxy('GameDataProxy')?.extraBetMode === 1);
  changes.around(mod('SideNotificationMediator').prototype, 'receiveNotification', (_, original, symbol) => {
    if (isTold(symbol)) original();
  });
  changes.around(mod('SideNotificationView').prototype, 'show', (self, original, symbol) => {
    if (isTold(symbol)) original();
    else self._proxy.checkQueue();
  });

  changes.around(mod('EvolutionSymbol').prototype, '_setTargetOdds', (self, original, odds) => {
    const { NONE, LEVEL_2 } = mod('ExtraBetMode');
    if (self.extraBetMode === NONE && odds >= 8) self.extraBetMode = LEVEL_2;
    original();
  });
  const medal = mod('MedalACComponent').prototype;
  changes.around(medal, '_createEvolutionAnimation', (self, original) => {
    if (self._isEvolution && game.find('Canvas/CoverPlayerDynamicLayer')) scene.evolutions.add(self);
    try {
      original();
    } catch (error) {
      scene.evolutions.delete(self);
      throw error;
    }
  });
  changes.around(medal, '_close', (self, original) => {
    scene.evolutions.delete(self);
    original();
  });
}

/** Fish beyond the game's own plane can be aimed at as far as they are seen. */
function changeAim(changes: Changes, mod: Mod): void {
  const aim = mod('AimPointComponent').prototype;
  const screen = mod('ScreenTool');
  changes.around(aim, '_updatePosition', (self, original, point) => {
    original();
    const seen = screen._screenRect;
    if (!seen) return;
    const spot = point.clone();
    spot.x = Math.min(Math.max(point.x, seen.x), seen.x + seen.width);
    spot.y = Math.min(Math.max(point.y, seen.y), seen.y + seen.height);
    self.node.setPosition(self.node.parent!.fromWorld(spot));
  });
  const tool = mod('ThreeDimensionalTool');
  changes.around(aim, 'update', (self, original) => {
    const seen = screen._screenRect;
    if (!seen) return original();
    const { onScreen } = tool;
    const margin = self.OFFSET_LOCK_RANGE;
    const isPlane = ({ x, y, width, height }: Rect) =>
      x === -margin &&
      y === -margin &&
      width === CORVO_PLANE.width + 2 * margin &&
      height === CORVO_PLANE.height + 2 * margin;
    const widened = (point: Point, rect: Rect) => {
      const area = rect.clone();
      if (isPlane(rect)) area.set(seen.x - margin, seen.y - margin, seen.width + 2 * margin, seen.height + 2 * margin);
      return onScreen.call(tool, point, area);
    };
    withMember(tool, 'onScreen', widened, original);
  });
}
