/*
 * Registers the browser's lost-news test for 38001, with laser.
 */
import { testLostNews } from './page-habits';

testLostNews(38001, 'laser', 28);
