import type { Rect } from '../../../../../engine/index';
import { CHARGED_SPLIT as CHARGED, FREE_SPLIT as FREE } from '../../../../src/mirror-marl/specials';
import { MIRROR_MARL_HUD_WORLD_PADDING } from '../../../../src/mirror-marl/world/camera';
import { fieldsOf, isFinite, list } from '../../../../src/packages/model/records';
import { isInteger, isRecord, type Fields } from '../../../../src/primitives';
import type { AuthorityRoomState, ServerMs } from '../../../../src/records/authority';
import type { FreeGrantView } from '../../features/modes/free-grant';
import type { Marl5009ModeControls, Marl5009ModeHud } from '../../features/modes/mode-hud';
import type { ModeButtons } from '../controls/ModeButtons';
import type { MarlPart, News } from '../MarlPart';
import type { MarlTable } from '../MarlTable';

/** How many times the bet a shot costs. */
interface Enchanting {
  readonly enabled: boolean;
  readonly normal: number;
  readonly advanced: number;
  readonly superlative: number;
}

interface FreeGrant {
  readonly view: FreeGrantView;
  readonly at: ServerMs;
  readonly isOwn: boolean;
}

/** How a shot is split, in the game's numbers. */
const WHOLE = 0;
/** The buttons, and what a grant of free bullets switches to. */
const ADVANCED = 0;
const SUPERLATIVE = 1;
const CHARGE = 2;
const FREE_BULLETS = 3;
/** The last free bullet may come back until then. Not every authority ends the mode before the next shot. */
const RETURNS_MS = 6000;

/** The ways of game 5009 to charge a shot: enchanted, split, or free. The authority keeps them; this shows and asks. */
export class SpecialModes implements MarlPart {
  private enchanting: Enchanting | undefined;
  private chargeMultiple: number | undefined;
  private hasFreeMode = false;
  private split = WHOLE;
  /** The free shots that the player had left at a time, and when he last fired. */
  private freeShots = { left: 0, at: 0 };
  private firedAt: ServerMs = 0;
  private enchant = 1;
  private isApplying = false;
  /** Free bullets have come while another change was being made. */
  private awaitsFree = false;
  private grants: readonly FreeGrant[] = [];
  private readonly controls: Marl5009ModeControls;

  constructor(
    private readonly room: MarlTable,
    private readonly hud: Marl5009ModeHud,
    private readonly buttons: ModeButtons,
  ) {
    this.controls = hud.mount(room.layers.hud, (index) => room.host.run(this.change(index)));
  }

  get isSplit(): boolean {
    return this.split !== WHOLE;
  }

  /** Free bullets have a bet of their own. */
  get isFree(): boolean {
    return this.split === FREE;
  }

  /** After the last free bullet the authority takes the next shot as a paid one: each waits for news of the one before. */
  get isSpent(): boolean {
    const { left, at } = this.freeShots;
    return this.isFree && at <= this.firedAt + (left === 0 ? RETURNS_MS : 0);
  }

  /** Free bullets are on their way to the player's cannon. */
  get isGranting(): boolean {
    return this.grants.some(({ isOwn }) => isOwn);
  }

  readonly messages = {
    shot: ({ body, isOwn }: News) => {
      if (isOwn) this.firedAt = Number(body.time) || 0;
    },
    enchant: ({ body, isOwn }: News) => {
      if (!isOwn) return;
      this.enchant = Number(body.multiple) || 1;
      this.show();
    },
    freeShots: (news: News) => this.grant(news),
    splitStatus: ({ body, at, state }: News) => this.install(body, at, state),
  } satisfies MarlPart['messages'];

  private install(body: Fields, at: ServerMs, state: AuthorityRoomState): void {
    const { split_status: rows, _marlStage2Sync: sync } = body;
    const { enchant, split } = fieldsOf(fieldsOf(sync).config);
    if (isRecord(enchant)) this.enchanting = enchant as unknown as Enchanting;
    if (isRecord(split)) {
      const ofTier = (kind: unknown) =>
        list(kind)
          .map(fieldsOf)
          .find(({ roomType, enabled }) => roomType === this.room.port.tier && enabled === true);
      const multiple = ofTier(split.charge)?.multiple;
      this.chargeMultiple = isFinite(multiple) ? multiple : undefined;
      this.hasFreeMode = ofTier(split.free) !== undefined;
    }
    for (const { role_id: uid, status, free_bullet: left } of list(rows).map(fieldsOf)) {
      this.room.seats.extrasOf(uid, state)?.writeFreeShots?.(status === FREE ? Number(left) || 0 : 0);
      if (String(uid) !== this.room.uid) continue;
      const { isFree, isSpent, freeShots: before } = this;
      this.split = Number(status) || WHOLE;
      this.freeShots = { left: Number(left) || 0, at };
      // The catch that has brought them may have been lost news.
      if (this.freeShots.left > before.left) this.awaitsFree = true;
      // What was aimed for free shots must not go on with paid ones.
      if (isFree && (!this.isFree || (isSpent && !this.isSpent && !left))) this.room.gun.stop();
    }
    this.show();
    this.takeFree();
  }

