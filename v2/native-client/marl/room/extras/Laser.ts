/*
 * Runs the laser from its charging button to the beams and the winnings. For the player, a press
 * opens the aim, the next touch sends the shot, and the server's news sets the button's state and
 * gauge. Beams are kept by uid for everybody: news opens, turns or closes them, and draw paints
 * them and removes them once they have closed. Nothing is drawn as a beam on the touch itself; it
 * appears only when news says that the laser fires.
 */
import { DOUBLE_TAP_MS, SceneNode, type Rect } from '../../../../../engine/index';
import { gunDirection, WIDEST_LASER } from '../../../../src/mirror-marl/aim';
import { LASER_NODES } from '../../../../src/mirror-marl/art/laser';
import { isUnitText } from '../../../../src/numeric/money';
import { fieldsOf, list } from '../../../../src/packages/model/records';
import type { Fields } from '../../../../src/primitives';
import type { ServerMs } from '../../../../src/records/authority';
import { takePresses } from '../../../kit/controls/presses';
import type { MarlVexaClip } from '../../art/MarlVexaClip';
import { LASER_CLOSE_MS, drawMarlLaser5004Beam } from '../../features/laser/beam';
import { prepareMarlLaser5004Aim, type MarlLaser5004Aim } from '../../features/laser/MarlLaser5004Aim';
import { prepareMarlLaser5004Button, type MarlLaser5004Button } from '../../features/laser/MarlLaser5004Button';
import { prepareMarlLaser5004Profit, type MarlLaser5004Profit } from '../../features/laser/MarlLaser5004Profit';
import { BUTTONS } from '../../texts';
import { FROM_BELOW } from '../controls/ModeButtons';
import { needNode } from '../find-node';
import type { MarlPart, News } from '../MarlPart';
import type { MarlTable } from '../MarlTable';

/**
 * While closedAt is undefined the beam is open, and news may change its angle and end. Once set,
 * the beam only plays its closing and is then removed.
 */
interface Beam {
  readonly clip: MarlVexaClip;
  readonly startedAt: ServerMs;
  expiresAt: ServerMs;
  angle: number;
  readonly seat: number;
  closedAt?: ServerMs;
}

/**
 * The states are text because the message's value is turned into text before it is compared, so 1
 * and '1' mean the same.
 */
const READY = '1';
const FIRING = '2';
const NONE = '3';
const CHARGING = '4';
const BEAM_CLIP = 'laserEffectAni';
const AREA: Rect = { x: -42, y: -44, width: 84, height: 88 };
/** Beside the middle of the lower edge, away from the player's own cannon. */
const PLACE = { right: 84, left: -70, up: 50 };
/**
 * The radius must exceed the distance from the centre to a corner of the square, 37 times the root
 * of 2 or about 52.3. Otherwise the sector would cut off the corners.
 */
const GAUGE = { full: 37, radius: 53, steps: 48 };

/** The laser of game 5004: the player's button with its charge, and everybody's beams. */
export class Laser implements MarlPart {
  private readonly beams = new Map<string, Beam>();
  private readonly mask = new SceneNode('energy');
  private readonly energy: SceneNode;
  private state = NONE;
  /**
   * Minus infinity keeps the double-tap test from swallowing a touch before the first shot.
   */
  private aimedAt = -Infinity;

  private constructor(
    private readonly room: MarlTable,
    private readonly button: SceneNode,
    private readonly effects: MarlLaser5004Button,
    private readonly aim: MarlLaser5004Aim,
    private readonly profit: MarlLaser5004Profit,
  ) {
    room.layers.hud.add(button).y += FROM_BELOW;
    button.visible = false;
    this.energy = needNode(button, LASER_NODES.energy, 'MARL_NATIVE_LASER_ENERGY');
    this.energy.visible = false;
    this.energy.mask = this.mask;
    takePresses(button, AREA, BUTTONS.laser, { click: () => this.press() });
  }

  static async build(room: MarlTable): Promise<Laser> {
    const { art, layers } = room;
    const [button, aim, profit] = await Promise.all([
      art.battleNode(LASER_NODES.button),
      prepareMarlLaser5004Aim(art),
      prepareMarlLaser5004Profit(art),
    ]);
    // This needs the finished button, so it can't be prepared together with the others.
    const effects = await prepareMarlLaser5004Button(art, button);
    return new Laser(room, button, effects, aim.mount(layers.hud), profit.mount(layers.hud));
  }

  // ── The player's own ───────────────────────────────────────────────────────────────────────────────────────────

  private press(): void {
    const { room, aim, effects, state } = this;
    if (state === CHARGING) effects.showChargingTip(room.at);
    if (state !== READY || aim.active) return;
    // The mode is set before the aim opens because mode() closes the aim; in the other order the
    // change could end it at once.
    room.gun.setMode('normal');
    aim.open();
  }

  get isOpening(): boolean {
    return this.aim.isOpening;
  }

  /** True if the laser waits for the touch, and fires there. The second press of a double tap is no shot. */
  takeTouch(angle: number | undefined): boolean {
    const { room, aim } = this;
    const now = performance.now();
    // With the aim closed, a touch is still swallowed for DOUBLE_TAP_MS after a laser shot, so a
    // second tap doesn't fire the cannon.
    if (!aim.active) return now - this.aimedAt < DOUBLE_TAP_MS;
    // A touch without an angle is used up too, but the aim stays open for the next one.
    if (angle === undefined) return true;
    this.aimedAt = now;
    aim.close();
    const angel = Math.min(WIDEST_LASER, Math.max(-WIDEST_LASER, angle));
    room.host.run(room.port.sourceAction(37, 1, { angel }));
    return true;
  }

  /** Every other way of firing ends the aim. */
  mode(): void {
    this.aim.close();
  }

