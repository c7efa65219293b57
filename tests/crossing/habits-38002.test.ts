/*
 * Registers the browser's fire-and-money test for 38002, with one game.
 */
import { testPage } from './page-habits';

testPage(38002, [['redenvelope', 18]]);
