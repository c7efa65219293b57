/*
 * Watches 38003's fish for 45 seconds with boss as the show.
 */
import { testMotion } from './page-habits';

testMotion(38003, [['boss', 45_000]]);
