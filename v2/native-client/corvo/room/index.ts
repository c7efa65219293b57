export { prepareNativeCorvo } from './CorvoNativeRoom';
