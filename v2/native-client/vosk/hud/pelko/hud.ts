/*
 * Builds the seats, weapon buttons, edge buttons, props and drawer of a room once, then changes
 * them by what the room passes in. The update methods store state or hand it on to the parts,
 * while `draw` moves what depends on time. Two clocks meet here: the local one that `draw` is
 * given, and the server's, which is reckoned as the latest server time plus the local time since
 * it came. The own seat and the state of the automatic panel are both kept, because together they
 * decide whether the own name shows.
 */
import { SceneNode } from '../../../../../engine/index';
import { lastKeyAt } from '../../../../src/packages';
import type { ServerMs } from '../../../../src/records/authority';
import type { VoskProp } from '../../../../src/vosk/props';
import { BetButtons } from '../parts/BetButtons';
import { PictureButton, type Faces, type Title } from '../../../kit/controls/PictureButton';
import { around, drawFitted, picture, type Size } from '../../../kit/controls/pictures';
import type { ClipArt } from '../../../kit/picture/clip-art';
import { seatViews } from '../parts/seat-views';
import { STAGE_MARGIN } from '../../art/stage';
import {
  SEATS,
  STAGE,
  type CannonPlaces,
  type VoskHudActions,
  type VoskRoomHud,
  type VoskSeatRow,
} from '../room-controls';
import { CooldownSweep } from './cooldown';
import { propNumber, type VoskPelkoHudArt } from './hud-art';
import { PelkoDrawer } from './PelkoDrawer';
import { PelkoSeat } from './PelkoSeat';
import { PropButton } from './PropButton';
import { TEXTS } from './texts';

const BUTTON: Size = [170, 170];
const TOUCH = around([110, 110]);
/** The word below a button's sign. */
const TITLE: Title = { at: [0, 46], box: [150, 44], size: 34, bold: true, outline: { color: '#071623', width: 8 } };
/** The buttons along both edges, from above. */
const ROWS = [340, 490, 640] as const;

export interface VoskPelkoHud extends VoskRoomHud {
  /** The own name makes room for the panel of automatic fire. */
  setAutoPanelOpen(isOpen: boolean): void;
  updateProps(rows: readonly VoskProp[], serverAt: ServerMs): void;
  /** The player has used a prop. */
  startPropCooldown(type: number, serverAt: ServerMs, ms: number): void;
}

class PelkoHud implements VoskPelkoHud {
  private readonly seats: readonly PelkoSeat[];
  private readonly bets: BetButtons;
  private readonly auto: PictureButton;
  /** Around the buttons of automatic fire and the lock. */
  private readonly lights: readonly [auto: SceneNode, lock: SceneNode];
  private readonly props: readonly PropButton[];
  private readonly drawer: PelkoDrawer;
  /**
   * Index of the glow frame that both lights now carry; -1 means none yet, so the first glow frame
   * is sure to be drawn.
   */
  private shownLight = -1;
  /**
   * Stays -1 until the first `updateSeats`, and finds no seat until then.
   */
  private ownSeat = -1;
  private isAutoPanelOpen = false;
  /** The latest server time that is known, and when it came. */
  private serverAt: ServerMs = 0;
  private heardAt: number;

  constructor(
    parent: SceneNode,
    private readonly art: VoskPelkoHudArt,
    actions: VoskHudActions,
    private readonly clock: () => number,
  ) {
    this.heardAt = clock();
    const root = parent.add(new SceneNode('pelko-hud')).size(STAGE.width, STAGE.height);
    // The margin widens the bar on both sides and downwards only: half of it goes into the
    // middle's y, so the upper edge stays at 1040 whatever the margin is.
    picture(root, art.bottomBar, [1920 + 2 * STAGE_MARGIN, 40 + STAGE_MARGIN], 960, 1060 + STAGE_MARGIN / 2);
    this.seats = SEATS.map((seat) => new PelkoSeat(root, art, seat));
    this.bets = new BetButtons(root, art, { size: [126, 123], across: 150, area: TOUCH }, actions);
    const button = (caption: string, row: number, faces: Faces, press: () => void) =>
      new PictureButton(root, { caption, at: [85, ROWS[row]!], size: BUTTON, title: TITLE, area: TOUCH, faces, press });
    // The drawer doesn't exist yet at this point. That is fine, as the arrow function reads
    // `this.drawer` only when the button is pressed.
    const settings = button(TEXTS.menu, 0, { up: art.settings, down: art.settingsDown }, () => this.drawer.turn(true));
    this.auto = button(TEXTS.automatic, 1, { up: art.auto, down: art.autoDown, on: art.autoActive }, actions.auto);
    const lock = button(TEXTS.lock, 2, { up: art.lock, down: art.lockDown }, actions.lock);
    // Empty nodes inside the two buttons; `drawLights` fills them, and `updateSeats` shows or
    // hides them.
    this.lights = [this.auto.node.add(new SceneNode()), lock.node.add(new SceneNode())];
    // One sweep serves all the prop buttons.
    const sweep = new CooldownSweep(art.propCooldown);
    this.props = ROWS.map((y, i) => new PropButton(root, art, propNumber(i), y, sweep, actions.useProp));
    // Must come after the settings button, which it is given.
    this.drawer = new PelkoDrawer(root, art, actions, settings);
  }

