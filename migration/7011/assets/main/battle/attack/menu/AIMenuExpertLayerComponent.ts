/*
 * Runs the menu in which single targets are picked for automatic fire, together with the number of
 * shots and two optional limits. The whole state lies in one choice object: each tap replaces it
 * with a changed copy and then redraws labels, toggles and order numbers from it. Loading builds
 * the tiles and the fixed buttons once, while each opening reads the balance afresh and connects
 * the buttons that can be held. Confirming turns the indexes into real numbers and starts the
 * fire.
 */
import { Component, Node, ScrollView, UITransform, type Toggle } from '../../../../../../../hosted/engine';
import { script } from '../../../../../../../hosted/engine/script';
import { notify } from '../../../framework/mvc';
import { I18nTableEnum, type AIMenuSymbolButtonTableData } from '../../../tables/records';
import { tables } from '../../../tables/TableProxy';
import { I18nUtil } from '../../../util/i18n';
import { CENTS, getCreditStringByAIMenu, NumberUtil } from '../../../util/numbers';
import { TolmoUtil } from '../../../util/TolmoUtil';
import { SeatProxy } from '../../seats/SeatProxy';
import { AIMenuEvent } from '../events';
import { onTap, playPress } from '../../../util/controls';
import { labelIn, showCount, toggleOn, toggleWithPicture, write } from './parts';
import { startAutoFire } from './start-auto-fire';

const TILE = 'AIMenuTile';
/** Targets stand in two rows below the switch for all of their group. */
const [WIDTH, HEIGHT, ROWS] = [150, 90, 2];
/**
 * The choice stores a place in this list, not the number itself, so changing the list changes what
 * a stored index means.
 */
const COUNTS = [100, 300, 500, 1000, 5000, 99_999] as const;
const ODDS = [10, 50, 100, 500, 1000, 3000] as const;
/** The balance at which to stop grows by this from step to step. */
const CREDIT_STEP = 1.5;
/**
 * In cents, like the player's balance; it is divided by CENTS only for display.
 */
const CREDIT_MAX = 999_999_999_000;
/** Seconds until a button that is held goes on by itself, and between its steps. */
const [HOLD, STEP] = [0.4, 0.09];
const { TOUCH_START, TOUCH_END, TOUCH_CANCEL } = Node.EventType;

export interface ExpertChoice {
  /** Of targets, the first choice first. */
  readonly buttons: readonly number[];
  /**
   * This and the index of the odds must lie within their lists. That of the credit is a number of
   * growth steps and has no list.
   */
  readonly countIndex: number;
  readonly isOddsOn: boolean;
  readonly oddsIndex: number;
  readonly isCreditOn: boolean;
  readonly creditIndex: number;
}

/** Lets the player choose single targets in the order in which he wants them, and when to stop. */
export class AIMenuExpertLayerComponent extends Component {
  /**
   * Must be set before the node is enabled, because enabling draws from it.
   */
  choice!: ExpertChoice;

  /**
   * Read once at each opening, so the steps do not shift while the balance changes.
   */
  private clientCredit = 0;

  private symbolToggles: ReadonlyMap<number, Toggle> = new Map();
  private oddsToggle!: Toggle;
  private creditToggle!: Toggle;
  /**
   * Kept as fields because the scheduler finds a callback by identity; a new arrow function could
   * not be unscheduled.
   */
  private readonly stepUp = () => this.stepCredit(1);
  private readonly stepDown = () => this.stepCredit(-1);

