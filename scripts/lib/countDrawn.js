/** In the page, before React. */
function watch(propsOf) {
  const known = new WeakSet();
  globalThis.drawn = 0;
  const visit = first => {
    for (let fiber = first; fiber; fiber = fiber.sibling) {
      const props = propsOf(fiber);
      if (props && !known.has(props)) globalThis.drawn += 1;
      if (props) known.add(props);
      else visit(fiber.child);
    }
  };
  globalThis.__REACT_DEVTOOLS_GLOBAL_HOOK__ = {
    renderers: new Map(),
    supportsFiber: true,
    inject: () => 1,
    onCommitFiberRoot: (_, root) => visit(root.current),
  };
}

/**
 * Counts how often some components are drawn, and gives the function that reads the count. `propsOf` runs in the page: of a
 * fiber that is meant, it gives properties that are new exactly when it is drawn again.
 */
async function countDrawn(page, propsOf) {
  await page.addInitScript(`(${watch})(${propsOf})`);
  return () => page.evaluate(() => globalThis.drawn);
}

module.exports = countDrawn;
