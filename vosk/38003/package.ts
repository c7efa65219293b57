import { preparePage } from '../game/prepare-page';

// The lobby needs none of the game's scripts.
preparePage({ sourceIds: [38003], settingsPath: 'src/settings.38003.json' }, async () => {});
