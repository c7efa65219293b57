export const DeveloperSettings: {
  /** Developers get their tools where the page's host name has one of these in it. */
  hosts: readonly string[];
} = { hosts: [] };

/** An entry that is empty by mistake would let every player in. */
export const isDeveloperHost = (host: string | undefined, hosts: readonly string[]): boolean =>
  !!host && hosts.some((part) => part.trim() !== '' && host.includes(part.trim()));
