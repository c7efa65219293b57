/*
 * Turns a server message about a hit into sounds and status changes on its target. judge finds the
 * target and the result under a code, then picks die, endure, payBounty or strike by the dieType
 * in the strategy table. What a strategy reads when a status begins, such as the boss's isWin, has
 * to be written before setStatus. The commands at the end differ only in their name and in the
 * code that they hand to judge.
 */
import type { Node } from '../../../../../../hosted/engine';
import { SoundEvent, SpeakSoundEvent } from '../../effects/sound/events';
import { BaseCommand, JsUtil, notify, type CommandName, type GameNotification } from '../../framework/mvc';
import type { MechanismResult, SpecialFeatureResults } from '../../protocol/result-codes';
import {
  getBulletType,
  getMechanismResultByName,
  getSpecialFeatureResultByName,
  getTargetSN,
  type SCSyncProtocolData,
} from '../../protocol/sync';
import {
  BulletTypeTableEnum,
  SoundTableEnum,
  SymbolDieTypeTableEnum as Judged,
  SymbolStateTableEnum as State,
  SymbolTableEnum,
} from '../../tables/records';
import { tables } from '../../tables/TableProxy';
import { decideBossPerformance } from './boss-performance';
import { partsOf } from './swimming';
import { SymbolProxy } from './SymbolProxy';

/*
 * What a hit means for its target. The server has decided; the target's kind says how it takes it.
 */

interface Hit {
  readonly sync: SCSyncProtocolData;
  readonly node: Node;
  readonly result: MechanismResult;
}

/**
 * A sound number of 0 or less means that there is none, so callers may pass table values
 * unchecked.
 */
const play = (sound: number) => {
  if (sound > 0) notify(SoundEvent.PLAY, sound);
};
/**
 * A result without hitResult or killCount counts as no kill.
 */
const isKilled = ({ hitResult }: MechanismResult) => (hitResult?.killCount ?? 0) > 0;
const kindOf = (node: Node) => partsOf(node).symbol.getData().tableEntityID;

function speak({ sync, node }: Hit): void {
  const { speakSoundGroupID } = partsOf(node).symbol.getSymbolTableData();
  const group = speakSoundGroupID ? tables().getSpeakSoundGroupTableData(speakSoundGroupID) : null;
  // The shooter hears every group that exists; other players hear it only where the group's row
  // has isShowByOther.
  if (group && (sync.isSelf || group.isShowByOther)) notify(SpeakSoundEvent.PLAY_SPEAK_SOUND, speakSoundGroupID);
}

/** It dies, and so may those that swim with it. */
function die(hit: Hit): void {
  const { sync, node, result } = hit;
  if (!isKilled(result)) return;
  const { symbol, feature } = partsOf(node);
  const { id, dieSound } = symbol.getSymbolTableData();
  // This sound comes on top of the row's own dieSound, which follows below for the same player.
  if (sync.isSelf && id === SymbolTableEnum.Symbol102) play(SoundTableEnum.ShellMaster_Die);
  speak(hit);
  if (sync.isSelf) play(dieSound);
  // Left on the target before the status changes, so that a strategy can tell whose shot it was,
  // as Path3DHurtSymbolStrategy does.
  feature.tempSyncData = sync;
  symbol.setStatus(State.Die);
  if (symbol.getSymbolTeamTableData()?.isDieTogether) dieTogether(node);
}

function dieTogether(dead: Node): void {
  const { sn, symbolTeamTableDataID, symbolPathEntityID } = partsOf(dead).symbol.getData();
  // The last two digits of sn tell members apart and the rest is shared: 1203 and 1207 both give
  // 12.
  const team = Math.floor(sn / 100);
  // Loops over a copy, so that a target leaving the map during setStatus can't disturb the loop.
  for (const node of Array.from(SymbolProxy.getInstance().getSymbolMap().values())) {
    const { symbol } = partsOf(node);
    const data = symbol.getData();
    const isOfTeam = Math.floor(data.sn / 100) === team && data.symbolTeamTableDataID === symbolTeamTableDataID;
    // Members on another path live on, and whoever is dying already isn't made to start again.
    if (isOfTeam && data.symbolPathEntityID === symbolPathEntityID && !symbol.isDeath()) symbol.setStatus(State.Die);
  }
}

/**
 * The fields of the boss's component that perform works with. It reads all but isWin, and writes
 * back isWin, time and the two steps.
 */
interface Boss {
  canHurt: boolean;
  canWinMove: boolean;
  canWinStayOn: boolean;
  isHit: boolean;
  isWin: boolean;
  time: number;
  timeMax: number;
  playHitAnimationTimeStep1: number;
  playHitAnimationTimeStep1Max: number;
  playHitAnimationTimeStep2: number;
  playHitAnimationTimeStep2Max: number;
}

/** No hit kills it. */
function endure(hit: Hit): void {
  const { node, result } = hit;
  const isWin = result.totalWin !== 0;
  const kind = kindOf(node);
  // The boss is asked even when nothing was won, since decideBossPerformance takes isWin as one of
  // its inputs. Other kinds answer only to a win.
  if (kind === SymbolTableEnum.Symbol_100) return perform(hit, isWin);
  if (!isWin) return;
  // Symbol200 bursts its particles in place of speaking.
  if (kind !== SymbolTableEnum.Symbol200) return speak(hit);
  (node.getComponent('Symbol200SymbolComponent') as { explodeParticle(): void } | null)?.explodeParticle();
}

