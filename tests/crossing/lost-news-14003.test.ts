/*
 * Registers the browser's lost-news test for 14003, with laser.
 */
import { testLostNews } from './page-habits';

testLostNews(14003, 'laser', 28);
