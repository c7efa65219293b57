/*
 * Answers the heartbeat, the clock and the login, which answerCommand lets through before its
 * scope and world checks. The login is put together from the projection: the player with his
 * wallet, the tiers with their bets, a row for each fish of the game, and what the second stage
 * adds. Only the clock has to wait for the gateway.
 */
import { sourceCredits } from '../../../../src/numeric/money';
import { fail, isRecord, requireValue, type Fields } from '../../../../src/primitives';
import type { CatalogFish } from '../../../../src/records/hall';
import { marlFishClass } from '../../../../src/mirror-marl/fish';
import { marlCatalogClass, marlFixedAwardBase } from '../features/rules';
import { message } from '../../../../src/mirror-marl/messages';
import { visual, walletUnits, type MarlProjection } from '../projection';
import type { Answer } from './answer';

const HEARTBEAT = /^[0-9]{1,20}$/;

export const heartbeat: Answer = (_, body) => {
  // The id stays text, so that 20 digits sent as text come back without rounding.
  const id = String(body.id);
  requireValue(HEARTBEAT.test(id), 'MIRROR_MARL_HEARTBEAT');
  return { messages: [message('heartbeat', { id })] };
};

export const time: Answer = async ({ gateway }) => ({
  messages: [message('time', { time: Math.floor(await gateway.now()) })],
});

/** The player, the tiers and the fish. */
export const login: Answer = (projection) => {
  const { game, world, stage2 } = projection;
  const hasAdvanced = game.tiers.some(({ id, enabled }) => id === 'advanced' && enabled);
  // Of the five switches only type 5 can be on, and only if an enabled tier has the id 'advanced'.
  const switches = [1, 2, 3, 4, 5].map((type) => ({ type, is_on: type === 5 && hasAdvanced }));
  const body = {
    code: 1,
    role: role(projection),
    reconnect: { code: 1, roomtype: 0 },
    room_info: tiers(projection),
    fish_info: game.fish.map((fish) => fishInfo(projection, fish)),
  };
  const messages = [message('login', body), message('switches', { switch: switches }), ...stage2.config()];
  // A copy, so that a receiver's changes don't reach the projection's own world.
  return { world: structuredClone(world), messages };
};

function role(projection: MarlProjection): Fields {
  const { displayId, nickname } = projection.gateway.identity;
  const units = walletUnits(projection);
  return {
    agent_id: '0',
    owner_id: '0',
    account: displayId,
    roleId: displayId,
    nickname,
    jetton: units,
    jetton_show: units,
    level: 1,
    exp: '0',
    need_exp: '0',
    top_agent_id: '0',
    current_yid: '1',
    symbol: '金币',
    current_rate: '10000',
    main_wallet: '0',
    auto_wallet: '0',
    is_new: false,
    is_wallet: false,
    left_race_price: 0,
  };
}

/**
 * The room type is the position counted from 1. join turns it back into a tier by position in
 * tiersOf, so both lists must keep the same order.
 */
const tiers = ({ game, sourceId }: MarlProjection): Fields[] =>
  game.tiers.map(({ id, minimumUnits, betUnits }, index) => ({
    room_type: index + 1,
    ante: Number(marlFixedAwardBase(sourceId, game, id) ?? 1),
    lowest: minimumUnits,
    battery: betUnits.map(sourceCredits),
  }));

function fishInfo(projection: MarlProjection, fish: CatalogFish): Fields {
  const { game, sourceId } = projection;
  const type = visual(projection, fish);
  const { symbols } = game.presentation;
  const rows: unknown[] = Array.isArray(symbols) ? symbols : [];
  const row = rows.find((symbol) => isRecord(symbol) && symbol.id === type) as Fields | undefined;
  // A fish without a symbol row, or a game whose symbols are no list, fails the whole login.
  const { speed } = row ?? fail('KEEL_MARL_SYMBOL_UNBOUND');
  // Speed and rate go out a hundredfold: a speed of 1.25 becomes 125 and a multiple of 20 becomes
  // 2000.
  return {
    fish_type: type,
    fish_class: marlCatalogClass(sourceId, game, fish) ?? marlFishClass(sourceId, type),
    fish_speed: Math.round(Number(speed) * 100),
    fish_rate: fish.multiple * 100,
    is_warning: false,
  };
}
