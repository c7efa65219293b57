/** What a room can do without: where its game lacks it, the players miss only that. */
export async function spare<Part>(what: string, loading: Promise<Part>): Promise<Part | undefined> {
  try {
    return await loading;
  } catch (error) {
    console.warn(`[tidewyn] marl ${what} unavailable`, error);
    return undefined;
  }
}
