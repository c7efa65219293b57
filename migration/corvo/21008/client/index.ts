import { MirrorCorvoRoom } from './MirrorCorvoRoom';
import type { CorvoPage } from './page';

// This module is the last script of the game's page. The client calls once, as soon as the page has loaded.
void new MirrorCorvoRoom(window as CorvoPage);
