import { Component, tween, type Label, type sp } from '../../../../../hosted/engine';
import { setBox } from '../../../../../hosted/kit/nodes';
import { CORVO_SCOPE_ART } from '../../../../../v2/src/mirror-corvo/art';
import type { Point } from '../../../../../v2/src/records/geometry';
import { addSpine, playSpine, queueSpine } from '../art/spine';
import { playSound } from '../data/AudioProxy';
import { money } from '../data/ConfigProxy';
import { addNumber } from '../hud/numbers';
import type { PlayerComponent } from '../seats/PlayerComponent';

/** Where the medal and its amount stand beside the cannon, towards the middle of the pond. */
const MEDAL: Point = { x: 64, y: -8.595 };
const AMOUNT: Point = { x: 205, y: 68 };

/** How far its picture reaches from there: back to the cannon, and towards the middle. */
const ART = { back: 10, inward: 233, upward: 109 };

/** Stands beside a player with a won weapon and adds up what it brings. */
export class MedalGComponent extends Component {
  player!: PlayerComponent;
  /** Which fish has brought the weapon. */
  data = { symbolType: 0, points: 0 };
  winTxt!: Label;
  /** What is to happen once it has gone. */
  _callBack: (() => void) | null = null;
  private spine!: sp.Skeleton;

  override onLoad(): void {
    this.spine = addSpine(this.node, 'medalG');
    this.winTxt = addNumber(this.node.parent!, CORVO_SCOPE_ART.fonts.ownNumber, { x: 0, y: 0 }, 256);
    this.winTxt.node.setScale(0.5, 0.5);
    this._setPosition();
    playSpine(this.spine, 'open');
    queueSpine(this.spine, 'running', true);
    if (this.player.isUser) playSound(32);
    this.add(0);
  }

  _setPosition(): void {
    const { fortPlace, location } = this.player;
    const inward = fortPlace.x < 480 ? 1 : -1;
    const upward = location < 2 ? 1 : -1;
    const at = ({ x, y }: Point) => [fortPlace.x + x * inward, fortPlace.y + y * upward] as const;
    this.node.setPosition(...at(MEDAL));
    const [width, height] = [ART.back + ART.inward, ART.back + ART.upward];
    const anchor = {
      x: (inward > 0 ? ART.back : ART.inward) / width,
      y: (upward > 0 ? ART.back : ART.upward) / height,
    };
    setBox(this.node, [width, height], anchor);
    this.spine.node.setScale(-inward, upward);
    this.winTxt.node.setPosition(...at(AMOUNT));
  }

  add(points: number): void {
    this.data.points += points;
    this.winTxt.string = money(this.data.points);
  }

  close(over: () => void): void {
    this._callBack = over;
    const size = (scale: number) => ({ scale: { x: scale, y: scale } });
    tween(this.winTxt.node).to(0.3, size(0.9)).to(0.2, size(0.45)).to(0.1, size(0.5)).start();
    this.scheduleOnce(() => {
      this.winTxt.node.active = false;
      const seconds = playSpine(this.spine, 'close');
      this.scheduleOnce(() => {
        over();
        this.node.destroy();
      }, seconds);
    }, 1.1);
  }

  override onDestroy(): void {
    this.winTxt.node.destroy();
  }
}
