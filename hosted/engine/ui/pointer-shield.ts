import { Component } from '../node/component';

/** Keeps the pointer from all that lies below the node. */
export class PointerShield extends Component {
  override onEnable(): void {
    this.node.input.hold();
  }

  override onDisable(): void {
    this.node.input.release();
  }
}
