/*
 * Makes the attack buttons of a battle from the tables, keeps their looks in step with the
 * player's seat, and turns clicks into requests for another attack mode. The buttons are made when
 * the battle and the layer are both ready, and destroyed when the battle ends. A click doesn't
 * change a button's look itself: it sends `MODIFY_ATTACK_MODE`, and the looks are refreshed when
 * the seat tells of its new mode.
 */
import { script } from '../../../../../../hosted/engine/script';
import { SoundEvent } from '../../effects/sound/events';
import { notify, RootMediator, type EventMap } from '../../framework/mvc';
import { BaseConfig } from '../../framework/settings';
import { DataProxy } from '../../host/DataProxy';
import { NewBattleOptionEvent } from '../../screens/events';
import {
  AttackButtonTableEnum as Button,
  SoundTableEnum,
  type AttackButtonFortTableData,
  type AttackButtonTableData,
} from '../../tables/records';
import { tables } from '../../tables/TableProxy';
import { Logger } from '../../util/Logger';
import { whileInBattle } from '../BattleProxy';
import { FortProxy } from '../forts/FortProxy';
import { layerOf, LayeredProxy } from '../LayeredProxy';
import { SeatEvent } from '../seats/events';
import type { SeatData } from '../seats/SeatData';
import { SeatProxy } from '../seats/SeatProxy';
import { AttackButtonComponent } from './buttons';
import { AIMenuEvent, AttackButtonEvent, AttackModeEvent } from './events';

/** What a cannon says of each button. */
const ALLOWED_BY = {
  // These are functions so that the setting is read at each refresh, not once when the module
  // loads.
  AimAttackButtonComponent: () => (BaseConfig.isShowAutoPlay ? 'enableAim' : 'enableAimByAutoPlayProtocol'),
  Extra01AttackButtonComponent: () => 'enableExtra01',
  Extra02AttackButtonComponent: () => 'enableExtra02',
  AiAttackButtonComponent: () => 'enableAI',
} as const satisfies Readonly<Record<string, () => keyof AttackButtonFortTableData>>;

/** Buttons of this type are there only where the operator offers automatic play. */
const FOR_AUTO_PLAY = 1;

/** The buttons by which the player chooses how he shoots. */
export class AttackButtonProxy extends LayeredProxy {
  static override readonly NAME = 'AttackButtonProxy';

  /**
   * By the id of the table row. Rows that were left out in `begin` have no entry, so the other
   * methods pass over them.
   */
  private readonly buttons = new Map<number, AttackButtonComponent>();

  protected override begin(): void {
    // `includes` compares strictly, so the machine type must be a number like the entries of the
    // table.
    const machine = Number(DataProxy.getInstance().machineType);
    for (const row of tables().attackButtonTableDataArray) {
      const isMissing = row.typeByAutoPlayProtocol === FOR_AUTO_PLAY && !BaseConfig.isShowAutoPlay;
      if (!row.enable || isMissing || row.hideMachineTypeArray.includes(machine)) continue;
      // The layer is there: `isReady` keeps `begin` from running without it.
      const button = AttackButtonComponent.make(row, this.layer!, () => this.click(row));
      if (button) this.buttons.set(row.id, button);
    }
    // New buttons would otherwise keep their first look until the seat next changes.
    this.refresh();
  }

  /**
   * This also runs where the battle never began; the map is then empty and nothing happens.
   * Clearing it keeps later refreshes away from destroyed nodes.
   */
  protected override end(): void {
    for (const { node } of this.buttons.values()) node.destroy();
    this.buttons.clear();
  }

  getSubComponent(row: AttackButtonTableData): AttackButtonComponent | undefined {
    return this.buttons.get(row.id);
  }

  private get seat(): SeatData | undefined {
    return SeatProxy.getInstance().getSelfSeatData();
  }

  /** A button is lit where it can be switched off. */
  private isLit(id: number): boolean {
    // `clickBtnOff` reads the same table, so a lit button has a mode to go to. No entry, or a mode
    // of 0, leaves it unlit.
    return !!this.seat && !!tables().getAttackButtonOffAttackModeMapTableData(this.seat.attackModeTableEnum, id);
  }

  // ── Looks ──────────────────────────────────────────────────────────────────────────────────────────────────────────

  refresh(): void {
    if (this.seat) this.onAttackModeFortChange(this.seat.fortID);
  }

