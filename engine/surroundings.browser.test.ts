import { test } from 'vitest';
import { expectColor, letterStage, picture } from './testing/pictures';
import { Surroundings } from './surroundings';

test('beside a scene its ground goes on in the shade', async () => {
  const stage = await letterStage();
  const surroundings = new Surroundings(stage.root);
  surroundings.lay({ x: 0, y: 0, width: 80, height: 60 }, { x: 20, y: 0, width: 40, height: 60 });
  surroundings.show(picture('rgbw'));
  const shown = { 5: '#007f00', 15: '#7f0000', 40: '#000000', 65: '#7f7f7f', 75: '#00007f' };
  for (const [x, color] of Object.entries(shown)) expectColor(stage, Number(x), 30, color);
  stage.destroy();
});
