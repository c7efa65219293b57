/*
 * Turns the item details into a view without a usable button in rooms that have an exchange. The
 * game fills in the panel first; the hook then disables the button, fades its label and adds a
 * notice. A call to use an item goes to the controller instead of the game's method, and does
 * nothing while there is no controller.
 */
import type { ModuleHook } from '../../vosk-page/module-hook';
import { engineOf } from '../../vosk-page/modules';
import type { EngineNode, HostedEngine } from '../../vosk-page/game-engine';
import type { HookedRoom } from './HookedRoom';

interface Backpack {
  readonly detailInfoUseBtn: { interactable: boolean; readonly node: EngineNode };
  readonly detailInfoContent: { string: string };
  readonly selectedItemID?: unknown;
}

const NOT_HERE = '此金币预算道具暂不支持兑换场，原场仍可使用';

/** Items are worth coins, and a room with an exchange plays for points: there they are only shown. */
export const backpackHook = (room: HookedRoom): ModuleHook => ({
  module: 'Backpack',
  when: room.hasExchange,
  members: {
    useItem: () => () => room.controller?.inventory('use'),
    updateDetailInfo: (own) =>
      function (this: Backpack, ...parameters: unknown[]) {
        const result = own.apply(this, parameters);
        // These changes come after the game's own method, which could otherwise undo them. The
        // notice is appended, so it relies on that method having just written the text anew.
        this.detailInfoUseBtn.interactable = false;
        greyOut(room, this.detailInfoUseBtn.node);
        if (this.selectedItemID) this.detailInfoContent.string += `\n${NOT_HERE}`;
        return result;
      },
  },
});

function greyOut({ registry }: HookedRoom, button: EngineNode): void {
  const engine = engineOf<HostedEngine>(registry);
  const label = engine && button.getChildByName('Label')?.getComponent(engine.Label);
  // White at alpha 128 of 255, about half transparent.
  if (label) label.color = new engine.Color(255, 255, 255, 128);
}
