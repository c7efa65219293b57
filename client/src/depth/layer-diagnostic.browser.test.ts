/*
 * Presses the buttons of the layer panel and checks which groups are hidden afterwards. `mount`
 * sets the flag, loads the modules, builds a stage with one node for each name and hands back ways
 * to press and to read. What is hidden is told as one string, in the order of the names, with
 * depth and coins last.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { type Label, SceneNode, type Stage } from '../../../engine/index';
import { stageIn } from '../ui/testStage';

let stage: Stage;

afterEach(() => {
  stage.destroy();
  vi.unstubAllGlobals();
});

const NAMES = ['world', 'backdrop', 'effect', 'hud', 'reward', 'overlay', 'ownerOverlay'] as const;

/** The panel as a build made for it has it. */
async function mount(failure?: string) {
  // Must come before the imports below. A static import would load the modules before the flag is
  // there.
  vi.stubGlobal('TIDEWYN_7011_LAYER_DIAGNOSTIC', true);
  const { mountM7011LayerDiagnostic } = await import('./layer-diagnostic');
  const { m7011DepthOutputShown, m7011LayerShown } = await import('./layers');
  stage = await stageIn(1564, 640);
  const layers = Object.fromEntries(NAMES.map((name) => [name, stage.root.add(new SceneNode(name))]));
  mountM7011LayerDiagnostic(
    stage.root,
    layers as never,
    () => failure === undefined,
    () => failure ?? '',
  );
  const panel = stage.root.child('M7011LayerDiagnostic');
  return {
    panel,
    status: () => (panel!.children[0] as Label).text,
    /** Presses a button and tells what is hidden then. */
    press(label: string): string {
      panel!.child(label)!.click();
      const hidden: string[] = NAMES.filter((name) => !layers[name]!.visible);
      if (!m7011DepthOutputShown()) hidden.push('depth');
      if (!m7011LayerShown('coins')) hidden.push('coins');
      return hidden.join(' ');
    },
  };
}

test('each button hides one group, and the panel stays', async () => {
  const { panel, press, status } = await mount();
  const inRoom = vi.fn();
  stage.root.on('click', inRoom);
  expect(press('关全部3D')).toBe('world backdrop depth');
  // Only the effect is hidden now: a button replaces the choice before it and doesn't add to it.
  expect(press('关局部2D')).toBe('effect');
  expect(press('关全部画面')).toBe(`${NAMES.join(' ')} depth`);
  expect(panel!.visible).toBe(true);
  expect(press('关3D金币')).toBe('coins');
  expect(status()).toContain('关3D金币');
  expect(press('全部恢复')).toBe('');
  // The panel hangs under the root, yet none of the clicks on it may reach the room.
  expect(inRoom).not.toHaveBeenCalled();
});

test('the panel says why there is no depth pass', async () => {
  const { status } = await mount('缺少 WebGL2');
  expect(status()).toBe('深度渲染未启用：缺少 WebGL2；3D 细分不可靠');
});
