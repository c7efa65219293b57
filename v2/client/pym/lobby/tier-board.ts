/*
 * Builds one tier's animated board from loaded lobby art. The pictures for three slots are made
 * first, then an armature playing Idle, and each picture is hung in the slot of its own name. The
 * bets text steers the result: when it is empty, the range stays empty and the coming-soon picture
 * is shown instead. The caller owns the returned actor and has to dispose of it.
 */
import { SceneNode } from '../../../../engine/index';
import { armatureActor, dragonSlotDisplay, type PymArmatureActor } from '../art';
import { bitmapRange } from './bet-range';
import { LOBBY_SKELETON, sheetSprite, type LobbyArt } from './lobby-art';
import type { TierOf } from '../../../src/primitives/tiers';
import type { TierId } from '../../../src/records/hall';
import type { SourcePackId } from '../../../src/records/source-pack';
import type { LobbyLook } from './lobby-looks';

/** As the captions are named. */
const TITLES: Readonly<Record<TierOf<SourcePackId>, string>> = {
  beginner: 'Newbie',
  intermediate: 'Expert',
  advanced: 'Royal',
};

/** A tier's living board with its name and its bets; without bets it says that the tier is still to come. */
export function tierBoard(
  art: LobbyArt,
  look: LobbyLook,
  armature: string,
  { tier, bets }: { readonly tier: TierId; readonly bets: string },
): PymArmatureActor {
  const { factory, captions, digits } = art;
  const data = factory.getArmatureData(armature, LOBBY_SKELETON);
  if (!data?.animationNames.includes('Idle')) throw new Error(`缺少原版选场动画：${armature}`);
  // Made ahead of the actor, so a frame missing from the captions throws while there is no board
  // to release.
  const shown = {
    MSG: sheetSprite(captions, `Lobby_${TITLES[tier]}_Board_FNT_cn_png`),
    FNT: bitmapRange(bets, digits, look.range),
    ComingSoon_MSG: bets ? new SceneNode() : sheetSprite(captions, 'Lobby_Coming_cn_png'),
  };
  const board = armatureActor(factory, LOBBY_SKELETON, armature, 'Idle');
  board.node.name = `PymLobbyArmature:${armature}`;
  board.node.input = 'off';
  for (const [name, node] of Object.entries(shown)) {
    const slot = board.armature.getSlot(name);
    if (!slot) {
      // Nobody else holds the half-built board yet, so it is released before the throw.
      board.dispose();
      throw new Error(`缺少原版选场插槽：${name}`);
    }
    dragonSlotDisplay(slot, node);
  }
  // Zero time applies the pose without moving the animation on.
  board.armature.advanceTime(0);
  return board;
}
