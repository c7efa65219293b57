/*
 * Adds two moving things to the laser's button: a looping light while the laser is ready, and a
 * speech bubble with sparks when it is still charging. Preparing loads the art, writes the tip
 * into its bubble and hangs both on a button that the caller owns. After that setReady and
 * showChargingTip note start times, and draw poses everything by its age and clears away what has
 * run out. A light and a tip have separate times, so becoming ready does not cut short a tip on
 * show.
 */
import type { ParticleBurst } from '../../../../../client/src/particles/ParticleBurst';
import { Label, type SceneNode } from '../../../../../engine/index';
import { LASER_BUTTON } from '../../../../src/mirror-marl/art/laser';
import { fail } from '../../../../src/primitives';
import type { ServerMs } from '../../../../src/records/authority';
import type { MarlVexaArt } from '../../art/MarlVexaArt';
import type { MarlVexaClip } from '../../art/MarlVexaClip';
import type { DrawSlice } from '../../art/sprites';
import { drawCoins, MarlCoinParticles } from '../../particles/coins';
import { NOTICES } from '../../texts';
import { radians } from '../motion';
import { fitted } from '../nodes';

/**
 * How long a tip shows, and also how long further requests for one are ignored.
 */
const TIP_MS = 3000;
/** The sparks begin with the second of their rhythm. */
const SPARK_INTERVAL = 1000 / 6;

const SPARKS = {
  emitterType: 0,
  maxParticles: 30,
  duration: 1.5,
  emissionRate: 6,
  particleLifespan: 1,
  particleLifespanVariance: 0.1,
  angle: 90,
  angleVariance: 36.7,
  speed: 60,
  startParticleSize: 10,
  finishParticleSize: -1,
  sourcePositionVariancex: 26.6,
  sourcePositionVariancey: 20,
  startColorRed: 1,
  startColorGreen: 1,
  startColorBlue: 1,
  startColorAlpha: 1,
  finishColorRed: 0,
  finishColorGreen: 0,
  finishColorBlue: 0,
  finishColorAlpha: 1,
  blendFuncSource: 770,
  blendFuncDestination: 1,
};

export async function prepareMarlLaser5004Button(art: MarlVexaArt, button: SceneNode): Promise<MarlLaser5004Button> {
  const [ready, ground, sparks] = await Promise.all([
    art.sprite(LASER_BUTTON.ready),
    art.prepareSlice(LASER_BUTTON.tipGround),
    readSparks(art),
  ]);
  // Nodes are listed as they come to be, so that a failure in a later step destroys those that
  // exist by then.
  const made = [ready];
  try {
    const bubble = await art.prefabNode(LASER_BUTTON.tipPrefab, LASER_BUTTON.tipNode);
    made.push(bubble);
    const sparkNode = fillBubble(bubble, ground);
    const prompt = await art.originalTransformClip(LASER_BUTTON.readyClip, fitted(ready, { width: 100, height: 100 }));
    made.push(prompt.node);
    const tip = await art.originalTransformClip(LASER_BUTTON.tipClip, bubble);
    return new MarlLaser5004Button(button, prompt, tip, sparkNode, sparks);
  } catch (error) {
    for (const node of made) node.destroy();
    throw error;
  }
}

/** The button does without them. */
async function readSparks(art: MarlVexaArt): Promise<MarlCoinParticles | undefined> {
  // A failure here is logged and becomes undefined. If it were thrown, the Promise.all above would
  // reject and there would be no button art at all.
  try {
    const texture = await art.sourceTexture(LASER_BUTTON.spark);
    return new MarlCoinParticles({ texture, params: SPARKS }, 'marl5004-laser-charging');
  } catch (error) {
    console.warn('[tidewyn] marl5004 laser charging particle skipped', error);
    return undefined;
  }
}

