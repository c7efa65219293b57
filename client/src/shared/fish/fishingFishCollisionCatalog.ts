/** The fish bodies that the battle's geometry measures with: drawing and aiming agree because the table is one. */
export { FISHING_FISH_COLLISION_CATALOG as FISHING_FISH_COLLISION_CATALOG2 } from '../../../../v2/src/combat/fishingFishCollisionCatalog';
