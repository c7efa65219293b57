/*
 * Turns each hit of a battle event into what the player sees and hears: a net, then for a capture
 * the money, the sounds and the fish's end. Every prize gets an `Act` of its own, kept with the
 * time it is over. `tick` has to be called regularly, since it runs the jobs that are due, such as
 * the coins, and ends the acts that are through; `dispose` ends those still running. Much of the
 * playing goes through `reports.attempt`, whose result may be undefined.
 */
import type { Mirror7011BattleEvent, Mirror7011Hit, Mirror7011Projectile } from '../../../../v2/src/mirror7011/records';
import { NORMAL_SHOT, PAID_CANNONS, RANGE_SHOT } from '../../../../v2/src/mirror7011/weapons';
import type { Node } from '../../page/engine/members';
import type { RoomParts } from '../parts';
import { Act } from '../rewards/Act';
import { presentMirror7011CaptureCash } from '../rewards/capture-cash';
import type { Fish } from './Fish';

/** What is known of the shot that has hit. */
export type HittingShot = Partial<Pick<Mirror7011Projectile, 'bulletType' | 'power' | 'rotationY'>>;

const NET_SECONDS = 1;
const DEATH_SECONDS = 5;
const OMBREL = 100;
const SHELL = 102;
const LAUNCHER = 200;
/** These are played by the bonus game that they open. */
const TAKEN: readonly unknown[] = ['firecracker', 'hammer'];
/**
 * Time an act is kept beyond the seconds its presentation asked for.
 */
const LINGER_MS = 200;

/**
 * Even on both sides: a radius of 30 gives -30 up to 30, and 0 gives no shift.
 */
const spread = (radius: number) => (Math.random() * 2 - 1) * radius;

/** Shows what shots do: nets, ends, and the money that comes out. */
export class Hits {
  /**
   * Each running prize with its end, in milliseconds of the presentation clock.
   */
  private readonly acts = new Map<Act, number>();

  constructor(
    private readonly parts: RoomParts,
    private readonly fish: Fish,
  ) {}

  show(event: Mirror7011BattleEvent, hit: Mirror7011Hit, shot: HittingShot | undefined): void {
    const { reports, audio, art, selfSeat } = this.parts;
    const { fishId, symbolId, position } = hit;
    const { seat = -1 } = event;
    // The net opens for every hit, also where nothing is caught.
    reports.attempt(`MIRROR7011_HIT_NET_PLAY:${shot?.bulletType}`, () => this.cast(hit, shot));
    if (!hit.captured) return;
    // A fish that sets off a special isn't paid here as an ordinary catch.
    const special = event.specials?.find(({ sourceFishId }) => sourceFishId === fishId);
    if (!special) this.pay(hit, seat, shot);
    // Comes after the payment: a fish that survives its capture still pays, but has no end and
    // stays in the sea.
    if (hit.survives) return;
    // Leaves before the sounds and the death effect, and takes the fish away without its dying
    // clip.
    if (TAKEN.includes(special?.kind)) return this.fish.remove(fishId);
    const row = art.table.symbols?.[symbolId];
    const isOwn = seat === selfSeat;
    // The voice is played for any seat, with a word on whether it is the player's own; the two
    // death sounds below are for the player's own catches only.
    if (row?.speakSoundGroupID && symbolId !== OMBREL) audio.playVoice(row.speakSoundGroupID, isOwn);
    if (isOwn && row?.dieSound) audio.play(row.dieSound);
    if (isOwn && symbolId === SHELL && art.table.shellDeathSound) audio.play(art.table.shellDeathSound);
    const effect = art.deaths.get(symbolId);
    if (effect)
      reports.attempt(`MIRROR7011_DEATH_EFFECT_PLAY:${symbolId}`, () =>
        this.burst(effect, { position, seconds: DEATH_SECONDS, watch: true }),
      );
    this.fish.die(fishId, symbolId, position);
  }

  private burst(
    prefab: Parameters<RoomParts['effects']['play']>[0],
    place: { position: Mirror7011Hit['position']; seconds: number; rotation?: number; watch?: boolean },
  ): Node {
    return this.parts.effects.play(prefab, { parent: this.parts.stage.effects, ...place });
  }

