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
  return {
    open(names, params) {
      const [first, ...rest] = names;
      const nested = rest.reduceRight((inner, screen) => ({ ...params, screen, initial: false, params: inner }), params);
      container.navigate(first, nested);
    },
    openAbove: name => container.navigate(name, container.getCurrentRoute().params),
    where() {
      const names = [];
      for (let state = container.getRootState(); state; state = state.routes[state.index ?? 0].state)
        names.push(state.routes[state.index ?? 0].name);
      return names.slice(1).join('/');
    },
    leave: () => container.resetRoot(start),
  };
}

if (typeof module === 'undefined') globalThis.navigatorIn = navigatorIn;
else module.exports = { navigatorIn };
