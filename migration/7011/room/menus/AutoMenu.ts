/*
 * Lets the player choose which groups of symbols automatic fire aims at and how many shots it
 * makes, then hands both to `hooks.confirm`. `Panel` loads the art and calls `furnish`, which
 * fills in the texts and binds the taps. The choice lives in `groups` and `count`, not in the
 * nodes, so it outlasts closing and is still there at the next opening.
 */
import { MIRROR7011_ASSETS } from '../../../../v2/src/mirror7011/art';
import {
  MIRROR7011_AUTO_COUNTS as COUNTS,
  MIRROR7011_AUTO_GROUPS as GROUPS,
  MIRROR7011_AUTO_TEXTS as TEXTS,
} from '../../../../v2/src/mirror7011/auto-fire';
import { fail } from '../../../../v2/src/primitives';
import { loadAsset } from '../../page/engine/assets';
import { addPicture } from '../../page/engine/build';
import { cc } from '../../page/engine/cc';
import type { Node, Picture } from '../../page/engine/members';
import { onTap } from '../hand/tap';
import { Panel } from './Panel';

const CHOSEN = 201;
const CLOSED = 202;

export interface AutoMenuHooks {
  readonly layer: Node;
  sound(id: number): void;
  confirm(symbols: readonly number[], count: number): void;
}

/** Asks what automatic fire is to hit, and how often. Keeps the last answer. */
export class Mirror7011AiMenu extends Panel {
  /**
   * By index of `GROUPS`: true where the group is to be hit.
   */
  private readonly groups = [true, false, false, false];
  /**
   * An index into `COUNTS`, not a number of shots. The last entry is chosen at the start.
   */
  private count = COUNTS.length - 1;
  /** Over the groups. */
  private heading: Node | undefined;

  constructor(private readonly hooks: AutoMenuHooks) {
    super(hooks.layer, MIRROR7011_ASSETS.autoMenu);
  }

  protected shown(): void {
    this.hooks.sound(CHOSEN);
  }

  protected async furnish(root: Node): Promise<void> {
    const infinity = await loadAsset(MIRROR7011_ASSETS.infinity, cc.SpriteFrame);
    part(root, 'ExpertMode').active = false;
    const simple = part(root, 'SimpleMode');
    simple.active = true;
    part(simple, 'SwitchButton').active = false;
    const group = part(simple, 'Group');
    const count = part(simple, 'Count');
    this.heading = part(group, 'LabelContent');
    write(part(group, 'LabelTitle'), TEXTS.title);
    write(this.heading, TEXTS.groups);
    write(part(count, 'TitleLabel'), TEXTS.shots);
    this.addGroups(part(group, 'Layout'));
    this.addCounts(part(count, 'ToggleGroup'), infinity);
    const confirm = part(simple, 'ConfirmButton');
    write(part(confirm, 'Label'), TEXTS.start);
    this.tap(confirm, () => this.confirm());
    this.tap(part(simple, 'CancelButton'), () => {
      this.hooks.sound(CLOSED);
      this.close();
    });
  }

  private addGroups(layout: Node): void {
    for (const [i, { caption }] of GROUPS.entries()) {
      const toggle = part(layout, `Toggle-${i + 1}`);
      const mark = part(toggle, 'Checkmark');
      write(part(toggle, 'Label'), caption);
      mark.active = this.groups[i]!;
      this.tap(toggle, () => {
        this.groups[i] = mark.active = !this.groups[i];
        // `confirm` may have put its complaint here; the next tap on a group takes it away.
        write(this.heading!, TEXTS.groups);
        if (mark.active) this.hooks.sound(CHOSEN);
      });
    }
  }

  private addCounts(layout: Node, infinity: Picture): void {
    const marks: Node[] = [];
    for (const [i, count] of COUNTS.entries()) {
      const toggle = part(layout, `Toggle-${i + 1}`);
      const label = part(toggle, 'Label');
      const isEndless = count === Infinity;
      // `String(Infinity)` would write a word, so the endless count gets an empty label with a
      // picture in it.
      write(label, isEndless ? '' : String(count));
      if (isEndless) addPicture(label, 'InfinitySprite', infinity);
      const mark = part(toggle, 'Checkmark');
      mark.active = i === this.count;
      marks.push(mark);
      this.tap(toggle, () => {
        // One count is chosen at a time, so a tap on the chosen one changes nothing. For another,
        // the old mark goes off while `this.count` still points at it.
        if (i === this.count) return;
        marks[this.count]!.active = false;
        this.count = i;
        mark.active = true;
        this.hooks.sound(CHOSEN);
      });
    }
  }

  private confirm(): void {
    this.hooks.sound(CHOSEN);
    // With the flags true, false, true, false this joins the symbols of the first and third
    // groups, in that order. Without a symbol the menu stays open and the heading says what is
    // missing.
    const symbols = GROUPS.flatMap((group, i) => (this.groups[i] ? group.symbols : []));
    if (symbols.length === 0) return write(this.heading!, TEXTS.missing);
    // Closed first, so `blocksFire` is already false when the hook runs.
    this.close();
    this.hooks.confirm(symbols, COUNTS[this.count]!);
  }

  private tap(node: Node, run: () => void): void {
    onTap(node, { allows: () => this.opened, run });
  }
}

/**
 * Looks among direct children only. A missing node throws out of `furnish`; `Panel` then destroys
 * the root, and the next opening makes a new one.
 */
const part = (parent: Node, name: string): Node =>
  parent.getChildByName(name) ?? fail(`MIRROR7011_AI_MENU_NODE ${name}`);

function write(node: Node, text: string): void {
  (node.getComponent(cc.Label) ?? fail(`MIRROR7011_AI_MENU_LABEL ${node.name}`)).string = text;
}
