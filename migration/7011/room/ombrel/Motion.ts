/*
 * Turns the authority's time into seconds of the boss's path and puts his node into the state that
 * belongs to that moment. The constructor sorts and filters the path's tables once; `start` quiets
 * the model, and `update` then sets layer, pose, switches, cues and body for each frame. `react`
 * may borrow the body for a hit, and `moveBody` leaves it alone until `reactionUntil`. Two times
 * run side by side: `at` is the authority's and places him on the path, `now` is local and
 * measures reactions.
 */
import type { M7011OmbrelPath } from '../../../../v2/src/mirror7011/art';
import type { Mirror7011Point } from '../../../../v2/src/mirror7011/records';
import { LAYERS } from '../../../../v2/src/packages/layers';
import type { ServerMs } from '../../../../v2/src/records/authority';
import { cc } from '../../page/engine/cc';
import type { Animation, AnimationState, Clip, Node, Particles } from '../../page/engine/members';
import { turnTo } from '../../page/engine/places';
import { componentsIn, nodeAt, nodeNamed, spreadLayer } from '../../page/engine/tree';
import { sourcePose } from './source-pose';

export const OMBREL_MUSIC = 24002;
const HURT_SOUND = 24003;
const WIN_SOUND = 24004;
/** Seconds of cues that are made up for; after a longer gap they are left out. */
const LONGEST_GAP = 1.25;
const FIRST_MOMENT = 0.2;
const MOST_CUES = 64;
/**
 * How far the authority's pose may stray from the path's and still count as the same.
 */
const AGREES = { distance: 4, degrees: 4 };

type Segment = M7011OmbrelPath['body'][number];

interface Switch {
  readonly node: Node;
  readonly keys: M7011OmbrelPath['tracks'][number]['keys'];
}

/**
 * Bounds on how often hits show. Of the hits that haven't paid, only each `timeMax`th can;
 * `moveMax` and `stayMax` cap the reactions of each kind for as long as the motion lives.
 */
export interface OmbrelReaction {
  readonly timeMax: number;
  readonly moveMax: number;
  readonly stayMax: number;
}

/** Plays the boss's performance along his way: his pose, his body, his lights, his cues, and how he takes a hit. */
export class Mirror7011OmbrelMotion {
  readonly diagnostics = {
    bodyClip: '',
    bodyTime: 0,
    activeTracks: 0,
    reactions: 0,
    winParticles: 0,
    soundCues: [] as number[],
  };
  private readonly body: Animation | undefined;
  private readonly hurtParticles: readonly Particles[];
  private readonly switches: readonly Switch[];
  private readonly segments: readonly Segment[];
  private readonly cameraUiAt: number;
  private readonly music: readonly [start: number, stop: number];
  private elapsed: number | undefined;
  private segment: Segment | undefined;
  private reactionUntil = 0;
  private hits = 0;
  private moves = 0;
  private stays = 0;
  private layer = 0;

  constructor(
    private readonly node: Node,
    private readonly path: M7011OmbrelPath,
    private readonly bornAt: ServerMs,
    private readonly sound: (id: number) => void,
    clips: readonly Clip[] = [],
    private readonly limits: OmbrelReaction = { timeMax: 30, moveMax: 2, stayMax: 5 },
  ) {
    const figure = nodeNamed(node, 'Symbol_100')?.getChildByName('FBX') ?? node.getChildByName('FBX');
    this.body = figure?.getComponent(cc.Animation) ?? undefined;
    // A clip the body already has under the same name isn't added again.
    const known = new Set(this.body?.clips.map((clip) => clip?.name));
    for (const clip of clips) if (!known.has(clip.name)) this.body?.addClip(clip);
    const hurt = figure?.getChildByName('Symbol_100_Hit');
    this.hurtParticles = componentsIn(hurt, cc.ParticleSystem);
    // Tracks without a node or without keys are left out here, so `turnSwitches` can rely on a
    // first key.
    this.switches = path.tracks.flatMap(({ path: at, keys }) => {
      const part = nodeAt(node, at);
      return part && keys.length > 0 ? [{ node: part, keys }] : [];
    });
    // Copied before sorting, because the path belongs to the shared table. `moveBody` needs the
    // order to find the latest segment that has begun.
    this.segments = path.body.slice().sort((a, b) => a.begin - b.begin);
    // An event's `frame` is compared with seconds everywhere here, so it is a time and not a count
    // of frames.
    const first = (func: string, sound?: number) =>
      path.events.find((event) => event.func === func && (sound === undefined || event.params[0] === sound))?.frame;
    this.cameraUiAt = first('camera3DUI') ?? 0;
    // Without a start the music never plays; without a stop it lasts until the path ends.
    this.music = [first('playSound', OMBREL_MUSIC) ?? Infinity, first('stopSound', OMBREL_MUSIC) ?? path.duration];
  }

