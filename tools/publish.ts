import path from 'node:path';
import { makeSite, SITE } from './build';
import { layOver, lostGames } from './site';
import { stopWith } from './stop-with';

const [served, word] = process.argv.slice(2);
/** The operator knows what is lost. */
const isMeant = word === 'anyway';
const { id, refusals } = await makeSite();
const lost = served && !isMeant ? lostGames(SITE, served) : [];
if (lost.length > 0) {
  stopWith(
    `Players would lose ${lost.join(', ')}, so ${path.resolve(served!)} is left as it is. The new build stands in ${SITE}; ` +
      `"npm run build -- ${served} anyway" publishes it.`,
  );
}
if (served) layOver(SITE, served);
console.log(`Build ${id} stands in ${served ? path.resolve(served) : SITE}.`);
// Whoever publishes by a script has to learn of a game that is left out.
if (refusals.length > 0 && !isMeant) process.exitCode = 1;
