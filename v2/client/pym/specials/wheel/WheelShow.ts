/*
 * Plays one wheel as a chain of phases that `tick` moves on by real time. The pictures are left to
 * WheelArt and the asking to WheelRequests, which calls back through `receive` and `showTotal`. A
 * new stage in the state starts a spin; the spin leads to the landing, then either to an upgrade,
 * which ends by asking for the next stage, or out to the end. The finish button or a finished
 * state breaks off the chain and shows the total instead. The owner ticks the show until `closed`
 * is true and then takes over `farewell`.
 */
import { AccessibleButton } from '../../../../../client/src/ui/AccessibleButton';
import { text } from '../../../../../client/src/ui/Theme';
import type { SceneNode, SoundChannel } from '../../../../../engine/index';
import { WHEEL_CELLS as CELLS } from '../../../../src/pym/bonus/fortune-wheel';
import type { PymWheelView } from '../../../../src/records/pym';
import { dragonSoundChannel, type Armature, type PymArmatureActor } from '../../art';
import { formatPymCredits } from '../../PymCurrency';
import { keepInStep } from '../../staging/keep-in-step';
import { labelLength } from '../../staging/label-length';
import { SOURCE_FINISH_RESULT_MS, SourceBonusFinishButton } from '../../staging/SourceBonusFinishButton';
import { changeOrder, spinAngle, upgradeAfter, type Upgrade } from './wheel-plan';
import { WheelArt, wheelTotal } from './WheelArt';
import { WheelRequests, type WheelAuthority } from './WheelRequests';
import { TEXTS } from '../texts';

/** In order. After an upgrade the next board spins; after the last board the wheel goes out. */
type Phase = 'door' | 'wheel' | 'ready' | 'spin' | 'landing' | 'upgrade' | 'out' | 'end';

const SOUNDS = { open: 3201, music: 3202, press: 3203, spin: 3204, landing: 3205, end: 3210 } as const;
/**
 * The first sound goes with the start of the upgrade, the second with each cell that changes.
 */
const UPGRADE_SOUNDS = { add: [3206, 3207], multiply: [3208, 3209] } as const;
const SPIN_MS = 2600;
/** When an upgrade's text comes, when the first cell changes, and how long each takes. */
const TEXT_AFTER_MS = 100;
const CHANGE_AFTER_MS = { add: 1250, multiply: 2000 } as const;
const CHANGE_EACH_MS = 100;
const FADE_MS = 300;

export interface WheelRoom extends WheelAuthority {
  /** Ends the player's held fire. */
  stop(): void;
}

/** Plays the player's fortune wheel, stage by stage, as the authority goes on. Times are those of `performance.now()`. */
export class WheelShow {
  closed = false;
  /** Rings out after the wheel has closed. */
  farewell: SoundChannel | undefined;
  private readonly art: WheelArt;
  private readonly requests: WheelRequests;
  private readonly finishButton: SourceBonusFinishButton;
  private phase: Phase = 'door';
  private phaseAt: number;
  private spinFrom = 0;
  /**
   * How many cells the current upgrade has raised so far.
   */
  private changed = 0;
  private endsAt = Infinity;
  private channels: SoundChannel[] = [];
  private music: SoundChannel | undefined;
  /**
   * Undefined while the wheel plays. An empty object means that the board couldn't be made and
   * plain text shows the prize; `isPlaying` is false in both cases.
   */
  private total: { readonly board?: PymArmatureActor } | undefined;

  constructor(
    layer: SceneNode,
    public state: PymWheelView,
    room: WheelRoom,
    private readonly counts: { stages: number; wheelTotalFallbacks: number },
  ) {
    const now = performance.now();
    this.art = new WheelArt(layer, state.plan, { stop: () => room.stop(), start: () => this.start() });
    this.requests = new WheelRequests(this, room, now);
    this.finishButton = new SourceBonusFinishButton(this.art.root, () => {
      room.stop();
      void this.requests.finish(performance.now());
    });
    this.phaseAt = now;
    room.stop();
    this.sound(SOUNDS.open);
    // The first state is treated like news: one with stage 0 or more spins at once without the
    // opening, and one already finished goes straight to its total.
    this.follow(undefined);
  }

  get isPlaying(): boolean {
    return !this.closed && !this.total;
  }

