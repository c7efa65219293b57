import { preparePage } from '../game/prepare-page';

// Only the game's own page has scripts to fetch.
preparePage({ sourceIds: [38003], settingsPath: 'src/settings.38003.json' }, async () => {});