  /** Whether he can play all that his way asks for. */
  get hasBody(): boolean {
    // `getState` finds nothing for a clip the body lacks. Ask this after the constructor has added
    // the clips and before `start`.
    return !!this.body && this.segments.every(({ clip }) => this.body!.getState(clip));
  }

  start(): void {
    for (const { node } of this.hurtParticles) node.active = false;
    for (const { node } of componentsIn(this.node, cc.MeshRenderer))
      if (node.name.trim() === 'Fx_Md_SymbolRing_Main') node.active = true;
    // The body must not play by itself; `moveBody` sets its time.
    this.body?.stop();
  }

  /**
   * Born at 10000, he is 2.5 seconds along at 12500. Before his birth it is 0, and after the end
   * it stays at the duration.
   */
  seconds(at: ServerMs): number {
    return Math.min(this.path.duration, Math.max(0, (at - this.bornAt) / 1000));
  }

  scene(at: ServerMs): { seconds: number; music: boolean } {
    const seconds = this.seconds(at);
    return { seconds, music: this.music[0] <= seconds && seconds < this.music[1] };
  }

  /** Whether the authority sees him where his performance has him. */
  agrees(at: ServerMs, position: Readonly<Mirror7011Point>, rotation: number): boolean {
    const { x, y, z, yaw } = sourcePose(this.path, this.seconds(at));
    // The shorter way round, from -180 up to 180: a yaw of 359 against a rotation of 1 gives -2
    // and not 358.
    const turn = ((((yaw - rotation + 180) % 360) + 360) % 360) - 180;
    const distance = Math.hypot(x - position.x, y - position.y, z - position.z);
    return distance < AGREES.distance && Math.abs(turn) < AGREES.degrees;
  }

  update(at: ServerMs, now: number, usesSourcePose: boolean): void {
    // Never goes back, even if the authority's time does, so no cue sounds twice.
    const seconds = Math.max(this.elapsed ?? 0, this.seconds(at));
    this.moveToLayer(seconds < this.cameraUiAt ? (cc.Layers?.SYMBOL_3D ?? this.node.layer) : LAYERS.UI_3D);
    if (usesSourcePose) {
      const { x, y, z, yaw } = sourcePose(this.path, seconds);
      this.node.setPosition(x, y, z);
      turnTo(this.node, yaw);
    }
    this.turnSwitches(seconds);
    this.playCues(seconds);
    // Only after `playCues`, which needs the time of the previous frame.
    this.elapsed = seconds;
    this.moveBody(seconds, now);
  }

  private moveToLayer(layer: number): void {
    if (layer === this.layer) return;
    this.layer = layer;
    spreadLayer(this.node, layer);
  }

  private turnSwitches(seconds: number): void {
    this.diagnostics.activeTracks = 0;
    for (const { node, keys } of this.switches) {
      // Before the first key's time its state already holds. The keys have to be in order of time
      // for the last match to be the right one.
      const [, on] = keys.findLast(([time]) => time <= seconds) ?? keys[0]!;
      node.active = on;
      if (on) this.diagnostics.activeTracks++;
    }
  }

