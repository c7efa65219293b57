/*
 * Checks that the packages of 7001, 7003 and 7004 hold the skeletons, animations and digits that
 * their weapons name. For each weapon the tables of the client tell what is wanted, and OpenedPack
 * answers with what it lacks.
 */
import { beforeAll, expect, test } from 'vitest';
import { makeContent } from '../../content/main';
import { OpenedPack } from '../../content/packs/opened';
import { pymNativeSpecialCannon } from '../../v2/client/pym/weapons/PymNativeSpecialCannon';
import { PYM_PAID_CANNON_SOURCE } from '../../v2/client/pym/weapons/PymPaidCannonSource';
import { fixedWeapon, pymImportedWeapon } from '../../v2/client/pym/weapons/PymWeaponPresentation';
import { isPymFree, isPymPaid, pymWeaponTypes } from '../../v2/src/pym/weapons';

beforeAll(() => makeContent('packs'), 600_000);

test.each([7001, 7003, 7004] as const)('the package of %i has the art of all its weapons', (id) => {
  const pack = new OpenedPack(id);
  const missing = pymWeaponTypes(id).flatMap((type) => {
    // Types that are neither free nor paid in this game are passed over, so their art isn't
    // demanded.
    if (!isPymFree(id, type) && !isPymPaid(id, type)) return [];
    const { fort, body } = pymNativeSpecialCannon(id, type)!;
    // Not every weapon has a fixed shot, an imported look or a button. What is absent becomes
    // undefined here, and its check below adds nothing.
    const [dragonBonesName, armatureName] = fixedWeapon(id, type)?.shot ?? [];
    const { projectile, bullet, effects, count } = pymImportedWeapon(id, type) ?? {};
    const button = PYM_PAID_CANNON_SOURCE.get(id)!.buttons.find(
      ({ button: { bulletTypeID } }) => bulletTypeID === type,
    );
    return [
      ...pack.missing(body, [fort.idleLabelName, fort.fireLabelName, fort.inLabelName]),
      ...(dragonBonesName ? pack.missing({ dragonBonesName, armatureName: armatureName! }) : []),
      ...(projectile ? pack.missing(projectile, [bullet!.moveLabelName]) : []),
      ...[...(effects?.values() ?? [])].flat().flatMap(({ db, fx }) => pack.missing(db, [fx.animationName ?? 'null'])),
      ...(count
        ? [...pack.missing(count.db, ['In', 'Idle', 'Out']), ...pack.missingGlyphs(count.font.name!, '0123456789')]
        : []),
      ...(button ? pack.missing(button.body, ['Idle', 'On']) : []),
    ];
  });
  // The gaps of all the weapons are in one list, so one failure shows them together.
  expect(missing).toEqual([]);
});
