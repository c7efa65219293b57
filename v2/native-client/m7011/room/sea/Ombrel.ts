/*
 * Plays the boss's tour and the payments that belong to it. Each boss that appears on a known path
 * gets an act, which derives clip, sounds and lights from the time since his birth and answers
 * hits when the path allows it. News of hits reaches that act through the fish's body, while a
 * special that ends with plain cash sets off score and coins. The tick looks at the acts of all
 * bosses to decide on the song and on the camera's flight.
 */
import { moneyText } from '../../../../src/numeric/money';
import type { Mirror7011Special } from '../../../../src/mirror7011/records';
import type { Mirror7011SpecialChange } from '../../../../src/mirror7011/specials/Mirror7011SpecialModel';
import { sampleM7011Track, type Point3 } from '../../../../src/packages/model';
import type { ServerMs } from '../../../../src/records/authority';
import { M7011EmbeddedParticles, M7011OmbrelParticles, type M7011Art } from '../../art';
import { MIRROR7011_BONES, OMBREL } from '../../../../src/mirror7011/art';
import { CONTROL_TEXTS } from '../../texts';
import type { Coins } from '../catches/Coins';
import type { Prizes } from '../catches/Prizes';
import { OMBREL_SONG } from '../M7011Sounds';
import type { M7011News, M7011Part } from '../M7011Part';
import { clipMs, type M7011Table } from '../M7011Table';
import { placeOf } from '../specials/place-of';
import type { Sea } from './Sea';
import type { Body, BodyAct } from './Shoal';

type Path = M7011Art['ombrel']['paths'][string];

const FIRST_CLIP = 'Idel_A';
const VOICES = 1;
const SOUNDS = { hurt: 24003, pays: 24004 };
/** Seconds of his tour. Who joins late, or hasn't looked for longer, doesn't hear all that has been. */
const OPENING = 0.2;
/**
 * A first look within the opening counts from -1, so at 0.2 seconds the gap is 1.2. This limit has
 * to stay above that, or the opening sounds would be dropped.
 */
const LONGEST_GAP = 1.25;

/** Whether the last switch of that name before a moment of his tour was "on". */
function isOpen({ events }: Path, seconds: number, name: string): boolean {
  // The events have to be in order of time, since the search stops at the first later one. With
  // hurtOn at 2 and hurtOff at 5, second 3 is open and second 6 isn't; before the first switch it
  // is closed.
  let open = false;
  for (const { frame, func } of events) {
    if (frame > seconds) break;
    if (func.trim().startsWith(name)) open = func.trim() === `${name}On`;
  }
  return open;
}

/** What the boss does on his tour: clips, sounds and lights as his path says, and answers to hits. */
class OmbrelAct implements BodyAct {
  private shown = FIRST_CLIP;
  /**
   * How far the tour has been played, undefined until age is first asked for.
   */
  private seconds: number | undefined;
  private hits = 0;
  /**
   * Answers given so far while moving and while staying, each with a limit of its own for the
   * whole tour.
   */
  private moves = 0;
  private stays = 0;
  private answer:
    | { readonly clip: string; readonly from: ServerMs; readonly until: ServerMs; readonly won: boolean }
    | undefined;
  private readonly trail;
  private readonly hurt;

  constructor(
    private readonly table: M7011Table,
    private readonly body: Body,
    readonly path: Path,
    trails: M7011OmbrelParticles,
    hurts: M7011EmbeddedParticles,
  ) {
    this.trail = trails.attach(body.actor.node, path);
    this.hurt = hurts.attach(body.actor.node);
  }

