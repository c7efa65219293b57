/*
 * Starts the client as soon as this module is loaded.
 */
import { startClient } from '../main/start';

startClient();
