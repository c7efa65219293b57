import { skinCosts } from '../../../v2/src/packages/model';
import { perfBegin, perfCount, perfEnd } from '../shared/Perf';

/** Lets the log of frame times show what posing skinned models costs. */
export function logSkinCosts(): void {
  skinCosts.begin = () => {
    perfCount('m11.skin.sample');
    return perfBegin();
  };
  skinCosts.end = (start) => perfEnd('m11.skin.cost', start);
}
