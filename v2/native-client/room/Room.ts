import { perfBegin, perfEnd, perfFrame } from '../../../client/src/shared/Perf';
import { frames, SceneNode } from '../../../engine/index';
import { RoomLifecycle } from '../../client/keel/RoomLifecycle';
import { sameRoom, sameState, scopeOf } from '../../client/keel/scope';
import { missingFileText } from '../../client/main/player-texts';
import * as hands from '../../src/hand/hand';
import { APP_HANDS, type AppHandRules } from '../../src/hand/rules';
import { isRecord, requireValue } from '../../src/primitives';
import type { RoomPacket } from '../../src/records/room-packet';
import { Finger, type FingerUse } from './Finger';
import { isOut, type NativeRoom, type NativeRoomOptions } from './native-room';
import { RoomLink, type RoomPhase } from './RoomLink';
import { Faults } from './RoomPart';
import { RoomTime } from './RoomTime';

/** What a family adds to a room: how its player gets his seat, and what he sees then. `README.md` shows how. */
export interface FamilyRoom {
  /** Its frames are measured under this name. */
  readonly frameLabel: string;
  /** The code for a player who is in a room already, or who comes twice. */
  readonly occupiedCode: string;
  /** What the player reads for a code. The app has words for the others. */
  readonly texts?: Readonly<Record<string, string>>;
  /** So many packets that come before the player has his seat are followed afterwards; none if not given. */
  readonly keepsEarly?: number;

  /** Asks for the seat, calls `room.bind` as soon as the authority has given it, and makes what the room shows. */
  admit(): Promise<void>;
  /** The player has come in: music, for one. */
  start?(): void;
  /** Follows the family's own packets. Departures, clock and maintenance have been seen to. What it throws is shown to the player. */
  follow(packet: RoomPacket): void;
  /** Once in a frame, on the device's steady clock. `isAwake`: neither paused by the authority nor on the way out. */
  frame(now: number, isAwake: boolean): void;
  /** The hand has let go of everything that fires: so does whatever else the family has. Asked for at any time, also twice. */
  stop(): void;
  /** The authority has paused the room, or lets it go on. */
  paused?(isPaused: boolean): void;
  /** Asks the authority to let the player go, where that isn't a plain "room.leave". Throws if it doesn't. */
  leave?(): Promise<void>;
  /** `room.layer` with all its nodes and the room's timers go by themselves. */
  dispose(): void;
}

const SETTLING = '正在结算…';
const DRAINING = 'SERVER_DRAINING';
const MENTIONED_MS = 5000;
/** A player who is led out and hears no more of it is let out by the app. */
const LONGEST_DEPARTURE_MS = 15_000;

/**
 * A room of the app, whatever its family: from the player's entry until he has left. It decides in which order packets are
 * followed, and sees to it that he can always leave.
 */
export class Room implements NativeRoom {
  readonly link: RoomLink;
  readonly time = new RoomTime();
  /** Holds all that the room shows. It is seen once the player is in. */
  readonly layer = new SceneNode('room');
  /** The player's: his finger on the pond, what he follows, and how soon he may fire again. */
  readonly hand: hands.Hand;
  private readonly rules: AppHandRules;
  private readonly family: FamilyRoom;
  private readonly lifecycle = new RoomLifecycle();
  private readonly faults = new Faults();
  private finger: Finger | undefined;
  private generation = 0;
  /** What came before the player had his seat. */
  private readonly early: RoomPacket[] = [];
  private shownCode = '';
  /** What is shown for a while: no answer takes it away. */
  private mentioned: object | undefined;
  /** What the authority has said of its maintenance, until the room goes on. `isHeld`: the room's clock stands still. */
  private notice = { words: '', isHeld: false };
  /** The player has asked to be let out. */
  private isAsked = false;

  constructor(
    readonly options: NativeRoomOptions,
    join: (room: Room) => FamilyRoom,
  ) {
    this.link = new RoomLink(options.gateway, () => this.clearError());
    this.rules = APP_HANDS[options.room.keel!.sourceId as keyof typeof APP_HANDS];
    this.hand = hands.newHand(this.rules, { x: 0, y: 0 });
    this.layer.visible = false;
    options.root.add(this.layer);
    try {
      this.family = join(this);
    } catch (error) {
      this.layer.destroy();
      throw error;
    }
  }

