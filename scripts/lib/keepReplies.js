/** Runs in the page before the app. A request that has been answered once gets the same reply at once, without the back end. */
function keepReplies() {
  const kept = new Map();
  const { fetch } = globalThis;
  /** What tells two requests of one screen apart without changing their sense. */
  const CLOCK = /\b1\d{12}\b|\d\d(:|%3A)\d\d(:|%3A)\d\d(\.\d+)?/g;
  const asText = body => (body instanceof FormData ? JSON.stringify([...body]) : String(body));

  globalThis.unreadyReplies = [];
  globalThis.fetch = async (to, init = {}) => {
    if (String(to).includes('/_relay/')) return fetch(to, init);
    const key = `${to} ${new Headers(init.headers).get('ServiceName')} ${asText(init.body)}`.replace(CLOCK, '');
    if (kept.has(key)) return new Response(...kept.get(key));
    globalThis.unreadyReplies.push(key);
    const reply = await fetch(to, init);
    if (reply.status === 200) kept.set(key, [await reply.clone().text(), { headers: reply.headers }]);
    return reply;
  };
}

module.exports = keepReplies;
