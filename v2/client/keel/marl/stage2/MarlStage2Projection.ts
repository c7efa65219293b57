/*
 * Turns the room's second-stage state and events into messages for the game, and the game's
 * confirmations back into authority operations. Grants come in through `refresh` or `acceptGrant`
 * and become slots, which are presented, confirmed through `callback` and removed by `paid` or
 * when their player leaves. `refresh` sets the epoch that each stamp carries beside the scope, so
 * it has to run, alone or within `states`, before stamps name a real epoch. `callback` accepts a
 * receipt only if it repeats the current stamp. `clear` empties all of this and begins a new
 * scope.
 */
import type { MirrorMarlMessage } from '../../../../src/mirror-marl/records';
import type { MarlSourceId } from '../../../../src/mirror-marl/sources';
import { readLabel, readUnits } from '../../../../src/mirror-marl/values';
import { fail, isInteger, isRecord, requireValue, type Fields } from '../../../../src/primitives';
import { RecentMap } from '../../../../src/projection/recent';
import type { AuthorityPlayer, UnitText } from '../../../../src/records/authority';
import type { CatalogGame } from '../../../../src/records/hall';
import { shotKey } from '../../../../src/projection/shot-key';
import { message } from '../../../../src/mirror-marl/messages';
import type { NewsFaults } from '../../gateway/NewsFaults';
import { marl5009ModeIntent, type ModeCommand } from '../modes/intent';
import {
  checkModeState,
  marl5009FreeShotGrantMessage,
  marl5009FreeShotSnapshotVisual,
  marl5009ModeStateMessages,
  type Marl5009ModeState,
} from '../modes/mode-state';
import { marl5009SpecialConfigMessages, type Marl5009SpecialRules } from '../modes/rules';
import type { MarlRoomEvent, MarlRoomState } from '../room-state';
import { marlVariantPaid, marlVariantPresentation, marlVariantStarted } from '../variants/messages';
import { Confirmations, type Confirmation } from './confirmations';
import { stage2Impact, type Stage2Hit } from './impact';
import { FreeRefunds, requireRefundUid } from './refunds';
import { stage2Rules } from './rules';
import { isCircle, isOpen, isVariant, kindOf, Stage2Slots, type Stage2Grant, type Stage2Slot } from './slots';

const MAX_SHOTS = 2048;
/**
 * A list with more rows than this is refused as a whole, not cut short.
 */
const MAX_MODES = 64;
/** Many times what one state tells. What is forgotten is told again. */
const MAX_TOLD = 1024;

/**
 * Numbers the projections made since the module was loaded, so that two of them never share a
 * scope, even when both were cleared equally often.
 */
let instances = 0;

const readInteger = (value: unknown, minimum = 0): number =>
  isInteger(value, minimum) ? value : fail('MARL_STAGE2_INTEGER');

/**
 * A game's second stage: features that players play out before they are paid, and their special shots. Every record
 * it adds carries a scope and the room's epoch, so that a presentation can drop what belongs to an older view. Without
 * rules in the catalogue it says nothing.
 */
export class MarlStage2Projection {
  private readonly rules: Marl5009SpecialRules | undefined;
  private readonly slots: Stage2Slots;
  private readonly view = ++instances;
  private clears = 0;
  private epoch = 0;
  /** The state whose grants were taken last. */
  private known: MarlRoomState | undefined;
  private readonly confirmations: Confirmations;
  private readonly shots = new RecentMap<string, MarlRoomEvent>(MAX_SHOTS);
  private readonly bullets = new RecentMap<string, string>(MAX_SHOTS);
  private readonly shownModes = new RecentMap<string, string>(MAX_TOLD);
  private readonly refunds = new FreeRefunds();
  /**
   * Set by a forced state and used up by the next `presentations`, so the two calls need not
   * follow each other directly.
   */
  private repeatAll = false;

  constructor(
    private readonly sourceId: MarlSourceId,
    game: CatalogGame,
    private readonly faults: NewsFaults,
  ) {
    this.rules = stage2Rules(sourceId, game);
    // Read when a slot is made without a bullet of its own, not when the projection is built. A
    // name that comes after the slot is written into it by `tokenForShot`.
    const bulletOf = ({ sessionId, shotSeq }: Stage2Grant) => this.bullets.get(shotKey(sessionId, shotSeq));
    this.slots = new Stage2Slots(sourceId, this.rules?.ruleVersion ?? '', bulletOf, faults);
    this.confirmations = new Confirmations(this.slots);
  }