  async enter(): Promise<void> {
    const { family, link, options } = this;
    requireValue(link.phase === 'waiting' && !options.gateway.scope, family.occupiedCode);
    link.phase = 'entering';
    this.generation = this.lifecycle.begin();
    await family.admit();
    requireValue(link.isActive, 'STALE_ROUTE');
    for (const packet of this.early.splice(0)) this.receive(packet);
    this.layer.visible = true;
    frames.each(this, () => this.frame());
    family.start?.();
  }

  /** The player has his seat: packets are followed from now on, and requests name it. */
  bind(seat: unknown, refusal = 'STALE_ROUTE'): void {
    const { link, options, lifecycle, generation } = this;
    requireValue(sameRoom(options.gateway.scope, seat as object), refusal);
    const scope = scopeOf(seat);
    requireValue(lifecycle.bind(scope, generation), refusal);
    link.scope = scope;
    link.phase = 'playing';
  }

  receive(packet: RoomPacket): void {
    const { link, family, early } = this;
    const { event, body, scope } = packet;
    if (link.phase === 'disposed') return;
    if (event === 'maintenance') return this.maintain(body);
    if (!link.scope) {
      if (early.length < (family.keepsEarly ?? 0)) early.push(packet);
      return;
    }
    if (!sameState(scope, link.scope)) return;
    // Whoever is told nothing of the reason is out all the same.
    const departure = this.lifecycle.receive(event, { reason: 'manual', ...(body as object) });
    if (departure) return this.depart(departure, body);
    try {
      if (event === 'source.clock') this.followClock(body as { at: number; paused?: unknown });
      else family.follow(packet);
    } catch (error) {
      // What was shown of it stays, and the room goes on: the connection is not to blame.
      this.stop();
      this.tell(error);
    }
  }

  /** Lets what an answer brings take the road of all packets, unless the player has another seat by now. */
  receiveReply(event: string, reply: { readonly scope?: unknown }): void {
    const { scope } = this.link;
    if (scope && sameRoom(reply.scope as object, scope)) this.receive({ event, body: reply, scope });
  }

  private followClock({ at, paused }: { at: number; paused?: unknown }): void {
    // An older state tells of an older pause.
    if (!this.time.observe(at)) return;
    if (paused) this.notice.isHeld = true;
    this.pause(!!paused);
  }

  private pause(isPaused: boolean): void {
    const { link, family } = this;
    const isNew = link.paused !== isPaused;
    link.paused = isPaused;
    if (isNew && link.scope) family.paused?.(isPaused);
    if (isPaused) this.stop();
    else if (isNew) this.endNotice();
  }

  private endNotice(): void {
    const { words, isHeld } = this.notice;
    this.notice = { words: '', isHeld: false };
    if (this.shownCode !== DRAINING) return;
    // Maintenance that is announced for later stops nothing yet: the player has time to read of it.
    if (isHeld) this.say('');
    else this.mention(words);
  }

  /** The room rests until the authority's clock says that it goes on. */
  private maintain(body: unknown): void {
    this.pause(true);
    const message = isRecord(body) && body.message;
    const words = message ? String(message) : this.wordsFor(DRAINING);
    this.notice.words = words;
    this.say(words, DRAINING);
  }

  private depart(departure: 'departing' | 'left', body: unknown): void {
    const { link, options } = this;
    link.phase = 'departed';
    this.stop();
    const { reason = 'manual' } = body as { reason?: unknown };
    const { words, isHeld } = this.notice;
    // Whom maintenance puts out has read why.
    const why = isHeld && words && reason === 'manual' ? words : String(reason);
    if (departure === 'left') return options.closed(this.isAsked ? '' : why);
    this.say(SETTLING);
    frames.after(this, LONGEST_DEPARTURE_MS, () => options.closed(''));
  }

