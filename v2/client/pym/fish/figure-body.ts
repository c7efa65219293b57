import type { SourcePackSymbol } from '../../../src/records/source-pack';
import type { PymFigure } from '../art/figure';
import { namesAnimation, type FishBody } from './fish-body';

/** Most skeletal fish: they swim as their pose says, and die. */
export function figureBody(figure: PymFigure, { art, sourceSymbol }: SourcePackSymbol, usual: string): FishBody {
  const pace = (art.type === 'dragonbones' && art.config.timeScale) || 1;
  let shown = '';
  return {
    draw({ pose: { animation = usual }, seconds }, frozen) {
      figure.pace = frozen ? sourceSymbol.frzPlaySpeed : pace;
      if (animation === shown) return;
      shown = animation;
      // Fish of one kind that have come at different times don't swim in step.
      figure.play(animation, { from: seconds * figure.pace });
    },
    die(label) {
      const exact = namesAnimation(label) && figure.has(label);
      figure.pace = pace;
      if (exact) figure.play(label, { rounds: 1 });
      return { exact };
    },
    dispose: () => figure.dispose(),
  };
}
