import path from 'node:path';
import { makeSite, SITE } from './build';
import { checkPackages } from './package-check';
import { layOver } from './site';
import { stopWith } from './stop-with';

const [served] = process.argv.slice(2);
// Players of a published site would lose the game that they have.
const [refusal] = checkPackages().refusals;
if (refusal) stopWith(refusal);
const id = await makeSite();
if (served) layOver(SITE, served);
console.log(`Build ${id} stands in ${served ? path.resolve(served) : SITE}.`);
