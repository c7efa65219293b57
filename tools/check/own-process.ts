/*
 * Tries the games that it is told, one after the other. The check runs it in a process of its own, with which all ends that the
 * client leaves behind.
 */
import { closedDoors } from './closed-doors';

// Nobody waits for some of the client's work.
process.on('unhandledRejection', () => {});
process.once('disconnect', () => process.exit());
process.on('message', async ([game, broken]: Parameters<typeof closedDoors>) => {
  process.send!(await closedDoors(game, broken));
});