  /**
   * The cannon decides which buttons may be used, while the seat's present mode decides which are
   * lit. A cannon without a row leaves all looks as they are.
   */
  onAttackModeFortChange(fortId: number): void {
    const allowed = tables().getAttackButtonFortTableData(fortId);
    if (!allowed) return;
    for (const row of tables().attackButtonTableDataArray) {
      const button = row.enable ? this.getSubComponent(row) : undefined;
      if (!button) continue;
      const column = ALLOWED_BY[row.componentName as keyof typeof ALLOWED_BY]?.();
      // A component that `ALLOWED_BY` doesn't name is allowed with every cannon. A named column
      // that the row lacks is logged, and that button keeps its look.
      const isAllowed = column ? allowed[column] : true;
      if (isAllowed === undefined) Logger.e(`attackButtonFortTableData.${column} is not exist`);
      else button.show(this.isLit(row.id), isAllowed);
    }
  }

  /**
   * All buttons look unlit and usable until the next refresh, whatever the cannon allows.
   */
  onAttackModeResetInit(): void {
    for (const button of this.buttons.values()) button.show(false, true);
  }

  onBetChanged(): void {
    for (const button of this.buttons.values()) button.showPrice(this.seat?.bet ?? 0);
  }

  // ── Clicks ─────────────────────────────────────────────────────────────────────────────────────────────────────────

  private click(row: AttackButtonTableData): void {
    // This is asked first, so that a click on the lit automatic button switches it off instead of
    // opening its menu.
    if (this.isLit(row.id)) this.clickBtnOff(row);
    // What it is to shoot at comes first.
    else if (row.id === Button.AiBtn) notify(AIMenuEvent.VISIBLE, true);
    else this.clickBtnOn(row);
  }

  /**
   * The id is enough, so the mediator can press a button without having its row.
   */
  clickBtnOn({ id }: Pick<AttackButtonTableData, 'id'>): void {
    if (!this.seat) return;
    // The new mode follows from the present mode and the button together, so the same button can
    // lead to different modes.
    this.change(tables().getAttackButtonOnAttackModeMapTableData(this.seat.attackModeTableEnum, id), 'ButtonPressOn');
  }

  clickBtnOff({ id }: Pick<AttackButtonTableData, 'id'>): void {
    if (!this.seat) return;
    this.change(tables().getAttackButtonOffAttackModeMapTableData(this.seat.attackModeTableEnum, id), 'AutoFireOff');
  }

  /** 0 leaves the mode as it is. While the cannon changes, nothing else does. */
  private change(mode: number | null, sound: 'ButtonPressOn' | 'AutoFireOff'): void {
    // A click that comes at such a time is dropped whole, without a sound, and isn't made up for
    // later.
    if (!this.activity || FortProxy.getInstance().isChangingFort()) return;
    // Where the tables give no mode, the sound still plays and the click menu still closes.
    if (mode) notify(AttackModeEvent.MODIFY_ATTACK_MODE, mode);
    notify(SoundEvent.PLAY, SoundTableEnum[sound]);
    notify(NewBattleOptionEvent.CLOSE_CLICK_MENU, sound === 'AutoFireOff' ? 'buttonOff' : 'buttonOn');
  }
}

export class AttackButtonMediator extends RootMediator {
  static override readonly NAME = 'AttackButtonMediator';

  override registerNotification(): EventMap {
    const buttons = () => AttackButtonProxy.getInstance();
    // The events tell of any seat, but the buttons show only the player's own.
    const refreshOwn = (seatId: number) => {
      if (seatId === SeatProxy.getInstance().selfSeatID) buttons().refresh();
    };
    return {
      ...whileInBattle(buttons),
      [AttackButtonEvent.MODIFY_ATTACK_MODE_FORT]: (fortId: number) => buttons().onAttackModeFortChange(fortId),
      [AttackButtonEvent.MODIFY_ATTACK_MODE_RESET_INIT]: () => buttons().onAttackModeResetInit(),
      // Goes past `click`, which would open the menu again instead of switching the mode on.
      [AIMenuEvent.ON_AI_BUTTON]: () => buttons().clickBtnOn({ id: Button.AiBtn }),
      [AIMenuEvent.OFF_AI_BUTTON]: () => buttons().clickBtnOff({ id: Button.AiBtn }),
      [SeatEvent.ON_ATTACK_MODE_CHANGED]: refreshOwn,
      [SeatEvent.ON_FORT_ID_CHANGED]: refreshOwn,
      // The seat's id isn't needed here, as the price is read from the player's own seat each
      // time.
      [SeatEvent.ON_BET_CHANGED]: () => buttons().onBetChanged(),
    };
  }
}

// The node becomes the layer as it loads, which may be the last thing that `begin` waits for.
script('AttackButtonLayer', { AttackButtonLayerComponent: layerOf(() => AttackButtonProxy.getInstance()) });