function perform(hit: Hit, isWin: boolean): void {
  const boss = hit.node.getComponent('Symbol100SymbolComponent') as Boss | null;
  if (!boss) return;
  const decision = decideBossPerformance(
    {
      canHurt: boss.canHurt,
      isPerforming: boss.isHit,
      canWinMove: boss.canWinMove,
      canWinStayOn: boss.canWinStayOn,
      time: boss.time,
      timeMax: boss.timeMax,
      step1: boss.playHitAnimationTimeStep1,
      step1Max: boss.playHitAnimationTimeStep1Max,
      step2: boss.playHitAnimationTimeStep2,
      step2Max: boss.playHitAnimationTimeStep2Max,
    },
    isWin,
  );
  // The counters are kept even when nothing is played; otherwise the next hit would be decided on
  // old values.
  boss.time = decision.time;
  boss.playHitAnimationTimeStep1 = decision.step1;
  boss.playHitAnimationTimeStep2 = decision.step2;
  if (decision.speak) speak(hit);
  if (!decision.play) return;
  // Has to precede setStatus: the hurt strategy reads isWin to choose whether to show the hurt
  // effect.
  boss.isWin = decision.isWin;
  partsOf(hit.node).symbol.setStatus(State.Hurt);
}

const BOUNTY = 3;

/** It has a bounty, which not every shot wins. */
function payBounty({ sync, node, result }: Hit): void {
  const feature = getSpecialFeatureResultByName(sync, 'SF_48');
  // Two ways lead to the bounty: a Bazooka bullet that kills, or an SF_48 result with its flag set
  // and awardType 3. A kill by another bullet is not enough by itself.
  const byCannon = getBulletType(sync) === BulletTypeTableEnum.Bazooka && isKilled(result);
  if (!byCannon && !(feature?.flag && feature.awardType === BOUNTY)) return;
  partsOf(node).symbol.setStatus(State.Die);
  if (sync.isSelf && kindOf(node) === SymbolTableEnum.Symbol_101) play(SoundTableEnum.GourdDead);
}

/** Shows what follows when such a target is hurt or dies. */
interface Show {
  play(): void;
}
type ShowClass = new (
  sync: SCSyncProtocolData,
  feature: SpecialFeatureResults['SF_52'],
  position: Node['worldPosition'],
  lockPoint: Node['worldPosition'],
) => Show;

const HURTS = 1;
const SHOWS: Readonly<Record<number, string>> = { [HURTS]: 'CrabHurt', 2: 'CrabDie' };

/** Lightning strikes from it, when it is hurt or when it dies. */
function strike({ sync, node }: Hit): void {
  const feature = getSpecialFeatureResultByName(sync, 'SF_52');
  const { showType } = feature ?? {};
  if (!feature || !showType) return;
  // Copied before the status changes, so the show starts from where the target was when it was
  // hit.
  const position = node.worldPosition.clone();
  const lock = node.getComponent('LockPointSymbolComponent') as { getLockPoint(): Node['worldPosition'] } | null;
  const lockPoint = lock?.getLockPoint().clone() ?? position;
  const { symbol } = partsOf(node);
  // Any showType other than 1 counts as dying, not just the 2 that has a show of its own.
  const next = showType === HURTS ? State.Hurt : State.Die;
  const crab = node.getComponent('Symbol104SymbolComponent') as { isCriticalHit: boolean } | null;
  const status = symbol.getStatus();
  // The flag is up only while setStatus runs and is lowered right after, so a reader has to look
  // at it within that call. It needs a target that goes from Move to Hurt.
  if (crab) crab.isCriticalHit = status === State.Move && next === State.Hurt && !!feature.multiplierFlag;
  // A target that swims may be hurt or die, and a hurt one may still die. A second hurt during the
  // first changes no status, yet its show is played all the same.
  if (status === State.Move || (status === State.Hurt && next === State.Die)) symbol.setStatus(next);
  if (crab) crab.isCriticalHit = false;
  // Shows are found by their registered names; a name that yields no class just leaves the show
  // out.
  const show = JsUtil.getClassByName<Show>(SHOWS[showType] ?? '') as ShowClass | undefined;
  if (show) new show(sync, feature, position, lockPoint).play();
}

const KINDS: Readonly<Record<number, (hit: Hit) => void>> = {
  [Judged.Death]: die,
  [Judged.Immortal]: endure,
  [Judged.Bounty]: payBounty,
  [Judged.DeathSp]: strike,
};

/** Lets a hit's target take what the server has decided under a code. */
export function judge(sync: SCSyncProtocolData, code: string): void {
  // The target may have left the sea before the message came; then nothing happens.
  const node = SymbolProxy.getInstance().getObjectBySN(getTargetSN(sync));
  const result = getMechanismResultByName(sync, code);
  if (!node || !result) return;
  const dieType = tables().getSymbolStrategyTableData(kindOf(node))?.dieType;
  // A dieType of 0, or one without an entry in KINDS, leaves the target as it is.
  if (dieType) KINDS[dieType]?.({ sync, node, result });
}

const judging = (NAME: CommandName, code: string) =>
  class extends BaseCommand {
    /**
     * The NAME on the right is the parameter of judging, so each class made here carries its own
     * name.
     */
    static override readonly NAME = NAME;
    override execute(notification: GameNotification): void {
      judge(notification.getBody() as SCSyncProtocolData, code);
    }
  };

export const SYMBOL_COMMANDS = [
  judging('MN056SCSyncSymbolCommand', 'MN_056'),
  judging('MN058SCSyncSymbolCommand', 'MN_058'),
  judging('MN059SCSyncSymbolCommand', 'MN_059'),
];
