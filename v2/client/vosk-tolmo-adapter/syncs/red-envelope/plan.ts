export {
  planWdEnvelopeDisplay,
  wdEnvelopeRateCoins,
  type WdEnvelopeDisplay,
  type WdEnvelopeInput,
} from '../../../../src/vosk/page/envelope-plan';
