/*
 * Prepares the page for game 14003 and imports the game modules when files or registration call
 * for them.
 */
import { preparePage } from '../game/prepare-page';

const scripts = () => import('../game/modules');

preparePage(
  {
    sourceIds: [14003],
    settingsPath: 'src/settings.14003.json',
    roomFiles: async (game) => (await scripts()).roomFiles(game),
  },
  async () => (await scripts()).registerGames(14003),
);