/** Writes the tip into the bubble. Gives back where its sparks fly. */
function fillBubble(bubble: SceneNode, drawGround: DrawSlice): SceneNode {
  const [ground, words] = [bubble.child('Bg'), bubble.child('tipLabel')];
  const sparks = ground?.child('tipParticle');
  if (!ground || !words || !sparks) return fail('MARL5004_NATIVE_LASER_CHARGING_PREFAB');
  const outline = { color: '#000000', width: 0.5 };
  const text = new Label(NOTICES.laserCharges, { size: 20, color: '#ffffff', valign: 'middle', height: 28, outline });
  text.input = 'off';
  // Half the label's height of 28, which centres the line on the origin of `words`.
  words.add(text).at(0, -14);
  // It leans to the right.
  words.setMatrix({ ...words.matrix, c: -Math.tan(radians(7)) });
  ground.draw.clear();
  // The ground is drawn to fit the text, so the label has to exist first, and the old drawing has
  // to be cleared. A text 200 wide gets a ground of 210, which the scale below widens to 231.
  drawGround(ground, 0, -99, text.textWidth + 10, 99);
  ground.scale(1.1, 1);
  return sparks;
}

/** What moves on the button of the laser: a light while it is ready, and a tip for who presses it too early. */
export class MarlLaser5004Button {
  /**
   * Undefined means not ready; otherwise it is the moment from which the light's loop is counted.
   */
  private readyAt: ServerMs | undefined;
  private tipAt: ServerMs | undefined;
  private burst: ParticleBurst | undefined;

  constructor(
    button: SceneNode,
    private readonly prompt: MarlVexaClip,
    private readonly tip: MarlVexaClip,
    private readonly sparkNode: SceneNode,
    private readonly sparks: MarlCoinParticles | undefined,
  ) {
    prompt.node.name = 'promptNode';
    tip.node.name = 'LaserChargingTip';
    button.add(prompt.node).at(-1, -2).visible = false;
    button.add(tip.node).at(-30, -20).visible = false;
    tip.node.z = 99;
  }

  setReady(ready: boolean, at: ServerMs): void {
    // Being told again that it is ready keeps the first moment, so the loop doesn't jump back to
    // its start. Not ready forgets it.
    this.readyAt = ready ? (this.readyAt ?? at) : undefined;
    this.prompt.node.visible = ready;
    this.drawPrompt(at);
  }

  private drawPrompt(at: ServerMs): void {
    if (this.readyAt !== undefined) this.prompt.draw(at - this.readyAt, true);
  }

  showChargingTip(at: ServerMs): void {
    // With a tip from 1000, a press at 3500 is ignored and one at 4000 begins a new tip.
    if (this.readyAt !== undefined || (this.tipAt !== undefined && at - this.tipAt < TIP_MS)) return;
    // The old tip may have run out with no draw since, and then its burst is still there.
    this.endBurst();
    this.tipAt = at;
    this.tip.node.visible = true;
    this.burst = this.sparks?.burst();
    if (this.burst) this.sparkNode.add(this.burst.node);
    this.draw(at);
  }

  draw(at: ServerMs): void {
    this.drawPrompt(at);
    if (this.tipAt === undefined) return;
    // A time before the tip's start counts as its first moment.
    const age = Math.max(0, at - this.tipAt);
    if (age >= TIP_MS) {
      this.tip.node.visible = false;
      this.tipAt = undefined;
      this.endBurst();
      return;
    }
    this.tip.draw(age);
    // The sparks' clock starts a sixth of a second after the tip's. Until then, or with no burst,
    // only the bubble moves.
    const sparkAge = age - SPARK_INTERVAL;
    if (!this.burst || sparkAge < 0) return;
    // Sparks may end before the tip does; they are then destroyed while the bubble stays.
    if (sparkAge <= this.burst.expiry) drawCoins(this.burst, sparkAge);
    else this.endBurst();
  }

  private endBurst(): void {
    // May be called with no burst, and twice in a row, since the field is emptied each time.
    this.burst?.node.destroy();
    this.burst = undefined;
  }

  dispose(): void {
    this.endBurst();
    this.prompt.node.destroy();
    this.tip.node.destroy();
  }
}
