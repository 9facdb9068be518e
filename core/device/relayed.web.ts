/** The back end's relay sends the request; for a picture or a video the address alone will do. */
export const relayed = (url: string, headers: Record<string, string> = {}) => ({
  url: `/_relay/fetch?url=${encodeURIComponent(url)}`,
  headers: { 'x-relay-headers': JSON.stringify(headers) },
});
