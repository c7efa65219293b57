/*
 * Watches 14003's fish through bomb, then wave, at one table.
 */
import { testMotion } from './page-habits';

testMotion(14003, [
  ['bomb', 10_000],
  ['wave', 4000],
]);
