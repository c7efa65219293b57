export {
  FISHING_CANNON_POSITIONS,
  FISHING_WORLD_SIZE,
  fishingCannonPosition,
} from '../../../v2/src/combat/fishingGeometry';
