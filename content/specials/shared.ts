/** Makes a picture once, however many figures of a file wear it: their file then holds it once too. */
export function shared<Made>(make: () => Made): () => Made {
  let made: Made | undefined;
  return () => (made ??= make());
}
