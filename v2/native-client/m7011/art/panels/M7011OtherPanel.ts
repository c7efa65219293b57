import { SceneNode } from '../../../../../engine/index';
import { mirror7011JackpotAward } from '../../../../src/mirror7011/specials/jackpot';
import type { Mirror7011Special, Mirror7011Stage } from '../../../../src/mirror7011/records';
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
  choose(special: Mirror7011Special, index: number): void;
  sound(id: number): void;
}

export interface PanelRoomArt extends BoardArt {
  readonly otherPanels: M7011OtherPanelSet;
  readonly ownerPanels: M7011OtherPanelSet;
}

type Moment = 'open' | 'step' | 'grand' | 'stop' | 'grandStop';

const SOUNDS: Readonly<Record<M7011PanelKind, Readonly<Partial<Record<Moment, number>>>>> = {
  draw: { open: 23007, step: 23001, grand: 23009 },
  'gold-draw': { open: 23008, step: 23002, grand: 23009 },
  roulette: { open: 22007, step: 22003, stop: 22005, grandStop: 22006 },
  'gold-roulette': { open: 22008, step: 22003, stop: 22005, grandStop: 22006 },
};

const OTHER = { y: 445, scale: 0.52 };
const POCKET_MS = 1000;
/** A wheel speeds up, slows down, and stands. */
const WHEEL = { speedUp: 2000, stops: 7000, rests: 7500, turns: 8 };
const OUT_AT = 2200;

/** What happens in one stage of the game. */
interface Step {
  readonly begun: number;
  readonly span: number;
  paint(ageMs: number): void;
}

const capital = (text: string) => text[0]!.toUpperCase() + text.slice(1);

/** How far a pointer has come, in shares of its way. */
export function wheelShare(ageMs: number): number {
  if (ageMs < WHEEL.speedUp) return (ageMs / WHEEL.speedUp) ** 2 / 2;
  const slowing = Math.min(1, (ageMs - WHEEL.speedUp) / (WHEEL.stops - WHEEL.speedUp));
  return (2 - (1 - slowing) ** 3) / 2;
}

