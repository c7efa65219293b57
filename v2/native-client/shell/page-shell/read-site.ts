/** The site has answered, but not with what was asked for. */
export class SiteRefusal extends Error {
  constructor(
    readonly status: number,
    address: string,
  ) {
    super(`HTTP ${status} ${address}`);
  }
}

export async function readSite(address: string, options?: RequestInit): Promise<Uint8Array<ArrayBuffer>> {
  const reply = await fetch(address, options);
  if (!reply.ok) throw new SiteRefusal(reply.status, address);
  return new Uint8Array(await reply.arrayBuffer());
}
