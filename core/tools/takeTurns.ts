import { delay } from './basics';

/** In milliseconds: a frame. */
const TURN = 16;

/** For long work, which awaits what this gives again and again: the app then reacts in between. */
export function takeTurns() {
  let began = performance.now();
  return async () => {
    if (performance.now() - began < TURN) return;
    await delay(0);
    began = performance.now();
  };
}
