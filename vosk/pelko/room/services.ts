import { Camera, find, Vec3, type Node } from '../../../hosted/engine';
import type { Fields } from '../../../v2/src/primitives';
import type { Point3 } from '../../../v2/client/vosk-pelko-adapter/hosted/engine';

/*
 * The game's way to its server, and other things that the page around it takes over or asks for by their names.
 */

/** The page answers in its place. */
export class FishGameConnectBase {
  async prepareBeforeConnect(): Promise<Fields> {
    return {};
  }
  connect(): void {}
  sendServer(_route: string, _data?: Fields): unknown {
    return undefined;
  }
}

/** Messages are told as they come. */
export class Fish1ConnectStrategy {
  strategyConnectDataFromRoutes(type: string, sendObject: object): { type: string; sendObject: object } {
    return { type, sendObject };
  }
}

/** What the game shows of its player. */
export class TolmoGameSetting {
  static UserID = 0;
  static Credit = 0;
  static Balance = 0;
}

export const GameUtils = {
  /** Where a camera sees a point of the scene, in the space of a node that lies over it. */
  conver3dposTo2dpos(anchor: Node, _uiCamera: string, mainCamera: string, point: Point3): Vec3 {
    const camera = find(mainCamera)!.getComponent(Camera)!;
    return camera.convertToUINode(new Vec3(point.x, point.y, point.z), anchor);
  },
};

export const FishRotationState = { normalRotation: 0, horizontalRotation: 1, noRotation: 2 } as const;

/** How the game's systems ask the one that has the fish. */
export const GameViewMediatorUser = { FishView: 'FishView' } as const;
export const GameViewMediatorUserDataKey = {
  Fish_getFishById: 'Fish_getFishById',
  Fish_hitFishAniComplete: 'Fish_hitFishAniComplete',
  Fish_removeSinglePathUnitByFishId: 'Fish_removeSinglePathUnitByFishId',
  Fish_removeFishById: 'Fish_removeFishById',
} as const;

export const AniEffectTypeMap = { ANI_showPayoffMoneyAndDigits: 3 } as const;
export const AniEffectID = { ANI_Money: 1, ANI_JumpDigits: 2 } as const;