  /**
   * Decides whether a hit is answered. The path must allow hurting at that moment; then the voice
   * for the player's own win is heard even if no clip follows. A clip needs an open window, no
   * running answer, and room within the limits.
   */
  react(at: ServerMs, isOwn: boolean, won: boolean): void {
    const { path, table, body } = this;
    const { reaction, body: clips } = table.art.ombrel;
    const seconds = (at - body.bornAt) / 1000;
    if (!isOpen(path, seconds, 'hurt')) return;
    if (won && isOwn) table.sounds.voice(VOICES, true);
    const [moves, stays] = [isOpen(path, seconds, 'winMove'), isOpen(path, seconds, 'winStay')];
    if ((this.answer && at < this.answer.until) || !(moves || stays)) return;
    this.hits += 1;
    // Hits that pay nothing are answered at every timeMax-th one: with 3, the third and the sixth.
    // Those that land during an answer have returned above and don't count.
    if (!won && this.hits % reaction.timeMax !== 0) return;
    if (moves ? this.moves >= reaction.moveMax : this.stays >= reaction.stayMax) return;
    if (moves) this.moves += 1;
    else this.stays += 1;
    if (won) this.hits = 0;
    // Only a win on the move has a clip of its own; a win while he stays looks like a plain hit
    // but still plays the paying sound.
    const clip = won && moves ? 'Win_Move' : 'Hit';
    this.answer = { clip, from: at, until: at + clipMs(clips.get(clip)), won };
    table.sounds.effect(SOUNDS.hurt);
    if (won) table.sounds.effect(SOUNDS.pays);
  }

  /**
   * Brings the tour up to the given time, sets the model that fits and returns the age within its
   * clip. The tour's time runs on during an answer, so afterwards he goes on where the path has
   * got to by then.
   */
  age(now: ServerMs): number {
    const { path, body, table } = this;
    const clips = table.art.ombrel.body;
    // Tour time never runs backwards, even if the clock does, and stays between 0 and the path's
    // duration. Otherwise sounds could be heard twice.
    const seconds = Math.max(this.seconds ?? 0, Math.min(path.duration, Math.max(0, now - body.bornAt) / 1000));
    // Whoever sees him from the start hears events at second 0 too, because those are later than
    // -1. Whoever comes later starts at the present moment and hears nothing of the past.
    this.listen(this.seconds ?? (seconds <= OPENING ? -1 : seconds), seconds);
    this.seconds = seconds;
    const segment = path.body.findLast(({ begin }) => begin <= seconds);
    const answer = this.answer && now < this.answer.until ? this.answer : undefined;
    const clip = answer?.clip ?? segment?.clip ?? FIRST_CLIP;
    const model = clips.get(clip);
    // A clip without a model leaves the old one on and isn't noted as shown.
    if (clip !== this.shown && model) {
      this.shown = clip;
      body.actor.setModel(model);
    }
    if (answer) return Math.max(0, now - answer.from);
    if (!segment) return 0;
    // After its end a segment holds its last pose. From 4 to 6 with playSpeed 2 and a clip speed
    // of 1, second 7 gives (6 - 4) * 1000 * 2 = 4000.
    return ((Math.min(seconds, segment.end) - segment.begin) * 1000 * segment.playSpeed) / (model?.clip?.speed ?? 1);
  }

  private listen(from: number, to: number): void {
    if (to - from > LONGEST_GAP) return;
    for (const { frame, func, params } of this.path.events) {
      const id = Number(params[0]);
      // The start is excluded and the end included, so adjoining calls don't play an event twice.
      // The song is left to the tick of Ombrel, which can also stop it.
      if (func === 'playSound' && frame > from && frame <= to && id && id !== OMBREL_SONG) this.table.sounds.effect(id);
    }
  }

  draw(frame: number, now: ServerMs, age: number, place: Point3): void {
    const { table, body, answer } = this;
    const { art, extras } = table;
    const isAnswering = answer !== undefined && now < answer.until;
    const bones = (path: string) => body.actor.attachment(age, path);
    // The time of the winning hit, passed on just as long as its answer lasts.
    const won = isAnswering && answer.won ? answer.from : undefined;
    this.trail.draw(art.camera, frame, this.seconds ?? 0, place, body.yaw, bones(MIRROR7011_BONES.ombrel), won);
    const clip = isAnswering && answer.clip === 'Hit' ? art.ombrel.body.get('Hit')?.clip : undefined;
    this.hurt.draw(art.camera, frame, age, place, body.yaw, clip, bones, extras);
  }

  dispose(): void {
    this.trail.dispose();
    this.hurt.dispose();
  }
}

/** The lord of the sea: his tours, his song, the camera that follows his entry, and what he pays on the way. */
export class Ombrel implements M7011Part {
  private readonly trails: M7011OmbrelParticles;
  private readonly hurts: M7011EmbeddedParticles;
  private isHeard = false;

