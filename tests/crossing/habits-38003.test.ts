/*
 * Registers the browser's fire-and-money test for 38003, on a PelkoPage.
 */
import { testPage } from './page-habits';

testPage(38003, [['lightning', 22]]);
