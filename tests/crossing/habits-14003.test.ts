/*
 * Registers the browser's fire-and-money test for 14003, roulette before laser.
 */
import { testPage } from './page-habits';

testPage(14003, [
  ['roulette', 27],
  ['laser', 28],
]);
