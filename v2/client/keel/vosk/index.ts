export { KeelVoskAdapter } from './KeelVoskAdapter';