  constructor(
    private readonly table: M7011Table,
    private readonly sea: Sea,
    private readonly coins: Coins,
    private readonly prizes: Prizes,
  ) {
    const { art, depth } = table;
    const { effects, paths } = art.ombrel;
    this.trails = new M7011OmbrelParticles(effects, depth);
    this.hurts = new M7011EmbeddedParticles(effects.embedded, depth);
    // The act has to be attached when the body is new, because meet finds it there. A boss on a
    // path that the art lacks gets none and swims without clips of his tour.
    sea.fish.onNew = ({ symbolId, pathId }, body) => {
      const path = symbolId === OMBREL ? paths[pathId] : undefined;
      if (path) body.act = new OmbrelAct(table, body, path, this.trails, this.hurts);
    };
  }

  meet({ event: { at, hits = [], specials = [] }, isLate, isOwn }: M7011News): void {
    if (isLate) return;
    for (const { symbolId, fishId, reward } of hits) {
      const act = symbolId === OMBREL ? this.sea.fish.bodies.get(fishId)?.act : undefined;
      const special = specials.find(({ sourceFishId }) => sourceFishId === fishId);
      // The hit itself may pay nothing while a special from the same fish does; that is a win as
      // well.
      const won = reward !== '0' || (special !== undefined && special.totalReward !== '0');
      if (act instanceof OmbrelAct) act.react(at, isOwn, won);
    }
  }

  special({ value }: Mirror7011SpecialChange): void {
    if (value.phase === 'ended' && paysCash(value)) this.pay(value);
  }

  private pay({ ownerSeat, totalReward, sourceResult, sourceFishId, sourceGeneration }: Mirror7011Special): void {
    const { table } = this;
    const { score, coins } = table.art.ombrel;
    const place = placeOf(sourceResult.position);
    // Without a place there is nowhere for coins to come from, so the sum is shown instead.
    if (!place) return this.prizes.sum(CONTROL_TEXTS.critical, moneyText(totalReward), ownerSeat === table.ownSeat);
    if (score) this.prizes.score(place, totalReward, ownerSeat, score);
    // The coins keep coming from the boss as he moves. If he is gone, or the same id now belongs
    // to another generation, they come from the place of the hit.
    const origin = () => {
      const boss = table.model.fish.get(sourceFishId);
      return boss?.generation === sourceGeneration ? boss.position : place;
    };
    this.coins.erupt(coins, Number(sourceResult.totalOdds), origin, ownerSeat);
  }

  tick(): void {
    const { table } = this;
    const { camera: timeline } = table.art.ombrel;
    // Infinity stands for no boss on tour and makes isEntering false below.
    let youngest = Infinity;
    let isHeard = false;
    for (const { act, bornAt } of this.sea.fish.bodies.values()) {
      const seconds = (table.now - bornAt) / 1000;
      if (!(act instanceof OmbrelAct) || seconds < 0 || seconds >= act.path.duration) continue;
      youngest = Math.min(youngest, seconds);
      // The latest event that names the song decides: playSound turns it on, any other function
      // turns it off.
      const song = act.path.events.findLast(
        ({ frame, params }) => frame <= seconds && Number(params[0]) === OMBREL_SONG,
      );
      isHeard ||= song?.func === 'playSound';
    }
    if (isHeard !== this.isHeard) table.sounds.setSong({ ombrel: (this.isHeard = isHeard) });
    // With a duration of 6 and a speed of 2 the flight lasts 3 seconds, and at second 1 the tracks
    // are sampled at 2. Of several bosses the youngest leads the camera.
    const isEntering = youngest < timeline.duration / timeline.speed;
    const at = (property: string): Point3 => {
      const track = timeline.tracks.find((each) => each.property === property);
      const [x = 0, y = 0, z = 0] = track ? sampleM7011Track(track, youngest * timeline.speed) : [];
      return { x, y, z };
    };
    if (isEntering) table.art.camera.pose(at('position'), at('eulerAngles'));
    else table.art.camera.pose();
  }

  dispose(): void {
    // The art outlives the room.
    this.table.art.camera.pose();
    this.trails.dispose();
    this.hurts.dispose();
  }
}

/** The boss pays plain cash where others show a board. */
export const paysCash = ({ kind, symbolId, criticalMultiplier, totalReward }: Mirror7011Special): boolean =>
  kind === 'critical' && symbolId === OMBREL && criticalMultiplier === 1 && totalReward !== '0';
