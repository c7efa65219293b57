/*
 * Turns rows of hit results into what the table sees and hears. `show` first does the bookkeeping
 * of a row: balance, rates, won weapons and the running weapon medal. Then it picks one way to
 * tell the win: nothing drawn, a blast, a bare amount, a boss's pay or a plain catch. Blasts and
 * plain catches both end in `take`, which lets a fish go and pays for it no more than once. The
 * bookkeeping comes before the check for a hidden page, so balances and medals keep up even when
 * no show is drawn.
 */
import { Command, notify, proxyOf, type GameNotification } from '../../../../shared/mvc';
import { CORVO_CRIES } from '../../../../../v2/src/mirror-corvo/catch-look';
import { extraBetMode } from '../../../../../v2/src/mirror-corvo/extra-bets';
import { GAUSS_BULLET, NO_FISH, type FishWin, type SyncRow } from '../../../../../v2/src/mirror-corvo/messages';
import type { Point } from '../../../../../v2/src/records/geometry';
import { playOnce } from '../art/spine';
import { playSound } from '../data/AudioProxy';
import { LightningCannonEvent } from '../data/types';
import type { PlayerComponent } from '../seats/PlayerComponent';
import { PlayersProxy } from '../seats/PlayersProxy';
import { SymbolCenterProxy } from '../sea/SymbolCenterProxy';
import { LightningCannonProxy } from '../weapons/LightningCannonProxy';
import { winGauss, winLightning } from '../weapons/win-weapon';
import { EvolutionSymbol } from './EvolutionSymbol';
import { giveMedal, Medal, MedalACComponent } from './medals';
import { rainCoins, showDeath, ShowLayer, showScore, throwBear } from './shows';

/** When the first blast of a lion, bear or whale comes, and from one to the next. */
const BLASTS = { first: 0.2, next: 0.7 };
/** A bear's bomb has to jump to each. */
const BEAR_BLASTS = { first: 0.6, next: 0.6 };
const BEAR = 201;
const WHALE = 202;
/** The whale marks what it takes, and draws it down in the end. */
const MARK = 39;
const DRAWN = 40;

/** Shows what shots have brought, whoever has fired them. */
export class ParsePublicSyncCommand extends Command {
  static override readonly NAME = 'ParsePublicSyncCommand';

  get _playersProxy(): PlayersProxy {
    return proxyOf(PlayersProxy);
  }

  override execute(notification: GameNotification): void {
    for (const row of notification.getBody() as SyncRow[]) this.show(row);
  }

  /**
   * The early returns make the order count: each one settles the row, and the cases below it are
   * not tried. A row for a seat without a player is dropped whole.
   */
  private show(row: SyncRow): void {
    const { location, userPoint, timeStamp, extension, fishID = '' } = row;
    const player = this._playersProxy.getPlyerComponentByLocation(location);
    if (!player) return;
    player.updatePoint(userPoint, timeStamp);
    const { bonusCumulativeRate, bonusRateBase, v2Gauss, v2Lightning, v2ScopeSpecial, v2Boss } = extension;
    if (player.isUser) notify(LightningCannonEvent.UPDATE_RATE, { bonusCumulativeRate, bonusRateBase });
    // Has to come before the fish is told to die further down, as the weapon's start is looked up
    // from the fish's place.
    this._checkSpecialWeapon(row);
    const { winPoint } = row;
    const symbol = proxyOf(SymbolCenterProxy).symbolMap.get(fishID);
    symbol?.hurt();
    if (v2Lightning?.phase === 'finish' || v2Lightning?.phase === 'meter-close')
      proxyOf(LightningCannonProxy).close(location);
    // True for a gauss row that isn't the grant itself, and for a lightning hit. Such a win is
    // added to the weapon's medal here, and `take` then shows a mere amount instead of a medal for
    // the fish.
    const isCounted = (v2Gauss !== undefined && v2Gauss.phase !== 'grant') || v2Lightning?.phase === 'hit';
    if (isCounted) player.addPointToAccMedal(winPoint);
    // The fish that brings a gauss weapon goes without coins or amount: `winGauss` has already
    // been given its points.
    if (v2Gauss?.phase === 'grant') return void symbol?.die();
    if (document.hidden) return this.takeUnseen(row);
    if (v2ScopeSpecial) return this.blast(row, player);
    if (winPoint <= 0) return;
    // The rest of a gauss cannon's budget. Its medal tells it, where there is one.
    if (fishID === NO_FISH && !player.accMedalComponent) return showScore(player.fortPlace, player, winPoint);
    // A boss is paid even if its fish is no longer in the map; the show then starts at the cannon.
    // A plain catch without its fish shows nothing.
    if (v2Boss) return this.payBoss(row, player, symbol?.place ?? player.fortPlace);
    if (symbol) this.take({ fishID, fishType: symbol.config.type, winPoint }, player, isCounted);
  }

