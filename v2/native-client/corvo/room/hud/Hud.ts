/*
 * Builds the controls around the pond, places them at the edges of the screen and repaints them
 * from the state of the room. Presses go out through the actions it was given; it keeps no bet,
 * mode or charge of its own, but reads them anew in each tick from the wager, the aim, the weapons
 * and the facts. What holds the bets back is asked of `Blocking`, here only for how seats and
 * meter look. `layout` needs the pond's fit to be up to date, as it reads offsets and scale from
 * there.
 */
import { Label, type Rect, type SceneNode } from '../../../../../engine/index';
import { EXTRA_BET_MODES, type ExtraBetMode } from '../../../../src/mirror-corvo/extra-bets';
import { CORVO_SOURCE_UI_ANCHORS, mirrorCorvoUiBounds } from '../../../../src/mirror-corvo/plane';
import { KEEL_TIERS } from '../../../../src/primitives/tiers';
import type { Point } from '../../../../src/records/geometry';
import { TEXTS } from '../../texts';
import type { Blocking } from '../blocking';
import type { CorvoPond } from '../CorvoPond';
import { corvoMoney } from '../money';
import type { Seats } from '../seats/Seats';
import { GAUSS_FORT } from '../seats/Seats';
import type { Aim, FireMode } from '../shots/Aim';
import type { Wager } from '../shots/Wager';
import type { Lightning } from '../weapons/Lightning';
import { HudButton } from './HudButton';
import { PaintedNumber } from './PaintedNumber';
import { framed, type SeatPlate } from './SeatPlate';
import { SwitchControl } from './SwitchControl';
import { SystemMenu } from './SystemMenu';

/**
 * The Hud doesn't ask `Blocking` before it calls these, so whoever carries them out has to decide
 * whether the wish is allowed.
 */
export interface HudActions {
  toggle(mode: FireMode): void;
  toggleExtra(mode: ExtraBetMode): void;
  activateLightning(): void;
  /** Fire stops while the menu is open. */
  stop(): void;
}

/**
 * The size is that of the whole control, of which `layout` keeps half on each side of the middle.
 * The anchor's y counts upwards from the bottom of a plane of 960 by 540.
 */
interface Anchored {
  readonly control: { readonly node: SceneNode; readonly width: number; readonly height: number };
  readonly anchor: Point;
}

const MODE_SIZE = [110.55, 110.55] as const;
/**
 * Given by hand, because the menu button is anchored by its bare node.
 */
const MENU_SIZE = { width: 83, height: 83 };
/** Anchors that are so near to an edge move out with it. */
const EDGE = { x: 240, y: 135 };

/** The controls around the pond. */
export class Hud {
  private readonly auto: SwitchControl;
  private readonly lock: SwitchControl;
  private readonly meter: SwitchControl;
  private readonly meterText: Label;
  private readonly extras: readonly {
    readonly mode: ExtraBetMode;
    readonly control: SwitchControl;
    readonly amount: PaintedNumber;
  }[];
  private readonly anchored: readonly Anchored[];
  private readonly menu: SystemMenu;