  get enabled(): boolean {
    return this.rules !== undefined;
  }

  clear(): void {
    this.slots.clear();
    this.confirmations.clear();
    this.shots.clear();
    this.bullets.clear();
    this.shownModes.clear();
    this.refunds.clear();
    // This count is never reset, unlike the epoch. It turns the first projection's scope from
    // `marls2_1_0` into `marls2_1_1`, so a receipt from before the clearing fails in `callback`
    // even if the room comes back with the same epoch number.
    this.clears += 1;
    this.epoch = 0;
    this.known = undefined;
    this.repeatAll = false;
  }

  scope(): string {
    return `marls2_${this.view}_${this.clears}`;
  }

  refresh(room: MarlRoomState, epoch: number): void {
    if (!this.rules) return;
    requireValue(isInteger(epoch, 1), 'MARL_STAGE2_EPOCH');
    // States are compared by identity, which makes repeated calls for one state cheap. It also
    // means that a room object changed in place under the same epoch isn't read again; new grants
    // have to come in a new object or with a new epoch.
    if (room === this.known && epoch === this.epoch) return;
    this.known = room;
    this.epoch = epoch;
    // The slots given back belong to players who left. Their sent confirmations are dropped with
    // them, as no payment will come to do it.
    for (const slot of this.slots.refresh(room)) this.confirmations.forget(slot);
  }

  /** A feature is probably over, though its payment wasn't told: it must hold up no other. */
  giveUp(grantId: string): void {
    const slot = this.slots.byGrant(grantId);
    // The slot is kept, so that a late payment still finds it in `paid`. `circles` skips it, which
    // passes the turn to the next circle, and the mark goes away again if the grant is taken anew
    // while the room lists it with units pending.
    if (slot) slot.isUnlisted = true;
  }

  config(): MirrorMarlMessage[] {
    return this.rules ? marl5009SpecialConfigMessages(this.rules) : [];
  }

  modes(room: MarlRoomState): Marl5009ModeState[] {
    const { rules } = this;
    if (!rules) return [];
    // The first list that exists wins, even an empty one; the two are never merged. With neither
    // there are no modes.
    const rows = room.sourceFeatureState?.marl5009Modes ?? room.marl5009Modes ?? [];
    requireValue(Array.isArray(rows) && rows.length <= MAX_MODES, 'MARL_STAGE2_MODES');
    return this.faults.spareEach(rows, (row: Marl5009ModeState & Fields) => {
      const owner = playerOf(room, row.sessionId);
      requireValue(owner && row.ruleVersion === rules.ruleVersion, 'MARL_STAGE2_MODE_OWNER');
      const { roomType, enchantMultiple, splitType, freeShotsRemaining } = row;
      const revision = readInteger(row.revision);
      const mode = { roomType, enchantMultiple, splitType, freeShotsRemaining, revision };
      const state = { uid: String(owner.displayId), ...mode };
      checkModeState(rules, state);
      return state;
    });
  }

  /** Everybody's modes where they changed; `force` repeats them, and every open feature with them. */
  states(room: MarlRoomState, epoch: number, ownSession: string | undefined, force = false): MirrorMarlMessage[] {
    const { rules } = this;
    if (!rules) return [];
    // Only ever switched on here: an unforced call that follows must not cancel a repetition that
    // `presentations` hasn't carried out yet.
    this.repeatAll ||= force;
    this.refresh(room, epoch);
    const modes = this.modes(room);
    const messages = marl5009ModeStateMessages(rules, modes);
    // The last message is taken off as the status. It goes out on every call, changed or not,
    // because it carries the sync record; the messages left are the players' states, which are
    // filtered.
    const status = messages.pop()!;
    // `isNews` must stand first because it also stores the text. With `force` in front it would be
    // skipped, and the next unforced call would send a state again that the forced one had just
    // told.
    const changed = messages.filter((state) => this.isNews(state) || force);
    const own = modes.find(({ uid }) => uid === String(playerOf(room, ownSession)?.displayId));
    const sync = {
      ...this.stamp(rules),
      circles: this.slots.circles().map((slot, order) => ({ ...this.metadata(slot), order })),
      counts: modes.map(({ uid, freeShotsRemaining, revision }) => ({ uid, remaining: freeShotsRemaining, revision })),
      config: rules,
      ...(own && { freeSnapshot: marl5009FreeShotSnapshotVisual(rules, own, epoch, own.revision) }),
    };
    return [...changed, { ...status, body: { ...status.body, _marlStage2Sync: sync } }];
  }

