/*
 * Plays a bonus game from the records that `observe` hands in, with all timing taken from the
 * frame times given to `tick`. The intro runs first; then one stage after the other becomes a step
 * that is painted to its end, and at last a board with the sum appears while the panel leaves.
 * `shown` and `active` carry this progress from frame to frame. With an owner the panel takes
 * touches and makes sounds; without one it is smaller, silent and takes no input. A touch only
 * reports a wish, which becomes visible once a newer record holds it.
 */
import { SceneNode } from '../../../../../engine/index';
import { MIRROR7011_TOTAL_LABELS } from '../../../../src/mirror7011/art/specials';
import { mirror7011JackpotAward } from '../../../../src/mirror7011/specials/jackpot';
import type { Mirror7011Special, Mirror7011Stage } from '../../../../src/mirror7011/records';
import {
  MIRROR7011_FIELD_GROUPS,
  MIRROR7011_PANEL_SOUNDS,
  MIRROR7011_POCKET_MS,
  MIRROR7011_POCKET_SOUNDS as POCKET_SOUNDS,
  MIRROR7011_SUM as SUM,
  MIRROR7011_WHEEL as WHEEL,
  MIRROR7011_WHEEL_SOUNDS as WHEEL_SOUNDS,
  mirror7011FieldShows,
  mirror7011JackpotTitle,
  mirror7011NextStage,
  mirror7011PocketClip,
  mirror7011SeenTotal,
  mirror7011WheelEasing,
  mirror7011WheelOdds,
  mirror7011WheelPointer,
  mirror7011WheelStop,
  mirror7011WheelTurn,
  type Mirror7011FieldPrize,
} from '../../../../src/mirror7011/specials/panels';
import { isCardOpen } from '../../../../src/mirror7011/specials/stages';
import { fail } from '../../../../src/primitives';
import { moneyText } from '../../../../src/numeric/money';
import {
  mountM7011OtherWinBoard,
  mountM7011OwnerWinBoard,
  type BoardArt,
  type M7011TimedBoard,
  type ShownJackpot,
} from '../boards/table-bonus';
import { M7011UiView, writeLabel } from '../boards/M7011UiView';
import { lengthOf } from '../boards/ui-art';
import {
  nameOf,
  PANEL_KINDS,
  type M7011OtherPanelArt,
  type M7011OtherPanelSet,
  type M7011PanelKind,
} from './panel-art';

/** What the player's own panel asks of the room. */
export interface M7011PanelOwner {
  /**
   * `index` counts from 0 in the order of the art's targets; for a wheel it is the stage's default
   * choice, or 0 if there is none.
   */
  choose(special: Mirror7011Special, index: number): void;
  sound(id: number): void;
}

export interface PanelRoomArt extends BoardArt {
  readonly otherPanels: M7011OtherPanelSet;
  readonly ownerPanels: M7011OtherPanelSet;
}

/**
 * Another player's panel stands at this fixed height and is shrunk; the player's own stands at
 * half the camera's height in full size.
 */
const OTHER = { y: 445, scale: 0.52 };

/** What happens in one stage of the game. */
interface Step {
  readonly begun: number;
  readonly span: number;
  /**
   * Gets ages from 0 up to and including `span`. Frames may skip any age between, so it must not
   * wait for an exact one.
   */
  paint(ageMs: number): void;
}

/** Plays one bonus game of pockets or wheels to its end: the player's own, which waits for his picks, or another's. */
export class M7011OtherPanel {
  readonly node: SceneNode;
  private readonly data: M7011OtherPanelArt;
  private readonly view: M7011UiView;
  /**
   * Filled while the view is being built, with those labels that have both a size and a known
   * font.
   */
  private readonly labels: { readonly path: string; write(text: string): void }[] = [];
  /**
   * Indexes of the stages whose step has begun, so that none is played twice.
   */
  private readonly shown = new Set<number>();
  private active: Step | undefined;
  private finished: { readonly at: number; readonly board: M7011TimedBoard } | undefined;
  private wheelStage = '';
  private idles: boolean | undefined;
  private takesPicks = false;