  override onLoad(): void {
    const { node } = this;
    write(node, {
      Title: 'AIMenu_Title',
      'Count/Text': 'AIMenu_Shots',
      'Odds/Text': 'AIMenu_Odds',
      'Credit/Text': 'AIMenu_Credit',
      'CancelButton/Text': 'AIMenu_Cancel',
      'SwitchButton/Text': 'AIMenu_Simple',
      'ConfirmButton/Text': 'AIMenu_Start',
    });
    this.initSymbolToggleArray();
    this.oddsToggle = toggleOn(node.getChildByPath('Odds/Toggle')!);
    // The tap flips the choice, and the redraw then sets the toggle from it, so the two cannot
    // drift apart.
    this.oddsToggle.node.on('click', () => this.press({ isOddsOn: !this.choice.isOddsOn }));
    this.creditToggle = toggleOn(node.getChildByPath('Credit/Toggle')!);
    this.creditToggle.node.on('click', () => this.press({ isCreditOn: !this.choice.isCreditOn }));
    for (const [name, by] of [
      ['Subtract', -1],
      ['Add', 1],
    ] as const) {
      // Stops at the ends instead of going round: from index 5 of six, adding stays at 5.
      const step = (index: number, list: readonly number[]) => NumberUtil.clamp(index + by, 0, list.length - 1);
      onTap(node.getChildByPath(`Count/${name}`), () =>
        this.press({ countIndex: step(this.choice.countIndex, COUNTS) }),
      );
      // Changing the odds also switches their limit on. The number of shots has no switch.
      onTap(node.getChildByPath(`Odds/${name}`), () =>
        this.press({ oddsIndex: step(this.choice.oddsIndex, ODDS), isOddsOn: true }),
      );
    }
    onTap(node.getChildByName('CancelButton'), () => {
      playPress(false);
      notify(AIMenuEvent.ON_CLICK_CANCEL_BUTTON);
    });
    onTap(node.getChildByName('SwitchButton'), () => {
      playPress();
      notify(AIMenuEvent.ON_CLICK_SWITCH_BUTTON, false);
    });
    onTap(node.getChildByName('ConfirmButton'), () => this.confirm());
  }

  override onEnable(): void {
    this.clientCredit = SeatProxy.getInstance().getSelfSeatData()?.getClientCreditCent() ?? 0;
    this.show();
    for (const [name, step] of this.creditButtons) {
      const button = this.node.getChildByPath(`Credit/${name}`)!;
      // Registered with this component as the target, so closing the menu can remove all three
      // listeners in one call.
      button.on(TOUCH_START, () => this.hold(step), this);
      button.on(TOUCH_END, () => this.unschedule(step), this);
      button.on(TOUCH_CANCEL, () => this.unschedule(step), this);
    }
  }

  override onDisable(): void {
    for (const [name, step] of this.creditButtons) {
      this.node.getChildByPath(`Credit/${name}`)!.targetOff(this);
      // A button may still be held when the menu closes, and its end of touch would then go
      // unheard; this ends the repeating.
      this.unschedule(step);
    }
  }

  private get creditButtons() {
    return [
      ['Add', this.stepUp],
      ['Subtract', this.stepDown],
    ] as const;
  }

  private hold(step: () => void): void {
    playPress();
    // The first step comes at once, so a tap shorter than the delay moves exactly one step.
    step();
    this.schedule(step, STEP, Infinity, HOLD);
  }

  // ── Choices ────────────────────────────────────────────────────────────────────────────────────────────────────────

  private choose(choice: Partial<ExpertChoice>): void {
    this.choice = { ...this.choice, ...choice };
    this.show();
  }

  private press(choice: Partial<ExpertChoice>): void {
    playPress();
    this.choose(choice);
  }

  private getCount(): number {
    return COUNTS[this.choice.countIndex]!;
  }

  private getOdds(): number {
    return ODDS[this.choice.oddsIndex]!;
  }

  /** Always more than the player has now, in whole credits. */
  private getCredit(): number {
    // A balance of 100 credits gives 150 at index 0, 225 at index 1 and 338 at index 2, rounded up
    // from 337.5. An empty balance gives 1 credit.
    const credits = Math.ceil((this.clientCredit * CREDIT_STEP ** (this.choice.creditIndex + 1)) / CENTS);
    return Math.min(Math.max(credits, 1) * CENTS, CREDIT_MAX);
  }

  private stepCredit(by: number): void {
    // Without this the index would climb on behind the upper bound, and stepping down would show
    // no change for a while.
    if (by > 0 && this.getCredit() >= CREDIT_MAX) return;
    this.choose({ creditIndex: Math.max(0, this.choice.creditIndex + by), isCreditOn: true });
  }

  private show(): void {
    const { node } = this;
    showCount(labelIn(node, 'Count/Board/Value'), this.getCount());
    labelIn(node, 'Odds/Board/Value').string = `x${this.getOdds()}`;
    labelIn(node, 'Credit/Board/Value').string = getCreditStringByAIMenu(this.getCredit() / CENTS);
    this.oddsToggle.setChecked(this.choice.isOddsOn);
    this.creditToggle.setChecked(this.choice.isCreditOn);
    for (const [id, toggle] of this.symbolToggles) {
      // With the choice 7, 3 the tile of 3 shows a 2. A target that is not chosen gives -1 and is
      // unchecked.
      const place = this.choice.buttons.indexOf(id);
      toggle.setChecked(place >= 0);
      labelIn(toggle.checkMark!, 'Order').string = String(place + 1);
    }
  }