  /** A hidden page draws no frames, which would end a show: all of them would play at once when the player comes back. */
  private takeUnseen({ fishID = '', winPoint, extension: { fishListInfos, v2ScopeSpecial, v2Boss } }: SyncRow): void {
    const { symbolMap } = proxyOf(SymbolCenterProxy);
    // The list of a blast holds the special fish too, so it goes with its victims. A boss stays
    // unless `removeFish` is true; a row without boss news counts as a catch.
    if (v2ScopeSpecial) for (const victim of fishListInfos) symbolMap.get(victim.fishID)?.die();
    else if (winPoint > 0 && (v2Boss?.removeFish ?? true)) symbolMap.get(fishID)?.die();
  }

  /** A fish may bring a weapon with it. */
  _checkSpecialWeapon({ location, fishID = '', winPoint, extension }: SyncRow): void {
    const player = this._playersProxy.getPlyerComponentByLocation(location);
    if (!player) return;
    const { addExtraBullet, enableLightningBullet, v2Gauss, v2Lightning } = extension;
    const [shots = 0] = addExtraBullet;
    const from = proxyOf(SymbolCenterProxy).symbolMap.get(fishID)?.place;
    // Both the shots and the gauss news are needed. `from` is undefined when the fish isn't in the
    // map.
    if (shots > 0 && v2Gauss) winGauss(player, v2Gauss, shots, winPoint, from);
    if (enableLightningBullet && v2Lightning?.phase === 'grant') winLightning(player, v2Lightning);
  }

  /** A fish goes, and pays. `isCounted`: a weapon's medal tells the amount. */
  private take({ fishID, fishType, winPoint }: FishWin, player: PlayerComponent, isCounted: boolean): void {
    const center = proxyOf(SymbolCenterProxy);
    const symbol = center.symbolMap.get(fishID);
    // A victim of a blast waits for its stage and may be caught by another shot meanwhile. It is
    // then skipped, without a second death, coins or amount.
    if (!symbol || symbol.isCaught) return;
    const { place } = symbol;
    symbol.die();
    showDeath(place, fishType);
    rainCoins(place, player, fishType);
    const medal = center.getSymbolConfigByType(fishType)?.medalPrefab;
    if (isCounted || !medal) showScore(place, player, winPoint);
    else
      giveMedal(player, Medal, { art: medal === 'MedalB' ? 'medalB' : 'medalD', symbol: fishType, points: winPoint });
  }