  modeIntent(
    room: MarlRoomState,
    sessionId: string,
    request: Parameters<typeof marl5009ModeIntent>[2],
  ): ModeCommand | undefined {
    if (!this.rules) return undefined;
    const current = this.modeOf(room, sessionId) ?? fail('MARL_STAGE2_MODE_MISSING');
    return marl5009ModeIntent(this.rules, current, request);
  }

  /** Whether a state has the modes that a command has brought. */
  shows(room: MarlRoomState, sessionId: string, command: ModeCommand): boolean {
    // A query changes no mode, so any state satisfies it.
    if (command.kind === 'marl-5009-mode-query') return true;
    const { enchantMultiple, splitType } = command;
    const mode = this.modeOf(room, sessionId);
    return mode?.enchantMultiple === enchantMultiple && mode.splitType === splitType;
  }

  acceptGrant(room: MarlRoomState, grant: unknown, bullet?: string): Stage2Slot | undefined {
    if (!this.rules) return undefined;
    return this.slots.register(room, grant, bullet);
  }

  /** A wheel is presented by its catch itself. */
  captureOld(room: MarlRoomState, grant: unknown, bullet: string): Fields | undefined {
    const slot = this.acceptGrant(room, grant, bullet);
    // Keeps `presentations` from showing the wheel a second time, unless a forced state asks for
    // everything again.
    if (slot) slot.presented = true;
    return slot && this.metadata(slot);
  }

  /** The bullet that the player knows a shot by is also shown with the feature that it won. */
  tokenForShot(sessionId: string, shotSeq: number, bullet: string): void {
    // Shot and grant may come in either order. The map serves a grant that arrives later; the loop
    // below corrects slots that were made before the name was known and show the bare shot number.
    this.bullets.set(shotKey(sessionId, shotSeq), bullet);
    for (const slot of this.slots.inOrder()) {
      if (slot.grant.sessionId === sessionId && slot.grant.shotSeq === shotSeq) slot.bullet = bullet;
    }
  }

  /** Shows each open feature once, and all of them again after a forced state. */
  presentations(): MirrorMarlMessage[] {
    const repeat = this.repeatAll;
    this.repeatAll = false;
    // Features with nothing pending and those given up are left out even of a repetition. Marking
    // each one while its message is built makes a second call return nothing.
    const due = this.slots.inOrder().filter((slot) => isOpen(slot) && !slot.isUnlisted && (repeat || !slot.presented));
    return due.map((slot) => {
      slot.presented = true;
      return this.presentation(slot);
    });
  }

  /** The operation behind a confirmation of the game; none when it says nothing new. */
  callback(sessionId: string, cmd: number, body: Fields, operationId: string): Confirmation | undefined {
    const { rules } = this;
    const { _marlStage2Receipt: receipt } = body;
    // A body without a receipt is no second-stage confirmation and is passed over, whereas a
    // receipt that doesn't fit is an error.
    if (!rules || receipt === undefined) return undefined;
    // The receipt has to repeat the present stamp and name the command it came with. Once the
    // epoch has gone from 3 to 4, a button drawn under epoch 3 fails here.
    const isCurrent =
      isRecord(receipt) &&
      receipt.version === 1 &&
      receipt.epoch === this.epoch &&
      receipt.scopeId === this.scope() &&
      receipt.command === cmd;
    requireValue(isCurrent, 'MARL_STAGE2_RECEIPT_SCOPE');
    const slot = this.slots.byId(readLabel(receipt.id, 'MARL_STAGE2_ID'));
    // A receipt of the current view may name a feature that was paid in the meantime; that is no
    // error, there is just nothing left to confirm.
    if (!slot) return undefined;
    const { grant } = slot;
    const isOwn = grant.sessionId === sessionId && grant.ruleVersion === rules.ruleVersion;
    requireValue(isOwn, 'MARL_STAGE2_RECEIPT_OWNER');
    return this.confirmations.command(slot, cmd, operationId);
  }

