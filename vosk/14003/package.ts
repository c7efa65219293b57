import { preparePage } from '../game/prepare-page';

preparePage({ sourceIds: [14003], settingsPath: 'src/settings.14003.json' }, async () => {
  const { registerGames } = await import('../game/modules');
  registerGames(14003);
});
