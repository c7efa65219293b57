/*
 * Prepares one page for games 38001 and 38002, which share their settings and lazily imported
 * modules.
 */
import { preparePage } from '../game/prepare-page';

const scripts = () => import('../game/modules');

preparePage(
  {
    sourceIds: [38001, 38002],
    settingsPath: 'src/settings.brann.json',
    roomFiles: async (game) => (await scripts()).roomFiles(game),
  },
  async () => (await scripts()).registerGames(38001, 38002),
);
