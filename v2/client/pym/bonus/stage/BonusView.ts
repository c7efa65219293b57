import { DIALOG_NAME } from '../../../../../client/src/ui/cover';
import { AccessibleButton } from '../../../../../client/src/ui/AccessibleButton';
import { ActionButton, Theme } from '../../../../../client/src/ui/Theme';
import { lacksPicture, SceneNode, type Color, type Rect } from '../../../../../engine/index';
import { stepRules } from '../../../../src/pym/bonus/step-rules';
import type { ServerMs } from '../../../../src/records/authority';
import type { SourceBonusState } from '../../../../src/records/pym-bonus';
import { SOURCE_SCALE } from '../../../../src/records/source-pack';
import type { ArtName } from '../../art/pictures-to-come';
import type { ShakeCue } from '../../scene/shake/PymBackgroundShake';
import { Timeline } from '../../staging/Timeline';
import { Cast } from './Cast';
import { overlay } from './overlay';
import { StageSounds } from './StageSounds';
import { StepRequests } from './StepRequests';

/** What a bonus view asks of the room. */
export interface BonusRoom {
  /** The player's session. */
  own(): string | undefined;
  /** Takes a step. The answer is the next state to show. */
  action(state: SourceBonusState, stage: number, choice?: number): Promise<{ state: SourceBonusState }>;
  /** Ends the player's held fire. */
  stop(): void;
  fail(error: unknown): void;
  clock(): ServerMs;
  /** The player sees all that is decided, and nobody ends the game right now. */
  interactive(): boolean;
  readonly shake?: ShakeCue;
}

/** Keeps a step behind the authority's earliest moment for it. */
const MARGIN_MS = 50;

/**
 * A bonus game on a screen of its own, stage by stage as its states come. `sync` only takes a state; the next frame builds
 * its stage, so that whatever fails there fails in `tick`, before the coordinator's eyes.
 */
export abstract class BonusView {
  /** Without these pictures the game would begin on a dark stage. */
  static readonly OPENING: readonly ArtName[] = [];
  readonly root: SceneNode;
  complete = false;
  /** What is on screen, for diagnostics. */
  abstract readonly evidence: object;
  /** The packs' 960×540 stage. */
  protected readonly content = new SceneNode('bonus-content').size(960, 540).scale(SOURCE_SCALE);
  protected readonly cast = new Cast();
  protected readonly sounds = new StageSounds();
  protected readonly timeline = new Timeline();
  protected readonly requests: StepRequests;
  /** Invisible, above what can be chosen; by choice. */
  protected choices: ActionButton[] = [];
  private entered: SourceBonusState | undefined;

  constructor(
    parent: SceneNode,
    public state: SourceBonusState,
    protected readonly room: BonusRoom,
    { shade = '#001525c9', insists = true }: { shade?: Color; insists?: boolean } = {},
  ) {
    this.root = overlay(parent, DIALOG_NAME, shade, () => room.stop());
    this.root.add(this.content);
    this.requests = new StepRequests(this, room, insists);
    room.stop();
  }

  get id(): string {
    return this.state.id;
  }

  get blocking(): boolean {
    return !this.complete && this.state.sessionId === this.room.own();
  }

  sync(state: SourceBonusState): void {
    if (this.complete || state.id !== this.id || state.revision <= this.state.revision) return;
    this.state = state;
    this.requests.settle();
  }

  tick(): void {
    if (this.complete) return;
    const now = this.room.clock();
    const { entered, state } = this;
    if (entered !== state) {
      this.entered = state;
      this.enter(now, entered);
      AccessibleButton.syncAll();
    }
    this.cast.tick(now);
    if (this.requests.repeat()) return;
    this.play(Math.max(0, now - state.at), now);
  }

  /** Builds the stage of the state. */
  protected abstract enter(now: ServerMs, before: SourceBonusState | undefined): void;

  /** Moves the stage on. `age` is its time so far. */
  protected abstract play(age: number, now: ServerMs): void;

  /** Takes down all that the stage before has built; music and sounds go on. */
  protected clearStage(): void {
    this.timeline.clear();
    this.cast.clear();
    this.choices = [];
    this.content.destroyChildren();
  }

  /** Lets the player touch an area of the stage; the caption is for those who don't see it. */
  protected offer(parent: SceneNode, caption: string, { x, y, width, height }: Rect): ActionButton {
    const choice = this.choices.length;
    const press = () => {
      // The next frame takes down the areas of a stage that is over: a second tap may come before it.
      if (this.entered === this.state) this.requests.ask(this.state.stage + 1, choice);
    };
    const button = new ActionButton(parent, caption, x, y, width, press, false, height);
    this.showPlain(button, false);
    button.setEnabled(false);
    this.choices.push(button);
    return button;
  }

  /** What can be chosen is seen in any case: for as long as its picture hasn't come, the button is. */
  private showPlain({ node, label }: ActionButton, isPlain: boolean): void {
    if (label.visible === isPlain) return;
    label.visible = isPlain;
    node.draw.clear();
    if (!isPlain) return;
    // Areas on a wheel lap over each other at their edges.
    const edge = node.width / 10;
    const width = node.width - 2 * edge;
    node.draw.roundRect(edge, 0, width, node.height, 10, { fill: Theme.panelLight, line: Theme.gold });
    label.at(edge + 3, 0).width = width - 6;
  }

  private lacksPicture({ node }: ActionButton): boolean {
    const middle = node.toNode({ x: node.width / 2, y: node.height / 2 }, this.content);
    return lacksPicture(this.content, middle);
  }

  /** Takes the next step once it is due, or lets the player choose; `from` holds both back until then. */
  protected proceed(age: number, from = 0): void {
    const { state, requests } = this;
    const next = state.stage + 1;
    const rules = stepRules(state);
    const due = next < rules.stages && age >= Math.max(from, rules.delay(next) + MARGIN_MS);
    const choosing = due && rules.choices(next) > 0;
    if (due && !choosing) requests.ask(next);
    this.choices.forEach((button, choice) => {
      const open = choosing && requests.free && !(rules.distinct && state.choices?.includes(choice));
      if (open !== button.enabled) button.setEnabled(open);
      this.showPlain(button, open && this.lacksPicture(button));
    });
  }

  dispose(): void {
    if (this.complete) return;
    this.complete = true;
    this.sounds.stop();
    this.clearStage();
    this.root.destroy();
    AccessibleButton.syncAll();
  }
}
