/*
 * Runs the tests of poor-line for the browser's games.
 */
import { testPoorLine } from './poor-line';

testPoorLine('browser');
