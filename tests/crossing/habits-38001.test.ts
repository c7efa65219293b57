/*
 * Registers the browser's fire-and-money test for 38001, roulette before laser.
 */
import { testPage } from './page-habits';

testPage(38001, [
  ['roulette', 27],
  ['laser', 28],
]);
