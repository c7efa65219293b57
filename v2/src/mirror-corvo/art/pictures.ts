import { id, path } from './asset';

const numbered = (stem: string, count: number) => Array.from({ length: count }, (_, i) => path(`${stem}${i + 1}`));
const button = (...[normal, pressed, disabled]: readonly [string, string, string]) =>
  [id(normal), id(pressed), id(disabled)] as const;
const gun = (name: string) => path(`fishing/image/gun_${name}`);

/** Backgrounds 1 to 4. */
export const CORVO_BACKGROUNDS = numbered('fishing/image/scenes_img_00', 4);

/** Pictures of the room's controls and plates. */
export const CORVO_HUD_FRAMES = {
  roomPlate: id('aeygc2hjJGOYIBrxf6ynlp'),
  /** One a tier, in the tiers' order. */
  tierNames: numbered('language/cn/fishing/image/base_text_00', 3),
  connection: path('lobby/image/base_img_005'),
  /** Marks an empty seat. */
  waiting: path('language/cn/fishing/image/info_text_001'),
  bet: gun('img_001'),
  plus: gun('btn_001'),
  plusPressed: gun('btn_002'),
  plusDisabled: gun('btn_003'),
  minus: gun('btn_004'),
  minusPressed: gun('btn_005'),
  minusDisabled: gun('btn_006'),
  menu: id('24wcZZJotN9ZevBRElF8S2'),
  system: {
    backdrop: id('6e0d1169-aa0f-400c-adea-61e370d426c1'),
    shade: id('ce47d7a5-64ce-4a0c-8192-569e23a6eeda'),
    /** Normal, pressed, disabled: the same of each button. */
    info: button(
      'f8682a98-ef24-4a07-bdc0-412e5393db58',
      '7f409acb-1db7-4f9c-b21b-8d7e1c6fd6cc',
      'ab846373-aa4d-4cd7-beab-e41c63c61e09',
    ),
    home: button(
      'e77d14bc-b621-4f98-9324-148a9980b035',
      '1a2a740f-e79d-4ca1-ac91-e018a3cfe500',
      'beb90d7d-4be0-46b9-b29a-b995c95ce233',
    ),
  },
  /** Plates of the free shots beside the left and the right seats. */
  gauss: { left: id('ddEhkTZHRAfogilnsf/t32'), right: id('781GcMPpRHp5EUxzO18Vnl') },
} as const;

export const CORVO_HUD_FONTS = {
  numbers: id('dcutPkBllGuaiMl2vSv+Qa'),
  gaussCount: id('82EjRxKBJGdK1XPPGAdVr9'),
} as const;

/** What the lion, the bear and the whale show. */
export const CORVO_SCOPE_ART = {
  /** A whole image. */
  whaleTrail: id('0b27c90a-c361-4085-871b-7dd372e52afb'),
  whaleMarker: id('b1e94efc-3265-4d50-b6d0-6ce8ddd90c3c'),
  fonts: {
    whaleNumber: id('4daed591-3ee1-456c-8fee-b5d1d5c06abf'),
    ownNumber: id('56d074bf-6868-47c1-8262-5af198825c94'),
    peerNumber: id('81d75baa-86a1-4387-9161-d27f3f7cb205'),
    /** Also writes "x". */
    multiple: id('b62a93bf-27f2-4f00-a8e2-8dbd37b191f8'),
  },
} as const;