  /** `started` is the frame's time now. */
  constructor(
    private readonly parent: SceneNode,
    private readonly art: PanelRoomArt,
    private readonly kind: M7011PanelKind,
    private special: Mirror7011Special,
    private readonly x: number,
    private readonly started: number,
    private readonly amountScale: number,
    private readonly owner?: M7011PanelOwner,
  ) {
    const set = owner ? art.ownerPanels : art.otherPanels;
    this.data = set.panels.get(kind) ?? fail(`M7011_SOURCE_OTHER_PANEL:${kind}`);
    this.node = parent.add(new SceneNode(`panel ${kind}`)).at(x, owner ? art.camera.height / 2 : OTHER.y);
    this.view = new M7011UiView(this.node, this.data.art, {
      label: (node, spec) => {
        const font = art.fonts.get(set.fonts.get(spec.labelFont ?? '') ?? '');
        if (!spec.labelSize || !font) return;
        this.labels.push({ path: spec.path, write: (text) => writeLabel(node, spec, font, text) });
      },
    });
    if (owner) this.takeTouches();
    else {
      this.view.node('')?.scale(OTHER.scale);
      this.node.input = 'off';
    }
    // The stage of an ended game may lie past the last one, so it is held to the last.
    if (PANEL_KINDS[kind].isWheel) this.showWheel(special.stages[Math.min(special.stage, special.stages.length - 1)]);
    else this.showTotal();
    // Puts the parts where the intro begins, before the first tick comes.
    this.view.tick(this.data.intro, 0);
    owner?.sound(MIRROR7011_PANEL_SOUNDS[kind].opens);
  }

  /** A newer record of the same bonus game. */
  observe(special: Mirror7011Special): void {
    // A step that is already running keeps the stage it began with; the newer record counts when
    // the next stage is looked for.
    if (special.id === this.special.id) this.special = special;
  }

  /** Once a frame. `isActive` says whether the room still knows the bonus game. */
  tick(frameMs: number, isActive: boolean): void {
    if (this.node.destroyed) return;
    const { view, data, special, owner } = this;
    if (owner) view.tickSkeletons(frameMs);
    // Cleared every frame and set again only where `play` finds nothing left to show, so touches
    // during the intro, a step or the end are ignored.
    this.takesPicks = false;
    // Asked before `isActive`, so the sum runs to its end even after the room has forgotten the
    // game.
    if (this.finished) return this.finish(this.finished, frameMs);
    // An ended game is still played out from its last record; one that vanishes earlier has no
    // result to show.
    if (!isActive && special.phase !== 'ended') return this.dispose();
    const age = frameMs - this.started;
    const opening = lengthOf(data.intro);
    if (age < opening) return view.tick(data.intro, age);
    // Happens once. A late frame may have jumped over the intro's last moment, so that is painted
    // here. A game no longer at a choice by now gets no idle movement.
    if (this.idles === undefined) {
      view.tick(data.intro, opening);
      this.idles = special.phase === 'choice';
    }
    // Loops the idle clip; the 1 keeps a clip without length from giving a remainder by zero.
    if (this.idles) view.tick(data.idle, (age - opening) % Math.max(1, lengthOf(data.idle)));
    this.play(frameMs);
  }

  dispose(): void {
    // The board hangs on the parent and not on the panel's node, so it has to be destroyed
    // separately.
    this.finished?.board.node.destroy();
    this.node.destroy();
  }

  private play(frameMs: number): void {
    const { active, special } = this;
    if (active) {
      const age = frameMs - active.begun;
      // Held to the span, so a late frame still paints the step's last state exactly. The same
      // frame then goes on to the next stage, the sum or the wait for a pick.
      active.paint(Math.min(age, active.span));
      if (age < active.span) return;
      this.active = undefined;
      // Only after the step, so that the total does not give away what a pocket or wheel is about
      // to show.
      this.showTotal();
    }
    const isEnded = special.phase === 'ended';
    const next = mirror7011NextStage(special, this.shown);
    if (next) {
      this.active = this.begin(next, frameMs);
      this.active.paint(0);
    } else if (isEnded) this.showSum(frameMs);
    else {
      this.takesPicks = true;
      if (PANEL_KINDS[this.kind].isWheel) this.showWheel(special.stages[special.stage]);
    }
  }

  // ── The player's picks ─────────────────────────────────────────────────────────────────────────────────────────

  private takeTouches(): void {
    const { data, art, view, node } = this;
    if (PANEL_KINDS[this.kind].isWheel) {
      const { width, height } = art.camera;
      this.takeTouch(node, { x: -width / 2, y: -height / 2, width, height });
      return;
    }
    data.targets.forEach((path, index) => {
      // A button below the pocket is preferred to the pocket itself. The touch area hangs on the
      // chosen node and so moves with it.
      const below = data.art.nodes.find((spec) => spec.path.startsWith(`${path}/`) && nameOf(spec) === 'Touch_Button');
      const box = below ?? data.art.nodes.find((spec) => spec.path === path)!;
      const { width, height, ax, ay } = box;
      const target = view.node(box.path);
      // Anchors count from the bottom while y grows downwards, hence 1 - ay: a box of 100 by 80
      // with anchors 0.5 and 0 begins at -50, -80. Nodes without a size get no touch area.
      if (target && width && height)
        this.takeTouch(target, { x: -width * ax, y: -height * (1 - ay), width, height }, index);
    });
  }

