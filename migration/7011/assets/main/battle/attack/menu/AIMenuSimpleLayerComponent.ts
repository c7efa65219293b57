/*
 * Fills a prefab's tiles from table rows and fixed shot counts, and starts automatic fire with
 * what is chosen on them. The choice object alone holds the state: each tap on a tile replaces it
 * and sets all toggles anew from it. It has to be assigned before the node is enabled, since
 * onEnable already reads it. Cancel and switch only send events, which the menu's proxy answers.
 */
import { Component, type Toggle } from '../../../../../../../hosted/engine';
import { script } from '../../../../../../../hosted/engine/script';
import { notify } from '../../../framework/mvc';
import { tables } from '../../../tables/TableProxy';
import { AIMenuEvent } from '../events';
import { onTap, playPress } from '../../../util/controls';
import { labelIn, showCount, toggleOn, toggleWithPicture, write } from './parts';
import { startAutoFire } from './start-auto-fire';

/**
 * The last one lies above COUNT_MAX, 9999, so it is shown as the sign for no limit and started
 * without a count.
 */
const COUNTS = [100, 500, 2000, 99_999] as const;

export interface SimpleChoice {
  readonly groups: readonly number[];
  readonly countIndex: number;
}

/** Lets the player choose kinds of targets in a few groups. */
export class AIMenuSimpleLayerComponent extends Component {
  choice!: SimpleChoice;
  private groups: ReadonlyMap<number, Toggle> = new Map();
  private counts: readonly Toggle[] = [];

  override onLoad(): void {
    const { node } = this;
    write(node, {
      Title: 'AIMenu_Title',
      TargetsText: 'AIMenu_Targets',
      ShotsText: 'AIMenu_Shots',
      'CancelButton/Text': 'AIMenu_Cancel',
      'SwitchButton/Text': 'AIMenu_Expert',
      'ConfirmButton/Text': 'AIMenu_Start',
    });
    // Sorting works in place, so a copy keeps the table's array in its own order.
    const rows = tables()
      .aIMenuSymbolGroupButtonTableDataArray.slice()
      .sort((one, other) => one.order - other.order);
    const tiles = node.getChildByName('Groups')!.children;
    // Keyed by row id in the order shown, on which confirm relies. Rows beyond the number of tiles
    // are left out.
    this.groups = new Map(
      rows.slice(0, tiles.length).map(({ id, group, symbolSpriteID }, i) => {
        const toggle = toggleWithPicture(tiles[i]!, symbolSpriteID, `Group_${group}`);
        toggle.node.on('click', () => this.chooseGroup(id));
        return [id, toggle];
      }),
    );
    this.counts = node.getChildByName('Counts')!.children.map((tile, i) => {
      showCount(labelIn(tile, 'Text'), COUNTS[i]!);
      const toggle = toggleOn(tile);
      tile.on('click', () => this.choose({ countIndex: i }));
      return toggle;
    });
    onTap(node.getChildByName('CancelButton'), () => {
      playPress(false);
      notify(AIMenuEvent.ON_CLICK_CANCEL_BUTTON);
    });
    onTap(node.getChildByName('SwitchButton'), () => {
      playPress();
      notify(AIMenuEvent.ON_CLICK_SWITCH_BUTTON, true);
    });
    onTap(node.getChildByName('ConfirmButton'), () => this.confirm());
  }

  override onEnable(): void {
    this.show();
  }

  private show(): void {
    for (const [id, toggle] of this.groups) toggle.setChecked(this.choice.groups.includes(id));
    for (const [i, toggle] of this.counts.entries()) toggle.setChecked(i === this.choice.countIndex);
  }

  /**
   * Makes a new object instead of changing the old one, which the proxy may still hold as the last
   * confirmed choice.
   */
  private choose(choice: Partial<SimpleChoice>, isOn = true): void {
    this.choice = { ...this.choice, ...choice };
    playPress(isOn);
    this.show();
  }

  private chooseGroup(id: number): void {
    const { groups } = this.choice;
    const isOn = !groups.includes(id);
    // From [1], a tap on 2 gives [1, 2], and a tap on 1 then gives [2].
    this.choose({ groups: isOn ? [...groups, id] : groups.filter((each) => each !== id) }, isOn);
  }

  /** A group stands for all buttons that single targets have. The dearest come first, however he has chosen. */
  private confirm(): void {
    playPress();
    // Follows the tiles, not the taps: with tiles 1, 2, 3 and the choice [3, 1] this gives [1, 3].
    const chosen = [...this.groups.keys()].filter((id) => this.choice.groups.includes(id));
    const buttons = chosen.flatMap((id) => {
      const group = tables().getAIMenuSymbolGroupButtonTableData(id)?.group;
      return tables().aIMenuSymbolButtonTableDataArray.filter((row) => row.group === group);
    });
    // Without a group the list is empty; startAutoFire then returns before it sends anything, and
    // the menu stays open.
    startAutoFire({ buttons: buttons.map(({ id }) => id), count: COUNTS[this.choice.countIndex]!, credit: 0, odds: 0 });
  }
}

script('AIMenuSimpleLayer', { AIMenuSimpleLayerComponent });
