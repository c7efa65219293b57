import { Label, SceneNode, type Point, type Rect, type TextStyle } from '../../../../../engine/index';
import { CANNON_PREFAB, WALLET_PREFAB } from '../../../../src/mirror-marl/art/seats';
import type { MarlSourceId } from '../../../../src/mirror-marl/sources';
import { coins } from '../../../../src/numeric/money';
import type { AuthorityPlayer, ServerMs } from '../../../../src/records/authority';
import { safeBounds } from '../../../platform/NativeBounds';
import type { MarlVexaArt } from '../../art/MarlVexaArt';
import { findNode, needNode } from '../find-node';
import { isUpperSeat, ROOM_HUD } from './docks';
import type { SeatExtras } from './seat-extras';

const FLASH_MS = 200;
const RECOIL = 10;
/** Texts and signs of a purse that must not be mirrored with it. */
const UPRIGHT = ['textMoneys', 'textUserName', 'goldicon1', 'textUseCoin', 'level', 'playerStatus'];
const MISSING = 'MARL_NATIVE_CANNON_HUD_MISSING';
/** What a purse measures in game 5009, with all that its parts may show. */
const PURSE_5009: Rect = { x: -169.5, y: -62.5, width: 339, height: 125 };
const FALLBACK = { purse: { width: 200, height: 120 }, gun: 120 };

/** Game 5004 mirrors the cannons of the upper seats; the others turn them round. */
const mirrors = (sourceId: number) => sourceId === 5004;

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
    private readonly sourceId: MarlSourceId,
    private readonly parts: StationParts,
    private readonly extras: SeatExtras,
  ) {}

  static async build(art: MarlVexaArt, layer: SceneNode, extras: SeatExtras): Promise<Station> {
    const sourceId = art.sourceId as MarlSourceId;
    const [mount, gun, bank] = await Promise.all([
      art.prefabNode(CANNON_PREFAB, 'NormalBattery'),
      art.prefabNode(CANNON_PREFAB, 'BatterySprite'),
      art.prefabNode(WALLET_PREFAB, 'BatteryNode'),
    ]);
    const parts = stationParts(sourceId, mount, gun, bank);
    // In game 5009 the base covers the barrel's foot.
    const cannon = sourceId === 5009 ? [gun, mount] : [mount, gun];
    for (const node of [...cannon, ...(parts.plate ? [parts.plate] : []), bank]) {
      node.visible = false;
      layer.add(node);
    }
    const station = new Station(sourceId, parts, extras);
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
    const isMirrored = mirrors(this.sourceId);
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
    const money = purseText(player.balanceUnits);
    if (this.extras.writeBalance) this.extras.writeBalance(money);
    else balance.text = money;
    name.text = player.nickname;
    bet.text = betUnits === undefined ? '' : coins(String(betUnits));
    if (betUnits !== undefined) this.extras.setPower?.(betUnits);
  }

  get hasFlash(): boolean {
    return this.parts.flash !== undefined;
  }

  /** Turns the barrel, and lets it flash where the cannon has a flash of its own. */
  fire(rotation: number, at: ServerMs): void {
    this.angle = this.parts.gun.rotation = rotation;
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
    if (!mirrors(this.sourceId)) return;
    const recoil = isFiring ? RECOIL * this.worldScale * (1 - Math.abs((2 * age) / FLASH_MS - 1)) : 0;
    const heading = (gun.rotation * Math.PI) / 180;
    gun.at(this.home.x - Math.sin(heading) * recoil, this.home.y + Math.cos(heading) * recoil);
  }
}

export type StationParts = ReturnType<typeof stationParts>;

function stationParts(sourceId: MarlSourceId, mount: SceneNode, gun: SceneNode, bank: SceneNode) {
  const authored = needNode(mount, 'BatterySprite', MISSING);
  const betSlot = needNode(mount, 'textChips', MISSING);
  const balanceSlot = needNode(bank, 'textMoneys', MISSING);
  const nameSlot = needNode(bank, 'textUserName', MISSING);
  const nameNode = sourceId === 5009 ? needNode(nameSlot, 'name', MISSING) : nameSlot;
  // The prefab tells where the barrel sits in its base; a barrel apart from it turns by itself.
  const gunOffset = authored.toNode({ x: 0, y: 0 }, mount);
  const one = authored.toNode({ x: 1, y: 1 }, mount);
  const gunScale = { x: one.x - gunOffset.x, y: one.y - gunOffset.y };
  authored.visible = false;

  if (sourceId === 5001) for (const node of [nameSlot, findNode(bank, 'nameBgUp')]) node?.at(0, -36);
  if (sourceId === 5009) {
    nameSlot.at(0, -26);
    betSlot.y = -19;
    const status = findNode(bank, 'playerStatus');
    if (status) status.y = -189;
  }

  const { fonts } = ROOM_HUD[sourceId];
  const balance = slotText(balanceSlot, { size: fonts.balance, color: '#ffe6a4' });
  const name = slotText(nameNode, { size: fonts.name, color: '#ffffff', outline: { color: '#00000099', width: 3 } });
  const bet = slotText(betSlot, { size: fonts.bet, color: fonts.betColor });

  const is5004 = sourceId === 5004;
  const hasFlash = is5004 || sourceId === 5009;
  const artMissing = `MARL${sourceId}_NATIVE_BATTERY_ART_MISSING`;
  const flash = hasFlash ? needNode(gun, 'effectSprite', artMissing) : undefined;
  const betGround = is5004 ? needNode(mount, 'chipsBg', artMissing) : undefined;
  const ownMark = is5004 ? needNode(mount, 'operateBg', artMissing) : undefined;
  let plate: SceneNode | undefined;
  if (flash) flash.visible = false;
  if (betGround) {
    bet.restyle({ spacing: -2, outline: { color: '#000000', width: 0.5 } });
    plate = new SceneNode('plate');
    plate.input = 'off';
    plate.add(betGround);
    plate.add(betSlot);
  }

  const upright = UPRIGHT.filter((node) => sourceId !== 5009 || node !== 'level').flatMap((node) => {
    const found = findNode(bank, node);
    return found ? [{ node: found, scaleY: found.scaleY }] : [];
  });
  const measure = (down: number) => {
    if (sourceId === 5009) return PURSE_5009;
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

/** At least two decimals, and all that there are. */
function purseText(units: string): string {
  const [whole, decimals = ''] = coins(units).split('.');
  return `${whole}.${decimals.padEnd(2, '0')}`;
}