  /** A lion, a bear or a whale takes others with it, one blast after the other. */
  private blast({ winPoint, extension }: SyncRow, player: PlayerComponent): void {
    // The first entry of the list is the special fish itself, the others are its victims, each
    // with the stage that takes it; no stage means 0.
    const { fishListInfos, v2ScopeSpecial } = extension;
    const { symbolId, stages = [] } = v2ScopeSpecial!;
    const layer = ShowLayer.current;
    const [special, ...victims] = fishListInfos;
    const place = special && proxyOf(SymbolCenterProxy).symbolMap.get(special.fishID)?.place;
    if (!layer || !special) return;
    // A blast that catches nothing is seen too.
    const last = victims.reduce((most, { stage = 0 }) => Math.max(most, stage), Math.max(0, stages.length - 1));
    // One place for each stage. With two stages listed and a victim at stage 2, `last` is 2 and
    // there are three places; the third has no centre and falls back to the special fish's place,
    // or else to the cannon.
    const places = Array.from({ length: last + 1 }, (_, stage) => stages[stage]?.center ?? place ?? player.fortPlace);
    const { first, next } = symbolId === BEAR ? BEAR_BLASTS : BLASTS;
    // Its place was read above, before it dies here. It shows only an amount, since the medal at
    // the end tells the whole win.
    this.take(special, player, true);
    playSound(CORVO_CRIES[symbolId]!);
    // The bomb takes `next` seconds for each jump, the first one included, so it lands in time
    // with the blasts only while a bear's `first` equals its `next`: 0.6, 1.2, 1.8.
    if (symbolId === BEAR) throwBear(place ?? player.fortPlace, places, next);
    for (let stage = 0; stage <= last; stage++) {
      layer.scheduleOnce(
        () => {
          this.explode(symbolId, places[stage]!, player.isUser);
          for (const victim of victims) if ((victim.stage ?? 0) === stage) this.take(victim, player, true);
        },
        first + stage * next,
      );
    }
    // One step and 0.4 seconds after the last blast. For a lion with three stages the blasts come
    // at 0.2, 0.9 and 1.6, and the end at 2.7.
    const end = first + 0.4 + (last + 1) * next;
    // Holds back the victims' part until the end: of a win of 900 with 200 for the special fish,
    // 700. `tell` is called even if the player has left by then; only the medal needs him.
    const tell = player.hold(winPoint - special.winPoint);
    layer.scheduleOnce(() => {
      tell();
      if (symbolId === WHALE) playSound(DRAWN);
      if (player.isValid) giveMedal(player, Medal, { art: 'medalE', symbol: symbolId, points: winPoint });
    }, end);
  }

  /**
   * Needs a current layer, which holds as `blast` calls it from a timer of that layer. Everyone
   * hears the whale's mark, the other blasts only the one who fired.
   */
  private explode(symbol: number, at: Point, isOwn: boolean): void {
    const { node } = ShowLayer.current!;
    if (symbol === WHALE) playOnce(node, 'whaleCircle', at, 'El_open');
    else if (symbol === BEAR) playOnce(node, 'death', at, 'bear_blowout');
    else playOnce(node, 'lion', at, 'animation');
    if (symbol === WHALE) playSound(MARK);
    else if (isOwn) playSound(49);
  }

  /** A boss pays for a hit, and goes only when it evolves. */
  private payBoss({ fishID = '', winPoint, bulletType, extension }: SyncRow, player: PlayerComponent, at: Point): void {
    const { evoOdds } = extension;
    const { symbolId, removeFish } = extension.v2Boss!;
    const symbol = proxyOf(SymbolCenterProxy).symbolMap.get(fishID);
    let steps: readonly number[] = [];
    if (evoOdds > 0 && symbol instanceof EvolutionSymbol) {
      // Set before `_setTargetOdds`, which reads it to work out the steps. A gauss bullet counts
      // as mode 1, and so does a bullet type that gives no mode.
      symbol.extraBetMode = bulletType === GAUSS_BULLET ? 1 : (extraBetMode(bulletType) ?? 1);
      symbol._setTargetOdds(evoOdds);
      ({ steps } = symbol);
    }
    rainCoins(at, player, symbolId);
    // `removeFish` alone decides whether the boss goes; `evoOdds` only decides the steps and with
    // them the medal.
    if (removeFish) {
      showDeath(at, symbolId);
      symbol?.die();
    }
    giveMedal(player, MedalACComponent, {
      art: steps.length ? 'medalA' : 'medalC',
      symbol: symbolId,
      points: winPoint,
      steps,
    });
  }
}
