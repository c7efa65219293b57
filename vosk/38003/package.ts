import { preparePage } from '../game/prepare-page';

preparePage(
  {
    sourceIds: [38003],
    settingsPath: 'src/settings.38003.json',
    roomFiles: async () => (await import('../pelko/art')).pelkoFiles(),
  },
  // Only the game's own page has scripts to fetch.
  async () => {},
);
