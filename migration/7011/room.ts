/*
 * Installs the room on this window, but only when the guard's mode is 'room'.
 */
import { isGuardedAs } from './page/mode';
import { installMirror7011Room } from './room/page';

if (isGuardedAs('room')) installMirror7011Room(window);
