/*
 * Hands coin commands on to playBurst. One passes its burst unchanged, the other first replaces
 * the table entry with the one for the clip's level. The script call at the end registers a lock
 * layer that is tied to FeatureProxy.
 */
import { script } from '../../../../../../hosted/engine/script';
import { FeatureProxy } from '../../battle/feature/FeatureProxy';
import { commandOf } from '../../framework/mvc';
import { Coin3DTableEnum } from '../../tables/records';
import { playBurst } from '../coins';
import type { CoinBurst } from '../events';
import { lockLayerOf } from '../lock-layer';

/**
 * Any level that isn't listed takes BazookaClipLV3: level 2 finds its own entry, while 3, 7 or a
 * missing level, which counts as 0, fall through.
 */
const CLIPS: Readonly<Record<number, number>> = {
  1: Coin3DTableEnum.BazookaClipLV1,
  2: Coin3DTableEnum.BazookaClipLV2,
};

interface ClipBurst extends CoinBurst {
  readonly extra: CoinBurst['extra'] & { readonly level?: number };
}

/** All from one point to the winner's cannon. */
export const WEAPON_COIN_COMMANDS = [
  commandOf('BazookaGunFXCoin3DCommand', (burst: CoinBurst) => playBurst(burst)),
  commandOf('BazookaClipFXCoin3DCommand', (burst: ClipBurst) =>
    playBurst({ ...burst, tableEntityID: CLIPS[burst.extra.level ?? 0] ?? Coin3DTableEnum.BazookaClipLV3 }),
  ),
];

/** While the player's cannon is changed for the bazooka, or back. */
class BazookaLockLayerComponent extends lockLayerOf(() => FeatureProxy.getInstance()) {}

script('BazookaLockLayer', { BazookaLockLayerComponent });
