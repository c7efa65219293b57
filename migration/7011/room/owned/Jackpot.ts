import { Label, Prefab, type Node } from '../../../../hosted/engine';
import { addText } from '../../../../hosted/kit/nodes';
import { MIRROR7011_ASSETS } from '../../../../v2/src/mirror7011/art';
import { MIRROR7011_JACKPOT_TIERS, type Mirror7011SourceState } from '../../../../v2/src/mirror7011';
import { fail } from '../../../../v2/src/primitives';
import { loadAsset } from '../../page/assets';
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
    const prefab = await loadAsset(MIRROR7011_ASSETS.jackpot, Prefab);
    const root = makeArt(prefab);
    const mini = root.findByName('mini')?.getComponentInChildren(Label);
    const major = root.findByName('major')?.getComponentInChildren(Label);
    const place = root.findByName('grand');
    if (!mini || !major || !place) {
      root.destroy();
      return fail('MIRROR7011_JACKPOT_HUD_ART');
    }
    const rolling = place.findByName('BonusShrinkNumber');
    if (rolling) rolling.active = false;
    const grand = addText(place, 'OriginalJackpotGrandAmount', '', undefined, { size: 22, box: [170, 50] });
    grand.font = major.font;
    parts.screen.controls.addChild(root);
    return new JackpotBoard(root, { mini, major, grand }, parts);
  }

  show(state: Mirror7011SourceState | undefined): void {
    const units = state?.jackpotMode ? state.jackpotUnits : undefined;
    const isNew = !!units && !this.root.active;
    this.root.active = !!units;
    if (isNew) mirror7011PlayAnimation(this.root, 'Jackpot_UI_Loop', true);
    for (const tier of MIRROR7011_JACKPOT_TIERS) {
      const amount = units?.[tier] ?? '0';
      this.labels[tier].string = amount === '0' ? '' : this.parts.format(amount);
    }
  }
}