  retry(command: Confirmation): void {
    this.confirmations.retry(command);
  }

  isUnlisted({ grantId }: Confirmation): boolean {
    return this.slots.byGrant(grantId)?.isUnlisted === true;
  }

  started({ grantId, ruleVersion }: MarlRoomEvent): MirrorMarlMessage | undefined {
    const slot = this.slots.byGrant(grantId);
    if (!slot) return undefined;
    // Only circles have a start. Wheels are of kind `old` and pearls of kind `pearl`, so a start
    // event for either fails.
    const isStart = kindOf(slot) === 'variant' && ruleVersion === this.rules?.ruleVersion;
    requireValue(isStart, 'MARL_STAGE2_STARTED');
    return marlVariantStarted(slot.uid);
  }

  /** A feature's payment, told once. The wheel's message comes from the caller. */
  paid(event: MarlRoomEvent, wheelPaid?: MirrorMarlMessage): MirrorMarlMessage | undefined {
    const slot = this.slots.byGrant(event.grantId);
    if (!slot) return undefined;
    const { grant, uid, bullet } = slot;
    // The caller's message goes first. A circle or pearl can be told from its grant and the event,
    // but a wheel without `wheelPaid` yields false and fails below.
    const told = wheelPaid ?? (isVariant(grant) && marlVariantPaid(this.sourceId, grant, event, uid, bullet));
    if (!told) fail('MARL_STAGE2_GRANT');
    const _marlStage2Paid = this.metadata(slot);
    // The slot is given up only after the message has been built, so a failure above leaves the
    // feature in place. From here on a repeated event finds no slot and tells nothing.
    this.slots.settle(slot);
    this.confirmations.forget(slot);
    return { ...told, body: { ...told.body, _marlStage2Paid } };
  }

  /** The authority tells how an enchanted or split shot was charged. */
  shot(event: MarlRoomEvent): void {
    if (!this.rules) return;
    this.requireOwn(event, 'MARL_STAGE2_SHOT');
    this.shots.set(shotKey(event.sessionId, event.shotSeq), event);
  }

  shotFields(room: MarlRoomState | undefined, sessionId: string | undefined, shotSeq: number): Fields {
    if (!this.rules || !room) return {};
    const shot = this.shots.get(shotKey(sessionId, shotSeq));
    const mode = this.modeOf(room, sessionId);
    if (!shot && !mode) return {};
    // What was recorded for the shot goes before the player's mode, which may have changed since
    // it was fired. Without a record, a mode with `splitType` 0 gives a `split_multiple` of 1 and
    // any other split type gives 2. `energy_core` is the exception: it is the count of free shots
    // now left.
    return {
      enchant_multiple: shot?.enchantMultiple ?? mode?.enchantMultiple,
      split_type: shot?.splitType ?? mode?.splitType,
      split_multiple: shot?.splitMultiple ?? (mode?.splitType ? 2 : 1),
      energy_core: mode?.freeShotsRemaining ?? 0,
      is_split: shot?.isSplit ? 1 : 0,
    };
  }

  freeGrant(room: MarlRoomState, event: MarlRoomEvent): MirrorMarlMessage | undefined {
    if (!this.rules) return undefined;
    this.requireOwn(event, 'MARL_STAGE2_FREE_GRANT');
    const mode = this.modeOf(room, event.sessionId);
    const { amount, originFishId } = event;
    return mode && originFishId ? marl5009FreeShotGrantMessage(this.rules, mode, amount, originFishId) : undefined;
  }