/** Plays one bonus game of pockets or wheels to its end: the player's own, which waits for his picks, or another's. */
export class M7011OtherPanel {
  readonly node: SceneNode;
  private readonly data: M7011OtherPanelArt;
  private readonly view: M7011UiView;
  private readonly labels: { readonly path: string; write(text: string): void }[] = [];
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
    if (PANEL_KINDS[kind].isWheel) this.showWheel(special.stages[Math.min(special.stage, special.stages.length - 1)]);
    else this.showTotal();
    this.view.tick(this.data.intro, 0);
    this.sound('open');
  }

  /** A newer record of the same bonus game. */
  observe(special: Mirror7011Special): void {
    if (special.id === this.special.id) this.special = special;
  }

  /** Once a frame. `isActive` says whether the room still knows the bonus game. */
  tick(frameMs: number, isActive: boolean): void {
    if (this.node.destroyed) return;
    const { view, data, special, owner } = this;
    if (owner) view.tickSkeletons(frameMs);
    this.takesPicks = false;
    if (this.finished) return this.finish(this.finished, frameMs);
    if (!isActive && special.phase !== 'ended') return this.dispose();
    const age = frameMs - this.started;
    const opening = lengthOf(data.intro);
    if (age < opening) return view.tick(data.intro, age);
    if (this.idles === undefined) {
      view.tick(data.intro, opening);
      this.idles = special.phase === 'choice';
    }
    if (this.idles) view.tick(data.idle, (age - opening) % Math.max(1, lengthOf(data.idle)));
    this.play(frameMs);
  }

  dispose(): void {
    this.finished?.board.node.destroy();
    this.node.destroy();
  }

  private play(frameMs: number): void {
    const { active, special } = this;
    if (active) {
      const age = frameMs - active.begun;
      active.paint(Math.min(age, active.span));
      if (age < active.span) return;
      this.active = undefined;
      this.showTotal();
    }
    const isEnded = special.phase === 'ended';
    const next = special.stages.find(
      ({ index, choice }) => !this.shown.has(index) && (isEnded || choice !== undefined),
    );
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
      const below = data.art.nodes.find((spec) => spec.path.startsWith(`${path}/`) && nameOf(spec) === 'Touch_Button');
      const box = below ?? data.art.nodes.find((spec) => spec.path === path)!;
      const { width, height, ax, ay } = box;
      const target = view.node(box.path);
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
    const { special, owner, kind } = this;
    const isOpened = kind === 'gold-draw' && special.stages.some(({ choice }) => choice === index);
    if (!this.takesPicks || special.phase !== 'choice' || isOpened) return;
    owner?.choose(special, index ?? special.stages[special.stage]?.defaultChoice ?? 0);
  }

  // ── Stages ─────────────────────────────────────────────────────────────────────────────────────────────────────

  private begin(stage: Mirror7011Stage, begun: number): Step {
    this.shown.add(stage.index);
    const { special } = this;
    const award = stage.index === special.stages.length - 1 ? mirror7011JackpotAward(special) : undefined;
    const isWheel = PANEL_KINDS[this.kind].isWheel;
    this.sound('step');
    if (award?.tier === 'grand') this.sound('grand');
    return { begun, ...(isWheel ? this.spin(stage, award?.tier) : this.openPocket(stage, award?.tier)) };
  }

  private openPocket(stage: Mirror7011Stage, tier: ShownJackpot['tier'] | undefined): Omit<Step, 'begun'> {
    const { data, view } = this;
    const index = stage.choice ?? stage.defaultChoice;
    const [pocket = '', score = ''] = [data.targets[index], data.scores[index]];
    const isGrand = tier === 'grand';
    const opens = data.part(
      pocket,
      isGrand ? (this.kind === 'gold-draw' ? 'goldPocketGrand' : 'pocketGrand') : 'pocket',
    );
    const pays = tier && data.part(score, isGrand ? 'scoreGrand' : 'score');
    this.setVisible(score, true);
    this.write(score, moneyText(stage.reward, this.amountScale));
    for (const spec of data.art.nodes) {
      const isMark = spec.path.startsWith(`${score}/`) && /Mini|Major|Grand|JP_Hit/.test(nameOf(spec));
      if (isMark) this.setVisible(spec.path, !!tier && nameOf(spec).includes(capital(tier)));
    }
    return {
      span: Math.max(POCKET_MS, isGrand ? lengthOf(opens) : 0, lengthOf(pays)),
      paint: (age) => {
        if (opens) view.tick(opens, age);
        if (pays) view.tick(pays, age);
      },
    };
  }

  private spin(stage: Mirror7011Stage, tier: ShownJackpot['tier'] | undefined): Omit<Step, 'begun'> {
    const { data, view, kind, special } = this;
    this.showWheel(stage);
    const stops = special.sourceResult.pointerStopIndices;
    const named: unknown = Array.isArray(stops) ? stops[stage.index] : undefined;
    const stop = Number.isInteger(named) ? (named as number) : stage.defaultChoice;
    const pointer = view.node(data.pointers[kind === 'gold-roulette' ? stage.index : 0] ?? '-');
    const board = data.targets[stop] ?? '';
    const wins = tier && data.part(board, tier === 'grand' ? 'boardGrand' : 'board');
    const way = WHEEL.turns * 360 + (stop * 360) / Math.max(1, stage.options);
    let stands = false;
    return {
      span: Math.max(WHEEL.rests, WHEEL.stops + lengthOf(wins)),
      paint: (age) => {
        if (data.whirl) view.tick(data.whirl, age);
        if (pointer) pointer.rotation = way * wheelShare(age);
        if (age < WHEEL.stops) return;
        if (!stands) {
          stands = true;
          this.sound(tier === 'grand' ? 'grandStop' : 'stop');
          if (tier) this.showJackpotBoard(board, tier);
        }
        if (wins) view.tick(wins, age - WHEEL.stops);
      },
    };
  }

  // ── What the panel shows ───────────────────────────────────────────────────────────────────────────────────────

  private showTotal(): void {
    const { special, data } = this;
    const won = special.stages.filter(({ index }) => this.shown.has(index));
    const sum = moneyText(
      won.reduce((total, { reward }) => total + BigInt(reward), 0n),
      this.amountScale,
    );
    for (const name of ['RedHouse', 'GoldenHouse', 'Score', 'TotalScore']) {
      const place = data.art.nodes.find((spec) => nameOf(spec) === name);
      if (place) this.write(place.path, sum);
    }
  }

  /** Writes what each board of the wheel pays in that stage. */
  private showWheel(stage: Mirror7011Stage | undefined): void {
    const key = `${this.special.revision}:${stage?.index}`;
    if (!stage || key === this.wheelStage) return;
    this.wheelStage = key;
    const lists = this.special.sourceResult.wheelList;
    const values: unknown = Array.isArray(lists) ? lists[stage.index] : undefined;
    this.data.targets.forEach((board, i) => {
      const value: unknown = Array.isArray(values) ? values[i] : undefined;
      const isKnown = typeof value === 'number' && Number.isFinite(value) && value >= 0;
      this.setVisible(`${board}/Reward_JP`, false);
      this.setVisible(`${board}/Reward_FNT`, isKnown);
      this.showOnly(board, isKnown ? (name) => name.includes('Board_G') && !name.includes('Board_G_JP') : () => false);
      const font = !isKnown ? '' : value >= 600 ? 'FNT_G' : value >= 81 ? 'FNT_Y' : 'FNT_B';
      for (const { path } of this.childrenOf(`${board}/Reward_FNT`)) {
        if (/FNT_[GYB]$/.test(path)) this.setVisible(path, !!font && path.endsWith(font));
        this.write(path, isKnown ? `${value}X` : '');
      }
    });
  }

  private showJackpotBoard(board: string, tier: ShownJackpot['tier']): void {
    const shown = { mini: ['Board_G_JP', 'Board_G'], major: ['Board_B', 'Board_B'], grand: ['Board_R', 'Board_R'] }[
      tier
    ];
    this.setVisible(`${board}/Reward_FNT`, false);
    this.setVisible(`${board}/Reward_JP`, true);
    for (const spec of this.childrenOf(`${board}/Reward_JP`))
      this.setVisible(spec.path, nameOf(spec) === `Reward_${capital(tier)}`);
    this.showOnly(board, (name, group) => name.endsWith(shown[group === 'Board' ? 0 : 1]!));
  }

  /** Of a board's coloured faces and of their lights. */
  private showOnly(board: string, isShown: (name: string, group: string) => boolean): void {
    for (const group of ['Board', 'FX'])
      for (const spec of this.childrenOf(`${board}/${group}`))
        if (/Board_[GRB]/.test(nameOf(spec))) this.setVisible(spec.path, isShown(nameOf(spec), group));
  }

  private childrenOf(parent: string) {
    return this.data.art.nodes.filter((spec) => spec.parent === parent);
  }

  private setVisible(path: string, isVisible: boolean): void {
    const node = this.view.node(path);
    if (node && path) node.visible = isVisible;
  }

  /** Into all texts at the path and below it. */
  private write(path: string, text: string): void {
    for (const label of this.labels) if (label.path === path || label.path.startsWith(`${path}/`)) label.write(text);
  }

  private sound(moment: Moment): void {
    const id = SOUNDS[this.kind][moment];
    if (id !== undefined) this.owner?.sound(id);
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

  private finish({ at, board }: NonNullable<M7011OtherPanel['finished']>, frameMs: number): void {
    const age = frameMs - at;
    if (age >= board.duration) return this.dispose();
    board.update(age);
    if (age >= OUT_AT) this.view.tick(this.data.out, age - OUT_AT);
  }
}
