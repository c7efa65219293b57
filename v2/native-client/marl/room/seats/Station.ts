import { Label, SceneNode, type Point, type Rect, type TextStyle } from '../../../../../engine/index';
import { CANNON_PREFAB, WALLET_PREFAB } from '../../../../src/mirror-marl/art/seats';
import { coins } from '../../../../src/numeric/money';
import type { AuthorityPlayer, ServerMs } from '../../../../src/records/authority';
import { safeBounds } from '../../../platform/NativeBounds';
import { plainAmount } from '../../features/amounts';
import { findNode, needNode } from '../find-node';
import type { MarlSea } from '../MarlSea';
import { isUpperSeat } from './docks';
import type { SeatExtras } from './seat-extras';

const FLASH_MS = 200;
const RECOIL = 10;
/** Texts and signs of a purse that must not be mirrored with it. */
const UPRIGHT = ['textMoneys', 'textUserName', 'goldicon1', 'textUseCoin', 'level', 'playerStatus'];
const MISSING = 'MARL_NATIVE_CANNON_HUD_MISSING';
const FALLBACK = { purse: { width: 200, height: 120 }, gun: 120 };

/** How a game puts a seat's cannon and purse together. */
export interface StationStyle {
  /** The cannons of the upper seats are mirrored, not turned round, and barrels recoil. */
  readonly mirrors?: true;
  /** The base covers the barrel's foot. */
  readonly baseCoversGun?: true;
  /** The cannon has a flash of its own. */
  readonly hasFlash?: true;
  /** The bet stands on a plate, and the player's own cannon is marked. */
  readonly hasPlate?: true;
  /** Where the name stands inside its slot. */
  readonly nameNode?: string;
  /** In the upper seats the level is mirrored with the purse. */
  readonly turnsLevel?: true;
  /** What a purse measures with all that its parts may show, where that can't be seen from them. */
  readonly purse?: Rect;
  /** Moves what the game's script moves. */
  arrange?(slots: { readonly bank: SceneNode; readonly nameSlot: SceneNode; readonly betSlot: SceneNode }): void;
}

/** One seat: a cannon, its turning barrel, and a purse. */
export class Station {
  player: AuthorityPlayer | undefined;
  /** Of the barrel on the screen, after the last shot. */
  private angle: number | undefined;
  private flashAt: ServerMs | undefined;
  /** Where the barrel rests. */
  private home: Point = { x: 0, y: 0 };
  private worldScale = 1;

  private constructor(
    private readonly style: StationStyle,
    private readonly parts: StationParts,
    private readonly extras: SeatExtras,
  ) {}

  static async build(room: MarlSea, extras: SeatExtras): Promise<Station> {
    const { art, game, layers } = room;
    const [mount, gun, bank] = await Promise.all([
      art.prefabNode(CANNON_PREFAB, 'NormalBattery'),
      art.prefabNode(CANNON_PREFAB, 'BatterySprite'),
      art.prefabNode(WALLET_PREFAB, 'BatteryNode'),
    ]);
    const parts = stationParts(room, mount, gun, bank);
    const cannon = game.station.baseCoversGun ? [gun, mount] : [mount, gun];
    for (const node of [...cannon, ...(parts.plate ? [parts.plate] : []), bank]) {
      node.visible = false;
      layers.guns.add(node);
    }
    const station = new Station(game.station, parts, extras);
    await extras.mount?.(parts);
    return station;
  }

  get bank(): SceneNode {
    return this.parts.bank;
  }

  /** Where coins fly to. */
  get purse(): SceneNode {
    return findNode(this.bank, 'goldicon1') ?? this.bank;
  }

  /** How far the base reaches to each side, in units of the world. */
  get baseReach(): number {
    return this.parts.mount.width / 2;
  }

