/*
 * Runs the tests of poor-line for the app's games.
 */
import { testPoorLine } from './poor-line';

testPoorLine('app');
