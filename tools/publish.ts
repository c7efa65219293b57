import { makeContent } from '../content/main';
import { buildSite, SITE } from './build';

await makeContent();
console.log(`Build ${await buildSite()} stands in ${SITE}.`);