  private confirm(): void {
    playPress();
    startAutoFire({
      buttons: this.choice.buttons,
      count: this.getCount(),
      credit: this.choice.isCreditOn ? this.getCredit() : 0,
      odds: this.choice.isOddsOn ? this.getOdds() : 0,
    });
  }

  // ── Targets ────────────────────────────────────────────────────────────────────────────────────────────────────────

  private initSymbolToggleArray(): void {
    const view = this.node.getChildByName('ScrollView')!;
    const content = view.getChildByName('Content')!;
    // Sorting comes before grouping because a Set keeps the order of first appearance: the lowest
    // order number in a group decides where the group stands.
    const rows = tables().aIMenuSymbolButtonTableDataArray.sort((one, other) => one.order - other.order);
    const toggles = new Map<number, Toggle>();
    let x = 0;
    for (const group of new Set(rows.map((row) => row.group))) {
      const members = rows.filter((row) => row.group === group);
      // Five members need three columns, which makes the group 450 wide.
      const columns = Math.ceil(members.length / ROWS);
      this.addGroup(content, members, x + WIDTH / 2);
      for (const [i, row] of members.entries()) {
        const toggle = this.addTarget(content, row);
        // Filled downwards, then to the right: in the first group, member 3 stands in the second
        // column and lower row, at 225, -70.
        toggle.node.setPosition(x + (Math.floor(i / ROWS) + 0.5) * WIDTH, 20 - (i % ROWS) * HEIGHT);
        toggles.set(row.id, toggle);
      }
      // The next group starts where the columns of this one end, and the final value is the width
      // of the whole content.
      x += columns * WIDTH;
    }
    this.symbolToggles = toggles;
    const { height } = content.getComponent(UITransform)!;
    // The content gets its full width before the ScrollView is added, which takes its range from
    // it.
    content.getComponent(UITransform)!.setContentSize(x, height);
    const scrollView = view.addComponent(ScrollView);
    Object.assign(scrollView, { content, horizontal: true, vertical: false });
    scrollView.scrollTo({ x: 0, y: 0 });
  }

  private addTarget(content: Node, row: AIMenuSymbolButtonTableData): Toggle {
    const node = TolmoUtil.createPrefabNode(TILE, content.layer)!;
    node.name = String(row.id);
    node.active = true;
    content.addChild(node);
    if (row.isGroup) labelIn(node, 'Text').string = I18nUtil.getTextByID(I18nTableEnum.Expert_AI_Group);
    const toggle = toggleWithPicture(node, row.symbolSpriteID, `Target_${row.id}`);
    // Looks up the present choice at the moment of the tap, so a change made by the group's switch
    // is taken into account.
    node.on('click', () => this.chooseTargets([row.id], !this.choice.buttons.includes(row.id)));
    return toggle;
  }

  /** The order of choice counts. */
  private chooseTargets(ids: readonly number[], isOn: boolean): void {
    const { buttons } = this.choice;
    // Targets already chosen keep their places: adding 2 and 5 to 4, 2 gives 4, 2, 5. When one is
    // removed, those behind it move up.
    const more = ids.filter((id) => !buttons.includes(id));
    playPress(isOn);
    this.choose({ buttons: isOn ? [...buttons, ...more] : buttons.filter((id) => !ids.includes(id)) });
  }

  /** All of a group at once, or none. */
  private addGroup(content: Node, members: readonly AIMenuSymbolButtonTableData[], x: number): void {
    const node = TolmoUtil.createPrefabNode('AIMenuGroup', content.layer)!;
    node.active = true;
    node.setPosition(x, 92);
    labelIn(node, 'Text').string = I18nUtil.getTextByID(I18nTableEnum.AIMenu_All);
    content.addChild(node);
    onTap(node, () => {
      const ids = members.map(({ id }) => id);
      // A group chosen in part is completed first; only a tap on a complete one clears it.
      this.chooseTargets(ids, !ids.every((id) => this.choice.buttons.includes(id)));
    });
  }
}

script('AIMenuExpertLayer', { AIMenuExpertLayerComponent });
