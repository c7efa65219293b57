import { makeSite, SITE } from './build';

console.log(`Build ${await makeSite()} stands in ${SITE}.`);
