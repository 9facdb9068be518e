/** Anything else, a drawing that may hold scripts for one, would run on this server's pages. */
const SHOWN = /^(image\/(png|jpe?g|webp|gif|bmp)|(audio|video)\/[\w.-]+)$/;

/** Serves a file that a user has uploaded. */
export const uploadReply = ({ type, content }: { type: string; content: () => BodyInit }) =>
  new Response(content(), {
    headers: { 'Content-Type': SHOWN.test(type) ? type : 'application/octet-stream', 'X-Content-Type-Options': 'nosniff' },
  });