  /** How far the barrel reaches to each side, as it is shown. */
  get reach(): { readonly all: number; readonly side: number } {
    const { gun, gunScale, gunRadius } = this.parts;
    const size = this.worldScale;
    return { all: gunRadius * size, side: (gun.width / 2) * Math.abs(gunScale.x) * size };
  }

  boundsOf(isUpper: boolean): Rect {
    return this.parts.bounds[isUpper ? 1 : 0];
  }

  /** Somebody else sits here, or nobody. */
  seat(player: AuthorityPlayer | undefined, isOwn: boolean): void {
    const { mount, gun, bank, plate, flash, ownMark } = this.parts;
    if (player?.sessionId !== this.player?.sessionId) {
      this.angle = this.flashAt = undefined;
      if (flash) flash.visible = false;
      this.extras.reset?.();
    }
    this.player = player;
    for (const node of [mount, gun, bank, plate]) if (node) node.visible = !!player;
    if (ownMark) ownMark.visible = isOwn;
  }

  /** Puts the cannon to its point on the screen. */
  place({ x, y }: Point, displaySeat: number, scale: number): void {
    const { mount, gun, bet, plate, gunOffset, gunScale } = this.parts;
    const isMirrored = this.style.mirrors;
    const down = isUpperSeat(displaySeat) ? -1 : 1;
    const across = isMirrored ? 1 : down;
    const turned = !isMirrored && down < 0 ? 180 : 0;
    this.home = { x, y };
    this.worldScale = scale;
    mount.at(x - across * gunOffset.x * scale, y - down * gunOffset.y * scale).scale(scale);
    mount.rotation = turned;
    if (isMirrored) mount.scaleY = down * scale;
    bet.at((-across * bet.width) / 2, (-down * bet.height) / 2);
    bet.rotation = turned;
    if (plate) {
      plate.at(mount.x, mount.y).scale(scale);
      plate.scaleY = down * scale;
      bet.scaleY = down;
    }
    this.extras.turn?.(turned);
    gun.at(x, y);
    gun.rotation = this.angle ?? (down < 0 ? 180 : 0);
    gun.scaleX = scale * gunScale.x * (isMirrored ? down : 1);
    gun.scaleY = scale * gunScale.y;
  }

  placePurse({ x, y }: Point, size: number, displaySeat: number): void {
    const { bank, upright } = this.parts;
    const down = isUpperSeat(displaySeat) ? -1 : 1;
    bank.at(x, y).scale(size);
    bank.scaleY = down * size;
    for (const { node, scaleY } of upright) node.scaleY = down * scaleY;
  }

  write(player: AuthorityPlayer, betUnits: number | undefined): void {
    const { balance, name, bet } = this.parts;
    const money = plainAmount(player.balanceUnits);
    if (this.extras.writeBalance) this.extras.writeBalance(money);
    else balance.text = money;
    name.text = player.nickname;
    bet.text = betUnits === undefined ? '' : coins(String(betUnits));
    if (betUnits !== undefined) this.extras.setPower?.(betUnits);
  }

  get hasFlash(): boolean {
    return this.parts.flash !== undefined;
  }

  /** Turns the barrel. */
  turn(rotation: number): void {
    this.angle = this.parts.gun.rotation = rotation;
  }

  /** Turns the barrel, and lets it flash where the cannon has a flash of its own. */
  fire(rotation: number, at: ServerMs): void {
    this.turn(rotation);
    this.flashAt = at;
  }

  draw(at: ServerMs): void {
    this.extras.draw?.(at);
    const { flash, gun } = this.parts;
    if (!flash || this.flashAt === undefined) return;
    const age = at - this.flashAt;
    const isFiring = !!this.player && age >= 0 && age < FLASH_MS;
    flash.visible = isFiring;
    flash.alpha = 1 - age / FLASH_MS;
    if (age >= FLASH_MS) this.flashAt = undefined;
    if (!this.style.mirrors) return;
    const recoil = isFiring ? RECOIL * this.worldScale * (1 - Math.abs((2 * age) / FLASH_MS - 1)) : 0;
    const heading = (gun.rotation * Math.PI) / 180;
    gun.at(this.home.x - Math.sin(heading) * recoil, this.home.y + Math.cos(heading) * recoil);
  }
}

