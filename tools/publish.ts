import path from 'node:path';
import { makeSite, SITE } from './build';
import { layOver, lostGames } from './site';
import { stopWith } from './stop-with';

const [served, word] = process.argv.slice(2);
const { id, refusals, untried } = await makeSite();
const lost = served && word !== 'anyway' ? lostGames(SITE, served, untried) : [];
if (lost.length > 0) {
  stopWith(
    `Players could lose ${lost.join(', ')}, so ${path.resolve(served!)} is left as it is. The new build stands in ${SITE}; ` +
      `"npm run build -- ${served} anyway" publishes it.`,
  );
}
if (served) layOver(SITE, served);
console.log(`Build ${id} stands in ${served ? path.resolve(served) : SITE}.`);
// A script that publishes the folder by itself has to learn of a game that is left out.
if (!served && refusals.length > 0) process.exitCode = 1;
