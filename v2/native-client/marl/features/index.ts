import type { MarlPresenters } from '../room/joins';
import { prepareMarlAutoFishPanel } from './auto-fish/MarlAutoFishPanel';
import { prepareMarlCatchCoins } from './coins/MarlCatchCoins';
import { prepareMarlSeatCoinStack } from './coins/MarlSeatCoinStack';
import { prepareMarl5004TanabataFeedback } from './festival/Marl5004TanabataFeedback';
import { prepareMarlTanabataHud } from './festival/MarlTanabataHud';
import { drawMarlLaser5004Beam } from './laser/beam';
import { prepareMarl5004CannonArt } from './laser/cannon-skins';
import { prepareMarlLaser5004Aim } from './laser/MarlLaser5004Aim';
import { prepareMarlLaser5004Button } from './laser/MarlLaser5004Button';
import { prepareMarlLaser5004Profit } from './laser/MarlLaser5004Profit';
import { prepareMarlBattleMenu } from './menu/battle-menu';
import { prepareMarl5009ModeHud } from './modes/mode-hud';
import { prepareMarl5009ProfitAdd } from './modes/Marl5009ProfitAdd';
import { prepareMarl5009CatchAll } from './rewards/catch-all';
import { prepareMarl5009LuckyCoin } from './rewards/Marl5009LuckyCoin';
import { marl5009SettlementPulse, prepareMarl5009Settlement } from './rewards/Marl5009Settlement';
import { prepareMarl5009Stage2Notices } from './rewards/Marl5009Stage2Notices';
import { MarlStage2Native } from './stage2/MarlStage2Native';
import { marlWeaponBombPoints } from './weapons/bomb-points';
import { prepareMarlWeaponArt } from './weapons/MarlWeaponArt';
import { prepareMarlWeaponReady } from './weapons/weapon-ready';

/** All that a room shows besides fish, shots and seats. */
export const marlPresenters: MarlPresenters = {
  prepareMarlBattleMenu,
  prepareMarlCatchCoins,
  prepareMarlSeatCoinStack,
  prepareMarlAutoFishPanel,
  prepareMarlTanabataHud,
  prepareMarl5004TanabataFeedback,
  prepareMarl5004CannonArt,
  prepareMarlLaser5004Button,
  prepareMarlLaser5004Aim,
  prepareMarlLaser5004Profit,
  drawMarlLaser5004Beam,
  prepareMarlWeaponArt,
  prepareMarlWeaponReady,
  marlWeaponBombPoints,
  prepareMarl5009CatchAll,
  prepareMarl5009ModeHud,
  prepareMarl5009Settlement,
  prepareMarl5009LuckyCoin,
  prepareMarl5009ProfitAdd,
  prepareMarl5009Stage2Notices,
  marl5009SettlementPulse,
  MarlStage2Native,
};
