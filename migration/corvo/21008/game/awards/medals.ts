import { Component, tween, UIOpacity, type Label, type sp } from '../../../../../hosted/engine';
import { addComponentWith, addNode } from '../../../../../hosted/kit/nodes';
import { CORVO_SCOPE_ART } from '../../../../../v2/src/mirror-corvo/art';
import { corvoEvolutionSound } from '../../../../../v2/src/mirror-corvo/catch-look';
import { corvoMedalStack, type CorvoMedal } from '../../../../../v2/src/mirror-corvo/medal-stack';
import { proxyOf } from '../../../../shared/mvc';
import { addSpine, lengthOf, playSpine, queueSpine } from '../art/spine';
import { AudioCategory, AudioProxy, playSound } from '../data/AudioProxy';
import { ConfigProxy, money } from '../data/ConfigProxy';
import { addNumber } from '../hud/numbers';
import { type PlayerComponent } from '../seats/PlayerComponent';
import { ShowLayer } from './shows';

/** How far below a medal's middle its amount stands. */
const AMOUNTS: Partial<Record<CorvoMedal, number>> = {
  medalA: 70,
  medalB: 70,
  medalC: 70,
  medalD: 5,
  medalE: 90,
};
/** How far a medal hangs above its place, so that its board leaves the player's balance to be read. */
const LIFTS: Partial<Record<CorvoMedal, number>> = { medalA: 10, medalB: 10, medalC: 10, medalE: 15 };
/** When a medal's board is open, and how long the medal takes to fade in the end. */
const OPENS: Partial<Record<CorvoMedal, number>> = { medalB: 1.1, medalD: 0.25, medalE: 0.6 };
const FADE = 0.3;
const SOUNDS: Partial<Record<CorvoMedal, number>> = { medalD: 44, medalE: 45 };
/** A boss's amount counts up from its half, and is heard. */
const COUNT_SECONDS = 0.8;
const COUNTING = 71;
const COUNTED = 72;
/** A boss grows blow by blow. */
const STRUCK = 65;
const RUNNING = 1.8;
const BOSS_SIZE = 0.75;
const CENTER = { x: 480, y: 270 };
/** What is only counted on the way shows no smaller parts of a coin than prizes have. */
const hundredths = (points: number) => {
  const step = Math.max(1, proxyOf(ConfigProxy).moneyRatio / 100);
  return Math.floor(points / step) * step;
};
const symbolName = (symbol: number) => `symbol${String(symbol).padStart(3, '0')}`;

/** Medals of one player stand above each other, the oldest next to his cannon. */
const standing = new Map<PlayerComponent, Medal[]>();

/** A player's medal for one catch: it shows what it has brought. */
export class Medal extends Component {
  player!: PlayerComponent;
  symbol = 0;
  points = 0;
  art: CorvoMedal = 'medalD';
  protected spine!: sp.Skeleton;
  protected amount!: Label;

  override onLoad(): void {
    const { player, node } = this;
    standing.set(player, [...(standing.get(player) ?? []), this]);
    this.spine = addSpine(node, this.art);
    this.amount = addNumber(node, CORVO_SCOPE_ART.fonts.ownNumber, { x: 0, y: -(AMOUNTS[this.art] ?? 0) }, 300);
    this.amount.node.setScale(0.55, 0.55);
    this.play();
  }

  protected play(): void {
    const seconds = playSpine(this.spine, this.art === 'medalD' ? 'play' : symbolName(this.symbol)) || 2.4;
    this.showAmount(OPENS[this.art] ?? 0);
    tween(this.amount.node.addComponent(UIOpacity))
      .delay(seconds - FADE)
      .to(FADE, { opacity: 0 })
      .start();
    if (this.player.isUser) playSound(SOUNDS[this.art] ?? 42);
    this.scheduleOnce(() => this._close(), seconds);
  }

  protected showAmount(after: number): void {
    this.scheduleOnce(() => (this.amount.string = money(this.points)), after);
  }

  _close(): void {
    this.node.destroy();
  }

  override update(): void {
    if (!this.player.isValid) return this.node.destroy();
    const row = standing.get(this.player) ?? [];
    const isBottom = this.player.location < 2;
    const fort = this.player.fortPlace;
    const stack = corvoMedalStack(
      row.map(({ art }) => art),
      isBottom,
      fort.x,
    );
    const { x, distance } = stack[row.indexOf(this)]!;
    this.node.setPosition(x, fort.y + (LIFTS[this.art] ?? 0) + (isBottom ? distance : -distance));
  }