  private playCues(seconds: number): void {
    // On the first update within 0.2 seconds, -1 lets cues at 0 sound, and the gap of at most 1.2
    // stays under the limit. Whoever comes in later hears nothing of what has passed.
    const last = this.elapsed ?? (seconds <= FIRST_MOMENT ? -1 : seconds);
    if (seconds - last > LONGEST_GAP) return;
    for (const { frame, func, params } of this.path.events) {
      const [id] = params;
      // The music is left out because `scene` reports it as a state and not as a moment.
      const isCue = func === 'playSound' && typeof id === 'number' && id !== OMBREL_MUSIC;
      if (isCue && last < frame && frame <= seconds) this.cue(id);
    }
  }

  private cue(id: number): void {
    const { soundCues } = this.diagnostics;
    this.sound(id);
    soundCues.push(id);
    if (soundCues.length > MOST_CUES) soundCues.shift();
  }

  /** The body follows the performance's time; it never runs by itself. */
  private moveBody(seconds: number, now: number): void {
    const { body } = this;
    if (!body || now < this.reactionUntil) return;
    // Forgets the segment too, so that its clip is played afresh below, after the reaction's clip
    // has taken its place.
    if (this.reactionUntil) this.endReaction();
    const segment = this.segments.findLast(({ begin }) => begin <= seconds);
    if (!segment) {
      if (this.segment) body.stop();
      this.segment = undefined;
      return;
    }
    const state = body.getState(segment.clip);
    if (!state) return;
    if (segment !== this.segment) {
      this.segment = segment;
      body.play(segment.clip);
      state.speed = segment.playSpeed;
    }
    // A segment from 2 to 6 stands at 2.5 when the path is at 4.5. Past its end it holds at 4
    // until the next one begins.
    const time = Math.min(seconds, segment.end) - segment.begin;
    state.setTime(time);
    // Puts the pose on the bones now, not when the engine next gets to it.
    state.sample();
    Object.assign(this.diagnostics, { bodyClip: segment.clip, bodyTime: time });
  }

  private endReaction(): void {
    this.reactionUntil = 0;
    this.segment = undefined;
    for (const system of this.hurtParticles) {
      system.stop();
      system.node.active = false;
    }
  }

  /** `win` for a hit that has paid. Only some moments of the performance show that he is hurt. */
  react(at: ServerMs, now: number, win: boolean, speak?: () => void): void {
    const seconds = this.seconds(at);
    if (!this.isOn('hurt', seconds)) return;
    // Before the checks below, so the voice comes even while an earlier reaction is still playing.
    if (win) speak?.();
    if (!this.body || now < this.reactionUntil) return;
    this.hits++;
    const moves = this.isOn('winMove', seconds);
    if (!moves && !this.isOn('winStay', seconds)) return;
    // With a `timeMax` of 30, unpaid hits 1 to 29 show nothing and the 30th may. A paid hit that
    // shows sets the count back to zero.
    if (!win && this.hits % this.limits.timeMax !== 0) return;
    if (moves ? this.moves >= this.limits.moveMax : this.stays >= this.limits.stayMax) return;
    if (moves) this.moves++;
    else this.stays++;
    if (win) this.hits = 0;
    const state = this.body.getState(win && moves ? 'Win_Move' : 'Hit');
    if (state) this.playReaction(state, now, win);
  }

  /**
   * The latest switch up to this moment decides, and with none yet it is off. Names are trimmed
   * because the table's may carry blanks.
   */
  private isOn(name: string, seconds: number): boolean {
    const isSwitch = (func: string) => func === `${name}On` || func === `${name}Off`;
    const last = this.path.events.findLast(({ frame, func }) => frame <= seconds && isSwitch(func.trim()));
    return last?.func.trim() === `${name}On`;
  }

  private playReaction(state: AnimationState, now: number, win: boolean): void {
    state.wrapMode = cc.AnimationClip.WrapMode.Normal;
    this.body!.play(state.name);
    // The clip's duration is in seconds, `now` in milliseconds.
    this.reactionUntil = now + state.duration * 1000;
    this.diagnostics.reactions++;
    this.cue(HURT_SOUND);
    if (!win) return;
    for (const system of this.hurtParticles) {
      system.node.active = true;
      system.play();
      this.diagnostics.winParticles++;
    }
    this.cue(WIN_SOUND);
  }
}
