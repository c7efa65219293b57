import type { PymDisplayRecord, PymLabelRecord } from '../../../../src/records/pym-art';
import { dragonSourceArmature, type PymArmatureActor } from '../../art';
import { finished } from '../../staging/finished';
import { showAmount, showPortrait } from '../amounts';
import type { MedalRow } from '../rows';

export interface MedalLook {
  readonly medal: Pick<MedalRow, 'scoreSlotName' | 'fishSlotName' | 'fishTextureName'>;
  readonly figure: PymDisplayRecord;
  readonly font: PymLabelRecord;
}

/** A medal with its amount and the caught fish, at the beginning of its first phase. */
export function medalFigure(
  { medal, figure, font }: MedalLook,
  { amount, symbol }: { amount: number; symbol: number },
  /** Adds what else this medal shows. */
  dress: (actor: PymArmatureActor) => void = () => {},
): PymArmatureActor {
  return finished(dragonSourceArmature(figure, 'Start'), (actor) => {
    showAmount(actor, medal.scoreSlotName, amount, font);
    const { fishSlotName: slot, fishTextureName: picture } = medal;
    if (slot && slot.toLowerCase() !== 'null' && picture?.includes('{0}')) {
      showPortrait(actor, figure, slot, picture.replace('{0}', String(symbol)));
    }
    dress(actor);
  });
}
