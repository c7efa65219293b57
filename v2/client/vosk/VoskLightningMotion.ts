export { moveVoskLightning, type Bounce } from '../../src/vosk/lightning-motion';