  /** The own player's free shot hit nothing and came back. */
  freeRefund(room: MarlRoomState, event: MarlRoomEvent, ownSession?: string): MirrorMarlMessage | undefined {
    // Before the first `refresh` the epoch is 0 and a stamp would belong to no view, so nothing is
    // told or counted yet.
    if (!this.rules || !ownSession || event.sessionId !== ownSession || this.epoch === 0) return undefined;
    this.requireOwn(event, 'MARL_STAGE2_FREE_REFUND');
    requireValue(event.amount === 1, 'MARL_STAGE2_FREE_REFUND');
    const owner = playerOf(room, ownSession);
    if (!owner) return undefined;
    const shotSeq = readInteger(event.shotSeq);
    const uid = String(owner.displayId);
    requireRefundUid(uid);
    // Taken after all checks, because taking uses the shot number up: the first event for shot 7
    // may get notice 1, and a second one for shot 7 gets none.
    const notice = this.refunds.take(shotSeq);
    if (notice === undefined) return undefined;
    const _marlStage2FreeRefund = { ...this.stamp(this.rules), uid, notice };
    return message('splitStatus', { split_status: [], _marlStage2FreeRefund });
  }

  /** Marks a returned shot that needed a fish to aim at. */
  lockRejected(returned: MirrorMarlMessage): MirrorMarlMessage {
    if (!this.rules || this.epoch === 0) return returned;
    return { ...returned, body: { ...returned.body, _marlStage2ShootTip: this.stamp(this.rules) } };
  }

  impact(event: MarlRoomEvent, hit: Pick<Stage2Hit, 'uid' | 'bullet'>, balance: UnitText, room: MarlRoomState) {
    if (!this.rules || event.mechanic !== 'marl-stage2') return undefined;
    const roomType = this.modeOf(room, event.sessionId)?.roomType;
    return stage2Impact(this.rules, { sourceId: this.sourceId, event, ...hit, balance: readUnits(balance), roomType });
  }

  private modeOf(room: MarlRoomState, sessionId: unknown): Marl5009ModeState | undefined {
    // An absent player becomes the text `undefined`, which is no player's uid, so the search below
    // finds nothing.
    const uid = String(playerOf(room, sessionId)?.displayId);
    return this.modes(room).find((mode) => mode.uid === uid);
  }

  private presentation(slot: Stage2Slot): MirrorMarlMessage {
    const { grant, uid } = slot;
    const metadata = this.metadata(slot);
    // A wheel has no presentation of its own here, as its catch showed it. When it has to be shown
    // again, a restore record brings back its multiplier and award.
    if (!isVariant(grant)) {
      const { circleMultiplier: multiple, totalAwardUnits: amountUnits } = grant;
      return message('splitStatus', { split_status: [], _marlStage2Restore: { ...metadata, multiple, amountUnits } });
    }
    const shown = marlVariantPresentation(this.sourceId, grant, uid);
    if (isCircle(slot)) return { ...shown, body: { ...shown.body, _marlStage2Circle: metadata } };
    // Only a pearl grant in `special` mode gets an `orderId`, the id of the message just built.
    // Otherwise this is false, and spreading false adds no field.
    const order = grant.mode === 'special' && { orderId: String(shown.body.id) };
    return { ...shown, body: { ...shown.body, _marlStage2Pearl: { ...metadata, ...order } } };
  }

  private isNews({ cmd, body }: MirrorMarlMessage): boolean {
    // The command is part of the key, so that different messages about one player don't overwrite
    // each other's last text.
    const key = `${cmd}:${body.uid}`;
    const text = JSON.stringify(body);
    const isNews = this.shownModes.get(key) !== text;
    this.shownModes.set(key, text);
    return isNews;
  }

  private stamp({ contract, ruleVersion }: Marl5009SpecialRules) {
    return { version: 1, contract, ruleVersion, epoch: this.epoch, scopeId: this.scope() };
  }

  private metadata(slot: Stage2Slot): Fields {
    // Rules are certain to exist here: slots are made only through `refresh` and `acceptGrant`,
    // and both return early without them.
    return { ...this.stamp(this.rules!), id: slot.id, uid: slot.uid, kind: kindOf(slot) };
  }

  private requireOwn({ contract, ruleVersion }: MarlRoomEvent, code: string): void {
    // Callers check first that there are rules. Without them both sides could be undefined, and an
    // event lacking both fields would pass.
    requireValue(contract === this.rules?.contract && ruleVersion === this.rules?.ruleVersion, code);
  }
}

const playerOf = ({ players }: MarlRoomState, sessionId: unknown): AuthorityPlayer | undefined =>
  players.find((player) => player.sessionId === sessionId);