  override onDestroy(): void {
    const left = (standing.get(this.player) ?? []).filter((medal) => medal !== this);
    if (left.length) standing.set(this.player, left);
    else standing.delete(this.player);
  }
}

const FANFARE_MS = 2800;
let quietFrom = 0;

/** A boss may pay hit after hit: one fanfare at a time tells it. None is greater than that for his growing. */
function sing(hasGrown: boolean): void {
  const now = performance.now();
  if (now < quietFrom && !hasGrown) return;
  quietFrom = now + FANFARE_MS;
  playSound(hasGrown ? 41 : 43);
}

/** A boss's medal. Where the boss has evolved, all see that first. */
export class MedalACComponent extends Medal {
  /** The multiples that it has climbed. */
  steps: readonly number[] = [];
  /** How far its amount has been counted; 1 while it isn't. */
  private counted = 1;
  /** Lets the balance show what it has brought. */
  private tell = (): unknown => undefined;

  get _isEvolution(): boolean {
    return this.steps.length > 0;
  }

  protected override play(): void {
    if (!this._isEvolution) return this.open();
    this.node.children.forEach((child) => (child.active = false));
    this.tell = this.player.hold(this.points);
    this._createEvolutionAnimation();
  }

  _createEvolutionAnimation(): void {
    const layer = ShowLayer.current!.node;
    const kind = this.symbol === 104 ? 'shark' : 'dragon';
    const level = `level_00${Math.min(4, this.steps.length + 1)}`;
    const show = addNode(layer, 'Evolution', CENTER);
    const upgrade = addSpine(show, kind === 'shark' ? 'evolutionShark' : 'evolutionDragon');
    upgrade.setEventListener(() => playSound(STRUCK));
    playSpine(upgrade, level);
    const emblem = addSpine(show, 'evolutionMedal');
    const digits = addSpine(show, 'evolutionMultiple');
    digits.node.active = false;
    let step = 0;
    // The emblem's own clip says when each multiple comes and stays.
    emblem.setEventListener((event) => {
      const stage = event.includes('open') ? 'open' : event.includes('running') ? 'running' : 'close';
      digits.node.active = true;
      playSpine(digits, `x${this.steps[step]}_${stage}`);
      if (stage === 'open') playSound(corvoEvolutionSound(this.steps[step]!));
      if (stage === 'running') step = Math.min(step + 1, this.steps.length - 1);
    });
    playSound(63);
    const seconds = playSpine(emblem, `${kind}_${level}`);
    this.scheduleOnce(() => {
      show.destroy();
      this.node.children.forEach((child) => (child.active = true));
      this.open();
    }, seconds + 0.3);
  }

  protected override showAmount(after: number): void {
    this.scheduleOnce(() => {
      this.counted = 0;
      if (this.player.isUser) proxyOf(AudioProxy).loop(COUNTING);
    }, after);
  }

  override update(seconds = 0): void {
    super.update();
    if (this.counted >= 1 || !this.player.isValid) return;
    this.counted = Math.min(1, this.counted + seconds / COUNT_SECONDS);
    this.amount.string = money(this.counted < 1 ? hundredths((this.points * (1 + this.counted)) / 2) : this.points);
    if (this.counted < 1 || !this.player.isUser) return;
    proxyOf(AudioProxy).stop(AudioCategory.SE, COUNTING);
    playSound(COUNTED);
  }

  private open(): void {
    this.tell();
    const name = symbolName(this.symbol);
    const seconds = playSpine(this.spine, `${name}_open`);
    queueSpine(this.spine, `${name}_running`, true);
    this.spine.node.setScale(BOSS_SIZE, BOSS_SIZE);
    this.showAmount(seconds);
    if (this.player.isUser) sing(this._isEvolution);
    this.scheduleOnce(() => this._close(), seconds + RUNNING);
  }

  override _close(): void {
    const clip = `${symbolName(this.symbol)}_close`;
    this.amount.node.active = false;
    playSpine(this.spine, clip);
    this.scheduleOnce(() => this.node.destroy(), lengthOf(this.spine, clip));
  }
}

type MedalFields = Partial<Pick<MedalACComponent, 'symbol' | 'points' | 'art' | 'steps'>>;

export function giveMedal(player: PlayerComponent, type: new () => Medal, fields: MedalFields): void {
  const layer = ShowLayer.current;
  if (layer) addComponentWith(addNode(layer.node, 'Medal'), type, { player, ...fields } as Partial<Medal>);
}