  /** The player wants to go. If the authority can't be asked he stays, and may try again. */
  async leave(): Promise<void> {
    const { link, family, options } = this;
    // The app couldn't let him out before: it tries again.
    if (link.phase === 'departed') return options.closed('');
    if (link.phase !== 'playing') return;
    link.phase = 'leaving';
    this.isAsked = true;
    this.stop();
    this.say(SETTLING);
    await link.settled();
    // He may have been led out meanwhile.
    const isIn = (phase: RoomPhase) => link.phase === phase;
    if (!isIn('leaving')) return;
    try {
      if (link.isBound) await (family.leave ? family.leave() : link.request('room.leave', {}));
    } catch (error) {
      if (!isOut(error)) {
        this.isAsked = false;
        if (isIn('leaving')) link.phase = 'playing';
        throw error;
      }
    }
    if (isIn('disposed')) return;
    link.phase = 'departed';
    options.closed('');
  }

  /** For the exit of the room's own controls. */
  readonly exit = (): void => this.run(this.leave());

  /** Lets the player aim and fire with a finger on the pond, from now until the room ends. */
  followFinger(pond: SceneNode, use: Omit<FingerUse, 'suspend'>): void {
    this.finger = new Finger(pond, { ...use, suspend: this.stop }, this.hand);
  }

  /** Ends the press that is under way: only a new one fires again. */
  letGo(): void {
    hands.letGo(this.hand);
  }

  /** The player takes another bet: what he fired on and on he has to ask for anew, as far as his game wants that. */
  readonly endForBet = (): void => {
    const { betEnds } = this.rules;
    if (betEnds === 'fire') this.stop();
    else if (betEnds === 'press') this.letGo();
  };

  /** Lets go of everything that fires. */
  readonly stop = (): void => {
    hands.stopFiring(this.hand);
    this.faults.guard(() => this.family.stop());
  };

  /** Lets work go on, and shows the player if it fails. */
  run(work: Promise<unknown>): void {
    work.catch((error: unknown) => this.tell(error));
  }

  /** Does something later, if the player is still playing here then. While he asks to leave it waits: he may have to stay. */
  later(ms: number, step: () => void): void {
    frames.after(this, ms, () => {
      if (this.link.isCurrent) step();
      else if (this.link.phase === 'leaving') this.later(ms, step);
    });
  }

  /** A fault that comes again and again is told once. */
  tell(error: unknown): void {
    const code = error instanceof Error ? error.message : String(error);
    if (this.link.phase === 'disposed' || code === this.shownCode) return;
    this.say(missingFileText(error) ?? this.wordsFor(code), code);
  }

  /** Tells the player something that no fault has caused, for a while. */
  mention(words: string, ms = MENTIONED_MS): void {
    this.say(words);
    const mentioned = (this.mentioned = {});
    frames.after(this, ms, () => {
      if (this.mentioned === mentioned) this.say('');
    });
  }

  private say(words: string, code = ''): void {
    this.shownCode = code;
    this.mentioned = undefined;
    this.options.status(words);
  }

  private wordsFor(code: string): string {
    const { texts = {} } = this.family;
    return Object.hasOwn(texts, code) ? texts[code]! : code;
  }

  /** The authority has done what it was asked for: what went wrong before is over. Maintenance isn't. */
  clearError(): void {
    const { link, shownCode } = this;
    const isResting = link.paused && shownCode === DRAINING;
    if (shownCode && !isResting && link.phase !== 'disposed') this.say('');
  }

  private frame(): void {
    const { link, time, family } = this;
    const isAwake = link.isActive && !link.paused;
    const now = time.now();
    perfFrame();
    const begin = perfBegin();
    time.animation.frame(isAwake);
    this.faults.guard(() => family.frame(now, isAwake));
    perfEnd(family.frameLabel, begin);
  }

  dispose(): void {
    const { link, family } = this;
    if (link.phase === 'disposed') return;
    this.stop();
    link.phase = 'disposed';
    this.lifecycle.reset();
    frames.clear(this);
    this.finger?.dispose();
    this.faults.guard(() => family.dispose());
    this.layer.destroy();
  }
}