  private takeTouch(node: SceneNode, hitArea: { x: number; y: number; width: number; height: number }, index?: number) {
    const touch = node.add(new SceneNode('touch')).at(hitArea.x, hitArea.y).size(hitArea.width, hitArea.height);
    touch.input = 'box';
    // Above all that the panel shows there.
    touch.z = 2;
    touch.on('click', (event) => {
      event.stop();
      this.pick(index);
    });
  }

  /** Of a wheel there is nothing to choose but to spin it. */
  private pick(index: number | undefined): void {
    const { special, owner } = this;
    if (!this.takesPicks || special.phase !== 'choice' || isCardOpen(special, index)) return;
    // Nothing changes on the panel here; the choice shows once `observe` brings a record that
    // holds it.
    owner?.choose(special, index ?? special.stages[special.stage]?.defaultChoice ?? 0);
  }

  // ── Stages ─────────────────────────────────────────────────────────────────────────────────────────────────────

  private begin(stage: Mirror7011Stage, begun: number): Step {
    // Marked as soon as it begins, so the same stage is not found again when its step ends.
    this.shown.add(stage.index);
    const { special } = this;
    // The jackpot is shown with the last stage; earlier ones are played without a tier.
    const award = stage.index === special.stages.length - 1 ? mirror7011JackpotAward(special) : undefined;
    const { isWheel } = PANEL_KINDS[this.kind];
    return { begun, ...(isWheel ? this.spin(stage, award?.tier) : this.openPocket(stage, award?.tier)) };
  }

  private openPocket(stage: Mirror7011Stage, tier: ShownJackpot['tier'] | undefined): Omit<Step, 'begun'> {
    const { data, view, kind, owner } = this;
    const index = stage.choice ?? stage.defaultChoice;
    const [pocket = '', score = ''] = [data.targets[index], data.scores[index]];
    const isGrand = tier === 'grand';
    owner?.sound(POCKET_SOUNDS[kind === 'gold-draw' ? 'gold' : 'plain']);
    if (isGrand) owner?.sound(POCKET_SOUNDS.grand);
    const opens = data.part(pocket, mirror7011PocketClip(kind, isGrand));
    const pays = tier && data.part(score, isGrand ? 'scoreGrand' : 'score');
    this.setVisible(score, true);
    this.write(score, moneyText(stage.reward, this.amountScale));
    for (const spec of data.art.nodes) {
      // Without a tier all jackpot marks below the score go dark; with one, only those whose name
      // holds its title are lit.
      const isMark = spec.path.startsWith(`${score}/`) && /Mini|Major|Grand|JP_Hit/.test(nameOf(spec));
      if (isMark) this.setVisible(spec.path, !!tier && nameOf(spec).includes(mirror7011JackpotTitle(tier)));
    }
    // Lasts at least MIRROR7011_POCKET_MS. Only a grand opening or the score's clip can make it
    // longer; a plain opening clip does not stretch it.
    return {
      span: Math.max(MIRROR7011_POCKET_MS, isGrand ? lengthOf(opens) : 0, lengthOf(pays)),
      paint: (age) => {
        if (opens) view.tick(opens, age);
        if (pays) view.tick(pays, age);
      },
    };
  }

