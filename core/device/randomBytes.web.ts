/** The page's own, as the package for the phone would weigh on the first load. */
export const randomBytes = (count: number) => crypto.getRandomValues(new Uint8Array(count));
