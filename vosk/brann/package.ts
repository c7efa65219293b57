import { preparePage } from '../game/prepare-page';

preparePage({ sourceIds: [38001, 38002], settingsPath: 'src/settings.brann.json' }, async () => {
  const { registerGames } = await import('../game/modules');
  registerGames(38001, 38002);
});