  private grant({ body, at, player, isOwn }: News): void {
    const { room, hud } = this;
    const { uid, amount, fish_id: fish } = body;
    const isNew =
      player && this.hasFreeMode && isInteger(amount, 1) && room.first('marl-free-grant', uid, fish, amount);
    if (!isNew) return;
    const layer = isOwn ? room.layers.wheels : room.layers.effects;
    const view = hud.grant(layer, amount, () => room.seats.cannon(player.seat), isOwn);
    this.grants = [...this.grants, { view, at, isOwn }];
    if (!isOwn) return;
    room.gun.setMode('normal');
  }

  layout(safe: Rect): void {
    const { world } = this.room;
    if (!world.visible) return;
    const { y } = world.displayPoint({ x: 0, y: -MIRROR_MARL_HUD_WORLD_PADDING });
    this.controls.raise(Math.max(0, safe.y + safe.height - y));
  }

  private takeFree(): void {
    if (!this.awaitsFree || this.isApplying) return;
    this.awaitsFree = false;
    this.room.host.run(this.change(FREE_BULLETS));
  }

  private show(): void {
    const { room, enchanting, enchant, split, isApplying, chargeMultiple, controls } = this;
    const isEnchanted = enchanting !== undefined && enchant !== enchanting.normal;
    room.gun.requireTarget(split !== WHOLE || isEnchanted);
    if (!enchanting) return;
    const enabled = split !== FREE && !isApplying;
    const { enabled: visible, advanced, superlative } = enchanting;
    const wager = (multiple: number) => BigInt(room.bets.power) * BigInt(multiple);
    [advanced, superlative].forEach((multiple, index) =>
      controls.update(index, { visible, enabled, active: enchant === multiple, wager: wager(multiple) }),
    );
    const charges = chargeMultiple !== undefined;
    controls.update(CHARGE, {
      visible: charges,
      enabled: enabled && charges,
      active: split === CHARGED,
      ...(charges && { wager: wager(chargeMultiple) }),
    });
    this.buttons.allowAuto(split === WHOLE && !isEnchanted);
  }

  /** Switches to a way of charging, or back if it is on. */
  private async change(index: number): Promise<void> {
    const { enchanting, chargeMultiple, hasFreeMode, room } = this;
    const has = [enchanting?.enabled, enchanting?.enabled, chargeMultiple !== undefined, hasFreeMode][index];
    if (!enchanting || !has || this.isApplying || this.split === FREE || room.isClosed) return;
    this.isApplying = true;
    this.show();
    const { normal, advanced, superlative } = enchanting;
    const ask = (cmd: number, body: Fields) => room.port.sourceAction(21, cmd, body);
    try {
      if (index === ADVANCED || index === SUPERLATIVE) {
        if (this.split !== WHOLE) await ask(61, { type: WHOLE });
        const chosen = index === ADVANCED ? advanced : superlative;
        await ask(49, { multiple: this.enchant === chosen ? normal : chosen });
      } else {
        if (this.enchant !== normal) await ask(49, { multiple: normal });
        await ask(61, { type: index === FREE_BULLETS ? FREE : this.split === CHARGED ? WHOLE : CHARGED });
      }
    } finally {
      this.isApplying = false;
      this.show();
      this.takeFree();
    }
  }

  bets(): void {
    this.show();
  }

  draw(at: ServerMs): void {
    this.controls.draw(at);
    this.grants = this.grants.filter(({ view, at: since }) => {
      const age = Math.max(0, at - since);
      if (age < view.expiry) view.draw(age);
      else view.dispose();
      return age < view.expiry;
    });
  }

  dispose(): void {
    this.controls.dispose();
    for (const { view } of this.grants) view.dispose();
  }
}