  private spin(stage: Mirror7011Stage, tier: ShownJackpot['tier'] | undefined): Omit<Step, 'begun'> {
    const { data, view, special, owner, kind } = this;
    // The boards get this stage's odds first, because a jackpot later replaces what one of them
    // shows.
    this.showWheel(stage);
    owner?.sound(WHEEL_SOUNDS.starts);
    const stop = mirror7011WheelStop(special, stage);
    const pointer = view.node(data.pointers[mirror7011WheelPointer(kind, stage.index)] ?? '-');
    const board = data.targets[stop] ?? '';
    const wins = tier && data.part(board, tier === 'grand' ? 'boardGrand' : 'board');
    // Stop 3 of 10 lies at 108 degrees; with the eight full turns that the tests expect on top,
    // the pointer ends at 2988.
    const turn = mirror7011WheelTurn((stop * 360) / Math.max(1, stage.options));
    // Lets the sound and the light of the stop happen once, though `paint` comes again every frame
    // after it.
    let stands = false;
    // Never shorter than WHEEL.stops, so even a single late frame, held to the span, brings the
    // pointer to its stop.
    return {
      span: Math.max(WHEEL.rests, WHEEL.stops + lengthOf(wins)),
      paint: (age) => {
        if (data.whirl) view.tick(data.whirl, age);
        if (pointer) pointer.rotation = turn * mirror7011WheelEasing(Math.min(1, age / WHEEL.stops));
        if (age < WHEEL.stops) return;
        if (!stands) {
          stands = true;
          owner?.sound(tier === 'grand' ? WHEEL_SOUNDS.grand : WHEEL_SOUNDS.stops);
          if (tier) this.showField(board, mirror7011JackpotTitle(tier));
        }
        if (wins) view.tick(wins, age - WHEEL.stops);
      },
    };
  }

  // ── What the panel shows ───────────────────────────────────────────────────────────────────────────────────────

  private showTotal(): void {
    const sum = moneyText(mirror7011SeenTotal(this.special, this.shown), this.amountScale);
    for (const name of MIRROR7011_TOTAL_LABELS) {
      const place = this.data.art.nodes.find((spec) => nameOf(spec) === name);
      if (place) this.write(place.path, sum);
    }
  }

  /** Writes what each board of the wheel pays in that stage. */
  private showWheel(stage: Mirror7011Stage | undefined): void {
    // With the revision in the key, a newer record rewrites the boards even for the same stage.
    // Without this check every waiting frame would write all of them again.
    const key = `${this.special.revision}:${stage?.index}`;
    if (!stage || key === this.wheelStage) return;
    this.wheelStage = key;
    const odds = mirror7011WheelOdds(this.special, stage.index);
    this.data.targets.forEach((field, i) => this.showField(field, odds[i]));
  }

  /** Without a prize the field is dark. */
  private showField(field: string, prize: Mirror7011FieldPrize | undefined): void {
    for (const group of MIRROR7011_FIELD_GROUPS)
      for (const spec of this.childrenOf(`${field}/${group}`)) {
        const isShown = mirror7011FieldShows(prize, group, nameOf(spec));
        // Undefined leaves the part as it is.
        if (isShown !== undefined) this.setVisible(spec.path, isShown);
      }
    // A number is odds, so 5 is written as 5X; any other prize is a jackpot's title and lights
    // Reward_JP instead.
    const isOdds = typeof prize === 'number';
    this.setVisible(`${field}/Reward_FNT`, isOdds);
    this.setVisible(`${field}/Reward_JP`, !isOdds && prize !== undefined);
    this.write(`${field}/Reward_FNT`, isOdds ? `${prize}X` : '');
  }

  private childrenOf(parent: string) {
    return this.data.art.nodes.filter((spec) => spec.parent === parent);
  }

  private setVisible(path: string, isVisible: boolean): void {
    const node = this.view.node(path);
    // The empty path is the root of the panel, so without the check on `path` a missing score
    // would switch the whole panel.
    if (node && path) node.visible = isVisible;
  }

  /** Into all texts at the path and below it. */
  private write(path: string, text: string): void {
    for (const label of this.labels) if (label.path === path || label.path.startsWith(`${path}/`)) label.write(text);
  }

  // ── The end ────────────────────────────────────────────────────────────────────────────────────────────────────

  private showSum(at: number): void {
    const { parent, art, special, owner, amountScale } = this;
    const total = moneyText(special.totalReward, amountScale);
    const award = mirror7011JackpotAward(special);
    const jackpot = award && { tier: award.tier, amount: moneyText(award.units, amountScale) };
    const board = owner
      ? mountM7011OwnerWinBoard(parent, art, total, jackpot, (id) => owner.sound(id))
      : mountM7011OtherWinBoard(parent, art, total, this.x, jackpot);
    board.update(0);
    this.finished = { at, board };
  }

  /**
   * The board says how long the end lasts. The panel's own leaving begins SUM.panelLeaves into it,
   * and both are destroyed together.
   */
  private finish({ at, board }: NonNullable<M7011OtherPanel['finished']>, frameMs: number): void {
    const age = frameMs - at;
    if (age >= board.duration) return this.dispose();
    board.update(age);
    if (age >= SUM.panelLeaves) this.view.tick(this.data.out, age - SUM.panelLeaves);
  }
}
