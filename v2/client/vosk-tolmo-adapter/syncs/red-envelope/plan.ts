export {
  planWdEnvelopeDisplay,
  wdEnvelopeRateCoins,
  type WdEnvelopeDisplay,
} from '../../../../src/vosk/page/envelope-plan';
