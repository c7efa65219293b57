/*
 * Shows one number, a seat's bet, on a plate that repaints completely whenever it changes. The
 * constructor and `setPower` store the number and call `refresh`, which asks `fishingPowerLayout`
 * for text and glyphs and draws them over the plate. Call `refresh` again after art has loaded, as
 * nothing here waits for it.
 */
import { assets, Label, SceneNode } from '../../../../engine';
import { drawGlyphs, fallbackSize } from './glyphs';
import { FISHING_POWER_ART, fishingPowerLayout, fishingPowerText, type PowerLayoutOptions } from './FishingPowerLayout';

export { FISHING_POWER_ART, FISHING_POWER_ASSETS, fishingPowerLayout, fishingPowerText } from './FishingPowerLayout';

export interface PowerDisplayOptions extends PowerLayoutOptions {
  x?: number;
  y?: number;
  /**
   * Only the first value, 1 if left out; later ones come through `setPower`.
   */
  power?: number;
}

/** A seat's bet on a small plate: in drawn digits, or in plain letters where they can't show it. */
export class FishingPowerDisplay {
  readonly root: SceneNode;
  private readonly fallback: Label;
  private power: number;

  constructor(
    parent: SceneNode,
    private readonly options: PowerDisplayOptions = {},
  ) {
    const { x = 0, y = 0, width = 106, height = 38, power = 1 } = options;
    this.power = power;
    fishingPowerLayout(power, options); // refuses impossible sizes before anything is added
    this.root = new SceneNode('fishing-power-display').at(x, y).size(width, height);
    this.root.input = 'off';
    this.fallback = new Label('', {
      name: 'fishing-power-readable-fallback',
      font: 'Arial',
      bold: true,
      color: '#fff2b0',
      outline: { color: '#17496c', width: 1 },
      align: 'center',
      valign: 'middle',
      width,
      height,
    });
    this.fallback.input = 'off';
    this.root.add(this.fallback);
    parent.add(this.root);
    this.refresh();
  }

  get text(): string {
    // Worked out from the stored number, so it is right even while no art is loaded.
    return fishingPowerText(this.power, this.options.prefix);
  }

  setPower(power: number): void {
    this.power = power;
    this.refresh();
  }

  /** Paints with what art has been loaded by now. */
  refresh(): void {
    const { root, fallback, options } = this;
    // Lets a late `setPower` or `refresh` after `dispose` pass without painting.
    if (root.destroyed) return;
    const { width, height } = root;
    const { plate, digits } = FISHING_POWER_ART;
    const board = assets.texture(plate);
    root.draw.clear();
    if (board) root.draw.image(board, 0, 0, width, height);
    else root.draw.rect(0, 0, width, height, { fill: '#063d5b', line: '#7da7b4' });

    const { text, glyphs } = fishingPowerLayout(this.power, options);
    const picture = assets.texture(digits);
    // The label also covers a number for which the layout returns no glyphs, even with the picture
    // loaded.
    fallback.visible = !picture || glyphs.length === 0;
    fallback.text = text;
    // Leaves 5 free at each side and 2 above and below: 96 by 34 on the standard plate.
    fallback.restyle({ size: fallbackSize(text, options.fontSize ?? 32, width - 10, height - 4) });
    if (picture) drawGlyphs(root.draw, picture, glyphs);
  }

  dispose(): void {
    this.root.destroy();
  }
}