  /** It has shown all that it has to say. */
  get isEnding(): boolean {
    return this.endsAt !== Infinity;
  }

  /** Older news than what it shows changes nothing. */
  receive(state: PymWheelView): void {
    if (state.revision <= this.state.revision) return;
    const before = this.state;
    this.state = state;
    this.follow(before);
  }

  private follow(before: PymWheelView | undefined): void {
    const { state } = this;
    if (state.presentationFinished) this.showTotal();
    else if (this.isPlaying && state.stage >= 0 && state.stage !== before?.stage) this.beginStage();
    AccessibleButton.syncAll();
  }

  private start(): void {
    if (this.phase !== 'ready' || this.requests.asking || this.requests.finishing) return;
    this.art.pressButton();
    this.sound(SOUNDS.press);
    this.requests.next(performance.now());
  }

  private beginStage(): void {
    const { art, state } = this;
    // Keeps the angle from growing with each stage: a plate that came to rest at 1520 goes on from
    // 80, which looks the same.
    this.spinFrom = art.angle % 360;
    this.changed = 0;
    art.showUpgrade(false);
    art.scene.play('Loop');
    // Paints the whole board, since a wheel opened in the middle of its game has had no cells
    // raised one by one.
    art.paint(state.stage);
    this.enter('spin', performance.now(), 'Idle');
    this.counts.stages += 1;
    this.sound(SOUNDS.spin);
    // One that comes in the middle of its game has no opening.
    this.startMusic();
  }

  // ── Frames ─────────────────────────────────────────────────────────────────────────────────────────────────────

  tick(now: number): void {
    // Once the total shows, phases and buttons are left alone; the finish button is already
    // disposed.
    if (this.total) return this.tickTotal(now);
    this.allowButtons(now);
    this.phases[this.phase](now);
  }

  private readonly phases: Readonly<Record<Phase, (now: number) => void>> = {
    door: (now) => {
      if (!this.hasRun(this.art.scene.armature, 'Start', now)) return;
      this.art.scene.play('Loop');
      this.enter('wheel', now, 'Start');
    },
    wheel: (now) => {
      if (!this.hasRun(this.art.wheel, 'Start', now)) return;
      this.enter('ready', now);
      this.startMusic();
    },
    // Nothing ends this phase by time. The player's press asks for stage 0, and the reply starts
    // the spin through `receive`.
    ready: () => {},
    spin: (now) => {
      const { plan, stage } = this.state;
      // Held at 1, so that a late frame still puts the plate exactly on its stop.
      const share = Math.min(1, (now - this.phaseAt) / SPIN_MS);
      this.art.angle = spinAngle(this.spinFrom, plan.stops[stage]!, share);
      if (share < 1) return;
      this.enter('landing', now, 'In');
      this.sound(SOUNDS.landing);
    },
    landing: (now) => {
      if (!this.hasRun(this.art.wheel, 'In', now)) return;
      const upgrade = upgradeAfter(this.state.plan, this.state.stage);
      if (!upgrade) return this.enter('out', now, 'Out');
      this.art.writeUpgrade(upgrade);
      this.enter('upgrade', now, clipOf(upgrade));
      this.sound(UPGRADE_SOUNDS[upgrade.kind][0]);
    },
    upgrade: (now) => {
      const upgrade = upgradeAfter(this.state.plan, this.state.stage)!;
      this.raiseCells(upgrade, now);
      // Called with every frame from here on, as the phase lasts until the reply begins the next
      // stage. WheelRequests lets one request through at a time and waits a second after a
      // failure.
      if (this.hasRun(this.art.wheel, clipOf(upgrade), now)) this.requests.next(now);
    },
    out: (now) => {
      if (!this.hasRun(this.art.wheel, 'Out', now)) return;
      this.enter('end', now);
      this.art.scene.play('End', 1);
      this.music?.stop();
      this.farewell = this.sound(SOUNDS.end);
      // From here `isEnding` is true, so the owner no longer counts the wheel as busy although it
      // is still open.
      this.endsAt = now + labelLength(this.art.scene.armature, 'End');
    },
    end: (now) => {
      if (this.hasRun(this.art.scene.armature, 'End', now)) this.close();
    },
  };

