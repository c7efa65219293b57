import type * as engine from '../hosted/engine';
import type { LobbyEngine } from '../v2/client/vosk-lobby-renderer/engine';
import type * as pelko from '../v2/client/vosk-pelko-adapter/hosted/engine';
import type { HostedEngine } from '../v2/client/vosk-page/game-engine';

type Engine = typeof engine;
type Fits<Description, Real extends Description> = Real;

/**
 * The pages around the games describe as much of the engine as they touch, which is all that their tests have to put in its
 * place. Here the compiler holds those descriptions against the engine itself.
 */
export type Checked = [
  Fits<HostedEngine, Engine>,
  Fits<LobbyEngine, Engine>,
  Fits<pelko.PelkoEngine, Engine>,
  Fits<pelko.SolidNode, engine.Node>,
  Fits<pelko.TouchEvent, engine.NodeTouch>,
  Fits<pelko.AnimationComponent, engine.Animation>,
  Fits<pelko.SpriteFrame, engine.SpriteFrame>,
];
