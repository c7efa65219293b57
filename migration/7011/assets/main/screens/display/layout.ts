/* Ties nodes of the views to the canvas and to the camera of the sea. */
import { Component, find, Widget } from '../../../../../../hosted/engine';
import { script } from '../../../../../../hosted/engine/script';
import { AdaptiveViewport, CanvasUtil } from '../../util/CanvasUtil';

/** Its node keeps to the canvas, and not to what it lies in. */
export class SetWidgetTargetIsCanvasComponent extends Component {
  override onLoad(): void {
    const widget = this.getComponent(Widget);
    if (!widget) return;
    widget.target = find('Canvas');
    if (widget.enabledInHierarchy) widget.updateAlignment();
  }
}

export class Stage3DLayerComponent extends Component {
  override onLoad(): void {
    CanvasUtil.checkCamera();
  }

  override start(): void {
    const view = find('Canvas/Scenes/BattleView');
    if (view) AdaptiveViewport.register(view);
  }

  override onDestroy(): void {
    CanvasUtil.cleanCamera();
  }
}

/** Its node follows the window. */
export class ResetContentSizeComponent extends Component {
  override onLoad(): void {
    AdaptiveViewport.register(this.node);
  }
}

script('Layout', { SetWidgetTargetIsCanvasComponent, Stage3DLayerComponent, ResetContentSizeComponent });
