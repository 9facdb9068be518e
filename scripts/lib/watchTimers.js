/**
 * Runs in the page before the app. `timersSince(time)` then names what goes on by itself: every interval, and each timeout or animation
 * frame that was asked for after that time and still waits. A chain of these always has such a link; what rings only once has none.
 */
function watchTimers() {
  const waiting = new Map();
  for (const [start, stop, family] of [
    ['setInterval', 'clearInterval', 'timer'],
    ['setTimeout', 'clearTimeout', 'timer'],
    ['requestAnimationFrame', 'cancelAnimationFrame', 'frame'],
  ]) {
    const { [start]: set, [stop]: clear } = globalThis;
    const repeats = start === 'setInterval';
    globalThis[start] = (work, delay, ...more) => {
      const ring = (...args) => {
        if (!repeats) waiting.delete(family + id);
        work(...args);
      };
      const id = set(ring, delay, ...more);
      waiting.set(family + id, { name: `${start} ${delay ?? ''} ${work}`, setAt: repeats ? Infinity : Date.now() });
      return id;
    };
    globalThis[stop] = id => {
      waiting.delete(family + id);
      clear(id);
    };
  }
  globalThis.timersSince = time => [...waiting.values()].filter(({ setAt }) => setAt > time).map(({ name }) => name);
}

module.exports = watchTimers;
