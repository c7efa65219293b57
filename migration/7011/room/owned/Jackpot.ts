/*
 * Builds the jackpot board from its prefab, hangs it among the screen's controls and fills its
 * labels from the state. Loading gives a board only when each label has its place; otherwise it
 * destroys what it has made and fails. After that, every state goes through `show`, which also
 * takes an undefined one and hides the board.
 */
import { MIRROR7011_ASSETS } from '../../../../v2/src/mirror7011/art';
import { MIRROR7011_JACKPOT_TIERS, type Mirror7011SourceState } from '../../../../v2/src/mirror7011';
import { fail } from '../../../../v2/src/primitives';
import { loadAsset } from '../../page/engine/assets';
import { addText, write } from '../../page/engine/build';
import { cc } from '../../page/engine/cc';
import type { Label, Node } from '../../page/engine/members';
import { componentsIn, nodeNamed } from '../../page/engine/tree';
import { makeArt, mirror7011PlayAnimation } from '../art/pieces';
import type { RoomParts } from '../parts';

type Tier = (typeof MIRROR7011_JACKPOT_TIERS)[number];

/** The board with the three jackpots. */
export class JackpotBoard {
  private constructor(
    private readonly root: Node,
    private readonly labels: Readonly<Record<Tier, Label>>,
    private readonly parts: RoomParts,
  ) {}

  static async load(parts: RoomParts): Promise<JackpotBoard> {
    const prefab = await loadAsset(MIRROR7011_ASSETS.jackpot, cc.Prefab);
    const root = makeArt(prefab);
    const mini = componentsIn(nodeNamed(root, 'mini'), cc.Label)[0];
    const major = componentsIn(nodeNamed(root, 'major'), cc.Label)[0];
    const place = nodeNamed(root, 'grand');
    if (!mini || !major || !place) {
      root.destroy();
      return fail('MIRROR7011_JACKPOT_HUD_ART');
    }
    // The prefab's own number is switched off, since the label added below shows the grand amount
    // in its place.
    const rolling = nodeNamed(place, 'BonusShrinkNumber');
    if (rolling) rolling.active = false;
    const grand = addText(place, 'OriginalJackpotGrandAmount', '', undefined, { size: 22, box: [170, 50] });
    if (major.font) write(grand, major.font);
    parts.screen.controls.addChild(root);
    return new JackpotBoard(root, { mini, major, grand }, parts);
  }

  show(state: Mirror7011SourceState | undefined): void {
    const units = state?.jackpotMode ? state.jackpotUnits : undefined;
    // Only the step from hidden to shown starts the loop; a state that comes while the board is up
    // leaves the clip running.
    const isNew = !!units && !this.root.active;
    this.root.active = !!units;
    if (isNew) mirror7011PlayAnimation(this.root, 'Jackpot_UI_Loop', true);
    for (const tier of MIRROR7011_JACKPOT_TIERS) {
      // A tier without an amount counts as '0', and a zero leaves its label empty.
      const amount = units?.[tier] ?? '0';
      this.labels[tier].string = amount === '0' ? '' : this.parts.format(amount);
    }
  }
}
