/** `fetch` for replies of millions of characters. The phone reads them beside the app. */
export const longFetch: typeof fetch = (...request) => fetch(...request);
