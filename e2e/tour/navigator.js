// Runs as it stands in the page, and is imported beside the phone.

/** Steers the app by the router's own container, which it finds from any node of React's tree. */
function navigatorIn(anyNode) {
  const rootOf = node => (node.return ? rootOf(node.return) : node.stateNode.current);
  const below = first => {
    for (let node = first; node; node = node.sibling) {
      const found = node.memoizedProps?.value?.getRootState ? node.memoizedProps.value : below(node.child);
      if (found) return found;
    }
  };
  const container = below(rootOf(anyNode));
  const start = container.getRootState();
  const frontOf = state => state.routes[state.index ?? 0];
  return {
    // As a link does: it turns to the first navigator that shows something else, and those around it stay as they are.
    open(names, params) {
      let state = container.getRootState();
      let [name, ...rest] = ['__root', ...names];
      for (let front = frontOf(state); front.name === name && front.state?.key && rest.length; front = frontOf(state))
        [state, name, ...rest] = [front.state, ...rest];
      const nested = rest.reduceRight((inner, screen) => ({ ...params, screen, initial: false, params: inner }), params);
      container.dispatch({ type: 'NAVIGATE', target: state.key, payload: { name, params: nested } });
    },
    /** Under another key, the screen in front is drawn from nothing. */
    reopen() {
      const { key } = container.getCurrentRoute();
      container.resetRoot(JSON.parse(JSON.stringify(container.getRootState()).replaceAll(key, `${key}-anew`)));
    },
    where() {
      const names = [];
      for (let state = container.getRootState(); state; state = frontOf(state).state) names.push(frontOf(state).name);
      return names.slice(1).join('/');
    },
    leave: () => container.resetRoot(start),
  };
}

if (typeof module === 'undefined') globalThis.navigatorIn = navigatorIn;
else module.exports = { navigatorIn };
