import { BoxCollider, Color, MeshRenderer, Node, Vec3 } from '../../../../../../hosted/engine';
import { followExtras } from '../../effects/sea/extras';
import type { BulletTableData } from '../../tables/records/bullets';
import { tables } from '../../tables/TableProxy';
import { TolmoUtil } from '../../util/TolmoUtil';
import { BulletComponent } from './BulletComponent';

/** So high that it meets all that swims below it or above it. */
const BOX_HEIGHT = 2000;
const FAINT = new Color(255, 255, 255, 130);

/** A box with the bullet's looks as its only child. Nothing where its prefab isn't loaded. */
export function makeBullet(row: BulletTableData, layer: number): Node | undefined {
  const prefab = tables().getPrefabTableData(row.bulletResID);
  const body = prefab && TolmoUtil.createPrefabNode(prefab.prefabName, layer);
  if (!body) return undefined;
  const node = new Node(row.enumName);
  node.layer = layer;
  node.active = false;
  body.active = true;
  node.addChild(body);
  node.addComponent(BulletComponent);
  const box = node.addComponent(BoxCollider);
  box.size = new Vec3(row.collisionRectangleWidth, BOX_HEIGHT, row.collisionRectangleHeight);
  box.isTrigger = true;
  return node;
}

/** The player tells his own shots from others'. */
export function dressBullet({ children: [looks] }: Node, isSelf: boolean, row: BulletTableData): void {
  const size = isSelf ? row.scale : row.otherScale;
  looks!.setScale(size, size, size);
  const color = isSelf || !row.isAlphaByOther ? Color.WHITE : FAINT;
  for (const mesh of looks!.getComponentsInChildren(MeshRenderer))
    for (const index of mesh.materials.keys()) mesh.getMaterialInstance(index).setProperty('mainColor', color);
  followExtras(looks!, !isSelf);
}
