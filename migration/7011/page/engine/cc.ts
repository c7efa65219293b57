import { fallbackFont } from '../../../../engine/index';
import * as engine from '../../../../hosted/engine';
import { modules } from '../../../../hosted/engine/module-loader';
import { showPlain as showPlainShape } from '../../../../hosted/kit/plain-shape';
import { ENGINE } from '../../../../v2/src/packages/script-ids';
import { ScratchComponent } from '../../room/specials/ScratchComponent';
import type { EngineSide, Touch } from './members';
import { toScreen } from './places';

/*
 * Our own engine's side. The scripts for packages that bring another engine have `cc-of-package.ts` in the place of this file
 * (`tools/engine-of-page.ts`).
 */

const { TOUCH_START, TOUCH_MOVE, TOUCH_END, TOUCH_CANCEL } = engine.Node.EventType;
const TOUCHES: readonly (readonly [event: string, type: Touch['type']])[] = [
  [TOUCH_START, 'start'],
  [TOUCH_MOVE, 'move'],
  [TOUCH_END, 'end'],
  [TOUCH_CANCEL, 'cancel'],
];

export const { cc, start, onTouch, showPlain, presentationNow, surround }: EngineSide = {
  cc: engine,

  async start(options) {
    // The client around the page finds the engine on the window, and can halt it.
    await modules.import(ENGINE);
    // Our package has no scripts of the game.
    engine.registerClass('ScratchComponent', ScratchComponent);
    await engine.game.init(options);
    engine.game.run();
    provideLetters();
  },

  onTouch(node, hear) {
    const listeners = TOUCHES.map(([event, type]) => {
      const listener = (touch: engine.NodeTouch) => {
        touch.stop();
        hear({ type, pointerId: touch.pointerId, point: toScreen(node, touch.point) });
      };
      return [event, listener] as const;
    });
    const { on, off } = node as engine.Node;
    for (const [event, listener] of listeners) on.call(node, event, listener);
    return () => {
      for (const [event, listener] of listeners) off.call(node, event, listener);
    };
  },

  showPlain: (pressed, words, art) => showPlainShape(pressed as engine.Node, words, art as engine.Node | undefined),

  presentationNow: () => engine.director.totalTime,

  surround(sea) {
    const isNode = sea instanceof engine.Node;
    const material = isNode ? sea.getComponentInChildren(engine.MeshRenderer)?.getMaterial() : undefined;
    engine.view.surroundings.show(isNode ? material?.picture : (sea as engine.SpriteFrame).texture);
  },
};

/** The page's own texts take the engine's letters, too, on a machine that has no Chinese. */
function provideLetters(): void {
  const provide = () => {
    document.body.style.fontFamily = fallbackFont.css('sans-serif');
  };
  provide();
  document.fonts.addEventListener('loadingdone', provide);
  // Not every browser tells of fonts that a script has loaded.
  void fallbackFont.arrived.then(provide);
}