export type StationParts = ReturnType<typeof stationParts>;

function stationParts({ game, sourceId }: MarlSea, mount: SceneNode, gun: SceneNode, bank: SceneNode) {
  const { station: style } = game;
  const authored = needNode(mount, 'BatterySprite', MISSING);
  const betSlot = needNode(mount, 'textChips', MISSING);
  const balanceSlot = needNode(bank, 'textMoneys', MISSING);
  const nameSlot = needNode(bank, 'textUserName', MISSING);
  const nameNode = style.nameNode ? needNode(nameSlot, style.nameNode, MISSING) : nameSlot;
  // The prefab tells where the barrel sits in its base; a barrel apart from it turns by itself.
  const gunOffset = authored.toNode({ x: 0, y: 0 }, mount);
  const one = authored.toNode({ x: 1, y: 1 }, mount);
  const gunScale = { x: one.x - gunOffset.x, y: one.y - gunOffset.y };
  authored.visible = false;

  style.arrange?.({ bank, nameSlot, betSlot });

  const { fonts } = game.seats;
  const balance = slotText(balanceSlot, { size: fonts.balance, color: '#ffe6a4' });
  const name = slotText(nameNode, { size: fonts.name, color: '#ffffff', outline: { color: '#00000099', width: 3 } });
  const bet = slotText(betSlot, { size: fonts.bet, color: fonts.betColor });

  const artMissing = `MARL${sourceId}_NATIVE_BATTERY_ART_MISSING`;
  const flash = style.hasFlash ? needNode(gun, 'effectSprite', artMissing) : undefined;
  const betGround = style.hasPlate ? needNode(mount, 'chipsBg', artMissing) : undefined;
  const ownMark = style.hasPlate ? needNode(mount, 'operateBg', artMissing) : undefined;
  let plate: SceneNode | undefined;
  if (flash) flash.visible = false;
  if (betGround) {
    bet.restyle({ spacing: -2, outline: { color: '#000000', width: 0.5 } });
    plate = new SceneNode('plate');
    plate.input = 'off';
    plate.add(betGround);
    plate.add(betSlot);
  }

  const upright = UPRIGHT.filter((node) => !style.turnsLevel || node !== 'level').flatMap((node) => {
    const found = findNode(bank, node);
    return found ? [{ node: found, scaleY: found.scaleY }] : [];
  });
  const measure = (down: number) => {
    if (style.purse) return style.purse;
    for (const { node, scaleY } of upright) node.scaleY = down * scaleY;
    return safeBounds(bank, true, {
      width: bank.width || FALLBACK.purse.width,
      height: bank.height || FALLBACK.purse.height,
    });
  };
  const bounds = [measure(1), measure(-1)] as const;
  const { gun: side } = FALLBACK;
  const { x, y, width, height } = safeBounds(gun, true, { width: gun.width || side, height: gun.height || side });
  const [far, high] = [Math.max(Math.abs(x), Math.abs(x + width)), Math.max(Math.abs(y), Math.abs(y + height))];
  const gunRadius = Math.hypot(far * gunScale.x, high * gunScale.y);
  const texts = { balance, balanceSlot, name, bet };
  const measures = { upright, bounds, gunOffset, gunScale, gunRadius };
  return { mount, gun, bank, flash, betGround, plate, ownMark, ...texts, ...measures };
}

/** A text that fills its slot. */
function slotText(slot: SceneNode, style: TextStyle): Label {
  const { width, height } = slot;
  const look = { bold: true, align: 'center', valign: 'middle', overflow: 'shrink', ...style } as const;
  const label = new Label('', { width, height, ...look });
  return slot.add(label).at(-width / 2, -height / 2);
}