  setAutoPanelOpen(isOpen: boolean): void {
    // Kept as well as applied, because `updateSeats` sets the names again and would otherwise
    // bring the own name back over the open panel.
    this.isAutoPanelOpen = isOpen;
    this.seats[this.ownSeat]?.showName(!isOpen);
  }

  updateSeats(
    rows: readonly VoskSeatRow[],
    ownSeat: number,
    cannons: CannonPlaces,
    ownCost: string,
    isAuto: boolean,
    isLocked: boolean,
  ): void {
    this.ownSeat = ownSeat;
    for (const [seat, view] of seatViews(rows, ownSeat, cannons, ownCost).entries()) {
      this.seats[seat]!.show(view);
      // Set for each seat on every update, so that a seat that was the own one gets its name back
      // when the player moves.
      this.seats[seat]!.showName(seat !== ownSeat || !this.isAutoPanelOpen);
    }
    const own = cannons[ownSeat];
    // Cannons count y upwards, the stage downwards. On a stage 1080 high, a cannon at 100 gives
    // 980, and the buttons go to 957; one at 980 gives 100, and they go to 123. The shift of 23
    // thus points to the middle from either edge. Without an own cannon, `place` gets undefined.
    const y = own && STAGE.height - own.y;
    this.bets.place(own && { x: own.x, y: y! + (y! < STAGE.height / 2 ? 23 : -23) });
    this.auto.switch(isAuto);
    this.lights[0].visible = isAuto;
    this.lights[1].visible = isLocked;
  }

  updateProps(rows: readonly VoskProp[], serverAt: ServerMs): void {
    // Only a later time moves the clock, so rows that arrive out of order can't turn it back. The
    // rows themselves are passed on in either case, with the time they came with.
    if (serverAt > this.serverAt) {
      this.serverAt = serverAt;
      this.heardAt = this.clock();
    }
    for (const [i, prop] of this.props.entries()) {
      const row = rows.find(({ type }) => type === propNumber(i));
      prop.update(row, serverAt);
    }
  }

  startPropCooldown(type: number, serverAt: ServerMs, ms: number): void {
    // NaN, infinite or non-positive lengths start nothing. Type 1 is the first button; a type
    // outside 1 to 3 finds no button and is ignored.
    if (Number.isFinite(serverAt) && Number.isFinite(ms) && ms > 0)
      this.props[type - 1]?.start(serverAt, ms, this.serverAt);
  }

  draw(now: number): void {
    // With server time 10000 heard at local 500, a frame at 750 gives 10250. A frame stamped
    // earlier than the moment of hearing counts as no time passed, not as a step back.
    const serverNow = this.serverAt + Math.max(0, now - this.heardAt);
    for (const prop of this.props) prop.draw(serverNow);
    this.drawer.draw(now);
    const { glow } = this.art;
    // While both lights are off the glow isn't advanced; the next frame after one comes on catches
    // up, as its place follows from `now` alone.
    if (glow && this.lights.some(({ visible }) => visible)) this.drawLights(glow, now);
  }

  private drawLights({ duration, speed, tracks }: ClipArt, now: number): void {
    const frames = tracks[0]?.frames ?? [];
    // Clip time runs in seconds and repeats: at speed 1 and a duration of 0.5, a `now` of 1200
    // lands at about 0.2. A duration of 0 stays on time 0, since the remainder would be NaN.
    const seconds = (Math.max(0, now) * speed) / 1000;
    const shown = Math.max(0, lastKeyAt(frames, duration > 0 ? seconds % duration : 0));
    // Several screen frames can fall on one clip frame; redrawing is skipped for them.
    if (shown === this.shownLight) return;
    this.shownLight = shown;
    const frame = frames[shown]?.art;
    // Both lights are redrawn, even a hidden one. As they share `shownLight`, a light that was
    // left out would come on later with a stale picture.
    for (const light of this.lights) {
      light.draw.clear();
      if (frame) drawFitted(light, frame, BUTTON);
    }
  }
}

/** The seats and controls of game 38003. The clock is the one that `draw` is called by. */
export const createVoskPelkoHud = (
  parent: SceneNode,
  art: VoskPelkoHudArt,
  actions: VoskHudActions,
  clock: () => number = () => performance.now(),
): VoskPelkoHud => new PelkoHud(parent, art, actions, clock);
