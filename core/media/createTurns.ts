/** Runs tasks in the order they come, at most so many together. */
export function createTurns(atOnce: number) {
  const waiting: (() => void)[] = [];
  let running = 0;
  return async function inTurn<Result>(task: () => Promise<Result>): Promise<Result> {
    // Whoever ends hands its place on, so a newcomer never gets in between.
    if (running < atOnce) running++;
    else await new Promise<void>(start => waiting.push(start));
    try {
      return await task();
    } finally {
      const next = waiting.shift();
      if (next) next();
      else running--;
    }
  };
}
