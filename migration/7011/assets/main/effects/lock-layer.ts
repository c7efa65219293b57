/*
 * Makes component classes that cover the canvas with a button, which the owner switches on to lock
 * the screen. The owner is passed as a function that is called on load and on destroy, so it
 * needn't exist when the class is made.
 */
import { Button, Component, UITransform } from '../../../../../hosted/engine';
import { CanvasUtil } from '../util/CanvasUtil';

export interface LockLayer extends Component {
  setLockButtonEnabled(isOn: boolean): void;
}

interface Owner {
  setLockLayer(layer: LockLayer): void;
  onLockLayerDestroy(layer: LockLayer): void;
}

/** The component of a layer that takes all touches while its owner wants the screen for himself. */
export const lockLayerOf = (owner: () => Owner) =>
  class extends Component implements LockLayer {
    private lockButton: Button | undefined;

    override onLoad(): void {
      const { width, height } = CanvasUtil.getCanvasUITransform();
      (this.node.getComponent(UITransform) ?? this.node.addComponent(UITransform)).setContentSize(width, height);
      this.lockButton = this.node.addComponent(Button);
      // Starts switched off, before the owner gets the layer and can lock it.
      this.lockButton.enabled = false;
      owner().setLockLayer(this);
    }

    setLockButtonEnabled(isOn: boolean): void {
      // Does nothing before loading or after destruction, when there is no button.
      if (this.lockButton) this.lockButton.enabled = isOn;
    }

    override onDestroy(): void {
      this.lockButton = undefined;
      owner().onLockLayerDestroy(this);
    }
  };