  readonly messages = {
    laser: (news: News) => {
      if (news.isOwn) this.showOwn(news);
      this.showBeam(news);
    },
    laserHit: (news: News) => {
      const rows = list(news.body.fish_killed).map(fieldsOf);
      this.showProfit(
        news,
        rows.reduce((sum, { bonus, reward }) => sum + unitsOf(bonus) + unitsOf(reward), 0n),
        rows,
      );
    },
    laserRest: (news: News) => this.showProfit(news, unitsOf(news.body.chip)),
  } satisfies MarlPart['messages'];

  private showOwn({ body, at }: News): void {
    const { button, aim, effects, room } = this;
    const state = (this.state = String(body.state));
    const isReady = state === READY;
    button.visible = state !== NONE;
    effects.setReady(isReady, at);
    if (aim.active && !isReady) room.gun.setMode('normal');
    // A power of 30 with a critical value of 120 fills a quarter. Division by zero gives no finite
    // number and leaves the gauge empty, as firing does.
    const share = state === FIRING ? 0 : Number(body.power) / Number(body.critical);
    this.fill(Number.isFinite(share) ? Math.min(1, Math.max(0, share)) : 0);
  }

  private fill(share: number): void {
    this.energy.visible = share > 0;
    const { full, radius, steps } = GAUGE;
    const { draw } = this.mask;
    draw.clear();
    if (share >= 1) draw.rect(-full, -full, 2 * full, 2 * full, { fill: '#ffffff' });
    else if (share > 0) {
      const points = [0, 0];
      for (let step = 0; step <= steps; step++) {
        // The sector starts at the centre's right and grows anticlockwise. For a share of 0.25 the
        // points run from straight up, at -90 degrees, back to 0.
        const angle = -2 * Math.PI * share * (1 - step / steps);
        points.push(Math.cos(angle) * radius, Math.sin(angle) * radius);
      }
      draw.polygon(points, { fill: '#ffffff' });
    }
  }

  // ── Everybody's ────────────────────────────────────────────────────────────────────────────────────────────────

  private showBeam({ body, at, player }: News): void {
    const { room, beams } = this;
    const uid = String(body.uid);
    const active = fieldsOf(fieldsOf(body._marlLaser5004).active);
    const expiresAt = Number(active.expiresAt ?? body.laser_end_time);
    const angle = Number(body.angel);
    const known = beams.get(uid);
    // A beam that is already closing counts as not open: it can't be prolonged, and a new shot
    // replaces it.
    const open = known?.closedAt === undefined ? known : undefined;
    if (String(body.state) !== FIRING || !Number.isFinite(expiresAt) || !Number.isFinite(angle)) {
      // News may come after the planned end, so the closing starts at the earlier of the two
      // times.
      if (open) open.closedAt = Math.min(at, open.expiresAt);
      return;
    }
    // The clip and the start time stay, so fresh news turns or prolongs the beam without starting
    // it again.
    if (open) {
      open.angle = angle;
      open.expiresAt = expiresAt;
      return;
    }
    this.remove(uid);
    if (!player || !room.art.hasClip(BEAM_CLIP)) return;
    const clip = room.art.clip(BEAM_CLIP);
    room.layers.effects.add(clip.node);
    beams.set(uid, { clip, startedAt: Number(active.startedAt ?? at), expiresAt, angle, seat: player.seat });
  }

  private remove(uid: string): void {
    this.beams.get(uid)?.clip.node.destroy();
    this.beams.delete(uid);
  }

  private showProfit({ message, body, at, player, isOwn }: News, units: bigint, rows: readonly Fields[] = []): void {
    const { room } = this;
    const fish = rows.map((row) => row.fish_id);
    // The fish ids are part of the key, so two hits with equal time and amount but different fish
    // are told apart.
    if (!player || units <= 0n || !room.first('laser-profit', message.cmd, body.uid, at, units, ...fish)) return;
    this.profit.show(room.world.displaySeat(player.seat), String(units), isOwn, at);
  }

  layout(safe: Rect): void {
    const { world, ownSeat } = this.room;
    const side = world.displaySeat(ownSeat) % 2 === 1 ? PLACE.right : PLACE.left;
    this.button.at(safe.x + safe.width / 2 + side, safe.y + safe.height - PLACE.up);
  }

  draw(at: ServerMs): void {
    this.effects.draw(at);
    this.profit.draw(at);
    // drawBeam may delete the current entry; a Map allows that while it is being walked.
    for (const [uid, beam] of this.beams) this.drawBeam(uid, beam, at);
  }

  private drawBeam(uid: string, beam: Beam, at: ServerMs): void {
    const { world, seats } = this.room;
    const { clip, startedAt, expiresAt, angle, seat } = beam;
    // Only fills in a missing time, so a beam that news has closed early keeps its earlier
    // closing.
    if (at >= expiresAt) beam.closedAt ??= expiresAt;
    const { closedAt } = beam;
    if (closedAt !== undefined && at >= closedAt + LASER_CLOSE_MS) return this.remove(uid);
    const muzzle = seats.muzzle(seat, angle);
    const rotation = world.shotRotation(gunDirection(seat, angle));
    if (!muzzle) return;
    seats.stations[seat]!.turn(rotation);
    drawMarlLaser5004Beam(clip, muzzle, rotation, world.scale, at, startedAt, closedAt);
  }

  dispose(): void {
    for (const part of [this.effects, this.aim, this.profit]) part.dispose();
  }
}

/** Amounts may be numbers or text; what is neither counts nothing. */
function unitsOf(value: unknown): bigint {
  // A missing value becomes '0'. Other text is tested before BigInt, which would throw on it.
  const text = String(value ?? '0');
  return isUnitText(text) ? BigInt(text) : 0n;
}
