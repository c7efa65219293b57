/*
 * Wraps a figure as a fish's body, leaving the choice of animation to the manner. Death ends the
 * manner, lifts the frost's slowness and plays the label once if the figure has it.
 */
import type { SourcePackSymbol } from '../../../src/records/source-pack';
import type { PymFigure } from '../art/figure';
import { namesAnimation, type FishBody, type FishManner } from './fish-body';

/** Most skeletal fish: they only play what their kind's manner picks, and die. */
export function figureBody(figure: PymFigure, { art, sourceSymbol }: SourcePackSymbol, manner: FishManner): FishBody {
  const pace = (art.type === 'dragonbones' && art.config.timeScale) || 1;
  return {
    draw(moment, frozen) {
      // Set before the manner draws, which may start a label at age times pace: 4 s at 0.5 begins
      // at 2.
      figure.pace = frozen ? sourceSymbol.frzPlaySpeed : pace;
      manner.draw(moment);
    },
    die(label) {
      manner.end?.();
      const exact = namesAnimation(label) && figure.has(label);
      figure.pace = pace;
      if (exact) figure.play(label, { rounds: 1 });
      return { exact };
    },
    dispose() {
      manner.end?.();
      figure.dispose();
    },
  };
}
