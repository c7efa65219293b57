import { ENGINE } from '../../../../v2/src/packages/script-ids';
import { Fingers } from './Fingers';
import { FrameTime } from './FrameTime';
import type { Engine, EngineSide } from './members';

/** As a real package's page has it. */
interface PackagePage {
  readonly System: { import(id: string): Promise<unknown> };
  /** The client around the page halts the engine by this name. */
  cc?: Engine;
}

const page = globalThis as unknown as PackagePage;

/** The side of an engine that comes with a package: it is asked for nothing that `members.ts` doesn't list. */
const engine = (page.cc ??= (await page.System.import(ENGINE)) as Engine);
const fingers = new Fingers(engine);
const frames = new FrameTime();

export const { cc, start, onTouch, showPlain, presentationNow, surround }: EngineSide = {
  cc: engine,
  async start(options) {
    await engine.game.init(options);
    engine.game.run();
    engine.director.on(engine.Director.EVENT_AFTER_UPDATE, () => frames.count(performance.now()));
  },
  onTouch: fingers.onTouch,
  /** Such engines load no art without its pictures. */
  showPlain() {},
  presentationNow: () => frames.total,
  surround() {},
};