  constructor(
    private readonly pond: CorvoPond,
    private readonly blocking: Blocking,
    private readonly plates: readonly SeatPlate[],
    private readonly parts: {
      readonly seats: Seats;
      readonly aim: Aim;
      readonly wager: Wager;
      readonly lightning: Lightning;
    },
    actions: HudActions,
  ) {
    const { layers, art } = pond;
    const { hud } = layers;
    const words = TEXTS.controls;
    drawRoomPlate(pond);
    this.auto = new SwitchControl(pond, hud, 'auto', words.auto, MODE_SIZE, () => actions.toggle('auto'));
    this.lock = new SwitchControl(pond, hud, 'lock', words.lock, MODE_SIZE, () => actions.toggle('lock'));
    this.meter = new SwitchControl(pond, hud, 'meter', words.lightning, [64, 66], () => actions.activateLightning());
    const style = { font: 'Arial', size: 14, bold: true, color: '#fff4c2', outline: { color: '#102638', width: 2 } };
    this.meterText = this.meter.node.add(
      new Label('', { ...style, width: 85, height: 25, align: 'center', valign: 'middle' }),
    );
    this.meterText.at(-43, 14).input = 'off';
    // The first mode gets no button. Names here and anchors below are lists of three, so a fourth
    // extra mode would need an entry in both.
    this.extras = EXTRA_BET_MODES.slice(1).map((mode, i) => {
      const name = (['extra1', 'extra2', 'extra3'] as const)[i]!;
      const control = new SwitchControl(pond, hud, name, words.extraBet(mode), [85, 89], () =>
        actions.toggleExtra(mode),
      );
      return { mode, control, amount: new PaintedNumber(control.node, art.hud.fonts.numbers, 65, [0, 27]) };
    });
    const open = () => {
      // Also while the room rests: he may not want to wait.
      if (!pond.room.link.canLeave) return;
      // Before the menu opens, so that no fire goes on beneath it.
      actions.stop();
      this.menu.open();
    };
    const menuButton = new HudButton(hud, TEXTS.menu.open, [art.hud.menu], [0, 0], open);
    const at = CORVO_SOURCE_UI_ANCHORS;
    this.anchored = [
      { control: this.meter, anchor: at.LightningCannonBtn },
      { control: { node: menuButton.node, ...MENU_SIZE }, anchor: at.SwitchSystemGroupBtn },
      { control: this.auto, anchor: at.AutoPlayBtn },
      { control: this.lock, anchor: at.LockFishBtn },
      ...this.extras.map(({ control }, i) => ({
        control,
        anchor: [at.ExtraBetLevel1Btn, at.ExtraBetLevel2Btn, at.ExtraBetLevel3Btn][i]!,
      })),
    ];
    // Made last, because it takes the node of the button that opens it; `open` reads it only when
    // pressed.
    this.menu = new SystemMenu(pond, menuButton.node);
  }

  get isMenuOpen(): boolean {
    return this.menu.isOpen;
  }

  /** Where the lightning cannon is picked up. */
  get meterSpot(): Point {
    // Read from the node, so it is right only after `layout` and changes with it.
    return { x: this.meter.node.x, y: this.meter.node.y };
  }

  /** Controls at the edges follow them, and keep off what the device covers. */
  layout(safe: Rect, full: Rect): void {
    const { offsetX, offsetY, scale } = this.pond.fit;
    // What the device covers on each side: a full width of 1000 with a safe part from 40 to 960
    // gives 40 left and 40 right.
    const insets = {
      left: safe.x - full.x,
      top: safe.y - full.y,
      right: full.x + full.width - safe.x - safe.width,
      bottom: full.y + full.height - safe.y - safe.height,
    };
    const edges = mirrorCorvoUiBounds({ x: offsetX, y: offsetY }, scale, insets);
    // With an offset of 50, an anchor at 100 goes to 50 and one at 900 to 950, while one at 480
    // stays, as it is in neither outer 240.
    const moved = (at: number, size: number, edge: number, offset: number) =>
      at < edge ? at - offset : at > size - edge ? at + offset : at;
    // If a control is larger than the room between the limits, the lower limit wins.
    const within = (at: number, least: number, most: number) => Math.max(least, Math.min(most, at));
    for (const { control, anchor } of this.anchored) {
      const [halfWidth, halfHeight] = [control.width / 2, control.height / 2];
      const x = within(moved(anchor.x, 960, EDGE.x, offsetX), edges.left + halfWidth, edges.right - halfWidth);
      const y = within(moved(anchor.y, 540, EDGE.y, offsetY), edges.bottom + halfHeight, edges.top - halfHeight);
      // Up to here y has counted upwards; nodes count downwards, so an anchor at 500 stands at 40.
      control.node.at(x, 540 - y);
    }
    this.menu.layout();
  }

