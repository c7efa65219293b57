import path from 'node:path';
import { makeSite, SITE } from './build';
import { layOver } from './site';

const [served] = process.argv.slice(2);
const id = await makeSite();
if (served) layOver(SITE, served);
console.log(`Build ${id} stands in ${served ? path.resolve(served) : SITE}.`);