  private raiseCells({ kind }: Upgrade, now: number): void {
    const { art, state } = this;
    const age = now - this.phaseAt;
    if (age >= TEXT_AFTER_MS) art.showUpgrade(true);
    // The first cell is due at the very start of the changes. For 'add', an age of 1249 ms gives
    // 0, 1250 gives 1 and 1500 gives 3; from 2050 on it is 9, the limit. After a slow frame the
    // loop below catches up on several cells at once.
    const due = Math.min(CELLS, Math.floor((age - CHANGE_AFTER_MS[kind]) / CHANGE_EACH_MS) + 1);
    const order = changeOrder(state.plan.stops[state.stage]!);
    for (; this.changed < due; this.changed++) {
      art.change(state.stage + 1, order[this.changed]!);
      this.sound(UPGRADE_SOUNDS[kind][1]);
    }
  }

  private allowButtons(now: number): void {
    const { art, state, requests, phase } = this;
    const { start } = art;
    if (requests.startFailed && start.accessible.caption !== TEXTS.retryWheel) start.setCaption(TEXTS.retryWheel);
    // The same conditions as in `start`, so the button is enabled just when a press would ask for
    // something.
    const ready = phase === 'ready' && !requests.asking && !requests.finishing;
    if (ready !== start.enabled) start.setEnabled(ready);
    start.node.visible = state.stage < 0;
    this.finishButton.setEnabled(requests.mayFinish(now));
  }

  private enter(phase: Phase, now: number, clip?: string): void {
    this.phase = phase;
    // `hasRun` and the spin count from this moment, so each change of phase has to go through
    // here.
    this.phaseAt = now;
    if (clip) this.art.wheel.animation.play(clip, 1);
  }

  /** True once the phase's animation has had its time. */
  private hasRun(armature: Armature, clip: string, now: number): boolean {
    const age = now - this.phaseAt;
    keepInStep({ armature }, age);
    // Real time decides, not how far the animation has come, so slow frames don't make a phase
    // longer.
    return age >= labelLength(armature, clip);
  }

  // ── The end ────────────────────────────────────────────────────────────────────────────────────────────────────

  /** Leaves the wheel for the whole prize, once. */
  showTotal(): void {
    if (!this.isPlaying) return;
    const { art, state } = this;
    const { reward } = state.plan;
    this.silence();
    this.finishButton.dispose();
    art.start.node.visible = false;
    art.scene.node.visible = false;
    try {
      this.total = { board: wheelTotal(art.root, reward) };
    } catch {
      this.counts.wheelTotalFallbacks += 1;
      this.total = {};
      text(art.root, formatPymCredits(reward), 280, 326, 44, '#fff2b2', 720).restyle({ align: 'center' });
    }
    this.endsAt = performance.now() + SOURCE_FINISH_RESULT_MS;
    AccessibleButton.syncAll();
  }

  private tickTotal(now: number): void {
    // Only the plain text fades, over the last 300 ms: with 150 left the alpha is 0.5.
    if (!this.total?.board) this.art.root.alpha = Math.min(1, Math.max(0, (this.endsAt - now) / FADE_MS));
    if (now >= this.endsAt) this.close();
  }

  /** What sounds may ring out, but not the music. */
  private close(): void {
    this.music?.stop();
    this.dispose();
  }

  dispose(): void {
    if (this.closed) return;
    // `isPlaying` is false from here, so replies still under way are dropped, and a second call
    // returns at once.
    this.closed = true;
    this.finishButton.dispose();
    this.total?.board?.dispose();
    this.art.dispose();
    AccessibleButton.syncAll();
  }

  silence(): void {
    for (const channel of this.channels) channel.stop();
    this.channels = [];
  }

  private startMusic(): void {
    // Started once, by the opening or by the first stage, whichever comes first. If no channel was
    // to be had, the next call tries again.
    if (!this.music) this.music = this.sound(SOUNDS.music, 0);
  }

  private sound(id: number, loops = 1): SoundChannel | undefined {
    const channel = dragonSoundChannel(id, loops);
    if (channel) this.channels.push(channel);
    return channel;
  }
}

/**
 * Used both to start the clip and to measure it, so that the upgrade phase lasts as long as what
 * is played.
 */
const clipOf = ({ kind, high }: Upgrade): string => {
  if (kind === 'add') return 'LevelUP_Add';
  return high ? 'LevelUP_Xer_L2' : 'LevelUP_Xer_L1';
};