  /** The net that opens where a shot has hit. */
  private cast({ position }: Mirror7011Hit, shot: HittingShot | undefined): void {
    const { art, reports } = this.parts;
    const type = shot?.bulletType;
    if (type === undefined) return reports.once('MIRROR7011_HIT_WEAPON_UNAVAILABLE');
    const row = art.table.weaponAssets[type]?.sourceBullet;
    // A range shot borrows the normal shot's net, while its scatter and turning still come from
    // its own row.
    const net = art.nets.get(type === RANGE_SHOT ? NORMAL_SHOT : type);
    if (!row || !net) return;
    const radius = row.isRandomPointByNet ? (row.randomPointRangeByNet ?? 0) : 0;
    const turned = row.isRandomRotationByNet ? spread(row.randomRotationRangeByNet ?? 0) : 0;
    // x and z are rolled apart, so nets scatter over a square. A net that turns with its bullet
    // ignores the random turn.
    this.burst(net, {
      position: { x: position.x + spread(radius), y: position.y, z: position.z + spread(radius) },
      rotation: row.isRotationByBullet ? (shot?.rotationY ?? 0) : turned,
      seconds: NET_SECONDS,
    });
  }

  private pay({ symbolId, reward, position }: Mirror7011Hit, seat: number, shot: HittingShot | undefined): void {
    const { art, reports, stage, screen, guns, audio, selfSeat } = this.parts;
    // Written as "not above 0" so that a reward that is no number is turned away too.
    if (!(Number(reward) > 0) || !stage.forts[seat]) return;
    if (shot?.bulletType === undefined) return reports.once('MIRROR7011_CASH_WEAPON_UNAVAILABLE');
    const rewards = art.table.captureRewards?.[symbolId]?.[rewardCode(symbolId, PAID_CANNONS.has(shot.bulletType))];
    if (!rewards) return;
    const self = seat === selfSeat;
    const act = new Act(this.parts.presentationNow);
    // Odds are the reward in bets: 500 from a shot of power 10 makes 50. A missing power makes
    // NaN, which fits no coin style, so the sum is shown without coins.
    const cash = reports.attempt(`MIRROR7011_CASH_PRESENTATION:${symbolId}`, () =>
      presentMirror7011CaptureCash({
        act,
        scores: screen.rewards,
        coins: stage.coins,
        coinPrefab: art.coin,
        score: art.scoreFor(self, rewards.score),
        coinStyles: rewards.coins,
        odds: Number(reward) / (shot.power ?? NaN),
        amount: this.parts.format(reward),
        self,
        pointOf: screen.pointOf,
        start: () => position,
        // Asked when the coins set out, so they head for where the cannon is then.
        fort: () => guns.fortAt(seat).worldPosition,
        sound: audio.play,
      }),
    );
    // Without a result the act is ended at once and never enters `acts`. Otherwise 1.39 seconds,
    // for example, keep it for 1390 + 200 = 1590 ms.
    if (cash === undefined) act.end();
    else this.acts.set(act, this.parts.presentationNow() + cash * 1000 + LINGER_MS);
  }

  tick(): void {
    const now = this.parts.presentationNow();
    for (const [act, end] of this.acts) {
      const isThrough = this.parts.reports.attempt('MIRROR7011_CASH_PRESENTATION_JOB', () => {
        for (const run of act.due()) run();
        return now >= end;
      });
      // Only a plain false keeps the act. An undefined result ends it as well, so a failing job
      // isn't tried again each tick.
      if (isThrough === false) continue;
      act.end();
      this.acts.delete(act);
    }
  }

  dispose(): void {
    for (const act of this.acts.keys()) act.end();
    this.acts.clear();
  }
}

/** How a prize is paid out, by the names of "room-art.json". */
function rewardCode(symbolId: number, isPaid: boolean): string {
  // 200 gets this code from any weapon, 101 only from a paid one. Below, a paid catch of symbol 5
  // gives MN_058, while an unpaid one, or a paid 102, gives MN_056.
  if (symbolId === LAUNCHER || (symbolId === 101 && isPaid)) return 'MN_059';
  return isPaid && symbolId < OMBREL ? 'MN_058' : 'MN_056';
}
