/*
 * Draws Chinese captions as pictures and turns them into rows of one sheet.
 */
import { word } from '../art/words';
import { pictures, type Row, type Size } from '../bundle/rows';

/**
 * Width and height shared by five of the words below; the rest bring their own or use `BUTTON`.
 */
const TITLE: Size = [140, 46];
const BUTTON: Size = [220, 64];

/**
 * A key becomes the last part of a path, as in `FishingBrann_cn/30102_tx_auto`, so renaming it
 * changes what can be asked for. The `_up` and `_down` pictures of a button have the same size and
 * text and differ in colour and in the last number.
 */
const WORDS = {
  '30102_tx_setting': word(TITLE, '设置'),
  '30102_tx_creditexchange': word([155, 60], '兑换', 'gold', 0.56),
  '30102_tx_auto': word(TITLE, '自动'),
  '30102_tx_stop_auto': word(TITLE, '取消'),
  '30102_tx_lock': word(TITLE, '锁定'),
  '30102_tx_stop_lock': word(TITLE, '取消'),
  '30102_phone_tx_title_setting': word([294, 68], '设置'),
  '30102_tx_bonus': word([120, 44], '奖励'),
  '30102_tx_auto_shoot': word([560, 90], '选择自动射击的鱼'),
  '30102_tx_enter_up': word(BUTTON, '开始射击', 'white', 0.62),
  '30102_tx_enter_down': word(BUTTON, '开始射击', 'gold', 0.58),
  '30102_tx_all_up': word(BUTTON, '全选', 'white', 0.62),
  '30102_tx_all_down': word(BUTTON, '全选', 'gold', 0.58),
  '30102_tx_clear_up': word(BUTTON, '清除', 'white', 0.62),
  '30102_tx_clear_down': word(BUTTON, '清除', 'gold', 0.58),
};

/** The game's words, in a bundle of their own. */
export const WORD_ROWS: readonly Row[] = pictures('FishingBrann_cn', WORDS);