  /** Shows everything as it is now. Also while the room rests: the player may want to leave. */
  tick(seconds: number, now: number): void {
    const { wager, aim } = this.parts;
    this.paintSeats(now);
    this.paintMeter();
    // Called in every tick, whether or not the mode has changed.
    const mark = (control: SwitchControl, isOn: boolean) =>
      isOn ? control.show('running', 'press') : control.show('close', 'disable');
    mark(this.auto, aim.mode === 'auto');
    mark(this.lock, aim.mode === 'lock');
    for (const { mode, control, amount } of this.extras) {
      control.node.visible = wager.offersExtra;
      mark(control, wager.mode === mode);
      // What the extra bet would make of the present power, so it follows each change of bet.
      amount.show(corvoMoney(wager.power * mode));
    }
    // After all have been told what to show, so that their time runs on this frame's state.
    for (const control of [this.auto, this.lock, this.meter, ...this.extras.map((extra) => extra.control)]) {
      control.tick(seconds);
    }
    this.menu.tick(seconds);
  }

  private paintSeats(now: number): void {
    const { view, facts, ownSeat } = this.pond;
    const { seats, wager } = this.parts;
    // `place` is the seat's number in the room; `placeOf` turns it into the plate where this
    // player sees it. Players and facts go by the first, plates by the second.
    for (let place = 0; place < this.plates.length; place++) {
      const player = seats.all.get(place);
      const isOwn = place === ownSeat;
      const hasGauss = player?.type === GAUSS_FORT;
      // An empty seat is painted too, or its plate would go on showing whoever has left. Free
      // shots are undefined without the gauss cannon, but 0 when the player has it and no facts
      // about it are there.
      this.plates[view.placeOf(place)]!.paint(
        {
          isTaken: player !== undefined,
          isOwn: isOwn && player !== undefined,
          canBet: isOwn && !this.blocking.holds('bet'),
          freeShots: hasGauss ? (facts.gauss(place)?.freeCount ?? 0) : undefined,
        },
        now,
      );
    }
    // A weapon that was won plays with the bet that won it, so its power and mode are shown in
    // place of the wager's for as long as it lasts.
    const weapon = facts.gauss(ownSeat) ?? facts.lightning(ownSeat);
    seats.showWager(ownSeat, weapon?.power ?? wager.stake);
    seats.showExtra(ownSeat, weapon?.extraBetMode ?? wager.mode);
  }

  private paintMeter(): void {
    const { lightning, wager } = this.parts;
    const isBusy = this.blocking.holds('bet');
    // The share of the present power that has been gathered: a charge of 45 is 75% at a power of
    // 60, but 37% at 120. A higher bet thus lowers the meter without any charge being lost.
    const charge = Math.min(1, Math.max(0, lightning.charge / wager.power));
    this.meter.node.visible = lightning.isOffered;
    this.meterText.visible = !isBusy;
    // Rounded down, so that 100% appears only when the meter is really full; 0.999 still reads
    // 99%.
    this.meterText.text = `${Math.floor(charge * 100)}%`;
    // The cap at 1 makes the exact comparison work for a charge beyond the power as well.
    this.meter.show(isBusy ? 'disable' : charge === 1 ? 'press' : 'close');
  }

  dispose(): void {
    this.menu.close();
  }
}

/** The tier with its bets, above the pond. */
function drawRoomPlate({ layers, art, room, bets }: CorvoPond): void {
  const { hud } = art;
  framed(layers.hud, hud.roomPlate, [480, 42.752]);
  // Names lie in the order of `KEEL_TIERS`. A tier that isn't among them gives -1, finds no name,
  // and the plate goes without one.
  const tier = KEEL_TIERS.indexOf(room.options.room.keel!.tierId);
  const name = hud.tierNames[tier];
  if (name) framed(layers.hud, name, [492.6, 29.5]);
  framed(layers.hud, hud.connection, [442.1, 29.5]);
  const range = new PaintedNumber(layers.hud, hud.fonts.numbers, 153, [480, 57]);
  // First and last bet, so the list must be in rising order and not empty.
  range.show(`${corvoMoney(bets[0]!)}-${corvoMoney(bets.at(-1)!)}`);
}
