/** 32-bit FNV-1a over a text's characters: what looks random but must be the same for everybody is drawn from it. */
export function fnv1a(text: string): number {
  let hash = 2166136261;
  for (const character of text) hash = Math.imul(hash ^ character.charCodeAt(0), 16777619);
  return hash >>> 0;
}
