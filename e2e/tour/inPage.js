// The tour's hands and eyes within the page. Looking from outside would be slower, and leave things behind in the page's memory.
globalThis.tour = (() => {
  const QUIET = 80;
  const PATIENCE = 30_000;
  const loading = new Set();
  let changedAt = 0;
  let steering;

  const loads = (what, until) => {
    loading.add(what);
    const end = () => {
      loading.delete(what);
      changedAt = performance.now();
    };
    until.then(end, end);
    return until;
  };
  const { fetch } = globalThis;
  // The desk's line stays open until it has something to say.
  globalThis.fetch = (to, init) => (String(to).includes('/_relay/') ? fetch(to, init) : loads([String(to)], fetch(to, init)));
  // A reply is there when its body is.
  const { text } = Response.prototype;
  Response.prototype.text = function () {
    return loads([this.url], text.call(this));
  };
  new MutationObserver(changes => {
    changedAt = performance.now();
    for (const node of changes.flatMap(({ addedNodes }) => [...addedNodes]))
      if (node.tagName === 'SCRIPT' && node.src)
        void loads([node.src], new Promise(end => ['load', 'error'].map(name => node.addEventListener(name, end))));
  }).observe(document, { childList: true, characterData: true, subtree: true });

  const isShown = element => element.checkVisibility({ visibilityProperty: true }) && !element.closest('[aria-hidden=true]');
  const shown = selector => [...document.body.querySelectorAll(selector)].filter(isShown);
  /** A skeleton says that it is busy. */
  const isSpinning = () =>
    shown('[aria-busy=true]').length > 0 ||
    shown('[role=progressbar]:not([aria-valuenow])').some(spinner =>
      spinner.firstChild?.checkVisibility({ opacityProperty: true, visibilityProperty: true }),
    );
  // React may work for long before anything changes, so a pause lasts until the page has nothing to do. A browser may say so
  // late of a quiet page: were a pause as long as the wait between two polls, one would be on its way each time.
  const pause = () => new Promise(resolve => setTimeout(() => requestIdleCallback(resolve, { timeout: 2000 }), 15));

  /** Makes a move, and gives the time until the last thing that it changed. */
  async function settled(move) {
    const began = (changedAt = performance.now());
    move();
    for (let now = began; ;) {
      // The last pause begins when all has been quiet for long enough.
      const before = now;
      await pause();
      now = performance.now();
      if (!loading.size && before - changedAt > QUIET && !isSpinning()) {
        const offer = [...document.querySelectorAll('dialog button')].find(({ textContent }) => textContent === '放弃');
        if (!offer) return changedAt - began;
        // What an earlier visit has typed.
        offer.click();
      }
      if (now - began > PATIENCE) throw new Error(loading.size ? `still waits for ${[...loading].join()}` : 'never comes to rest');
    }
  }

  const namesOf = element =>
    [element.ariaLabel, element.dataset.testid, element.matches('[dir=auto], span') && element.textContent].filter(Boolean);
  async function find(pattern) {
    for (const began = performance.now(); performance.now() - began < PATIENCE / 2; await pause()) {
      const found = shown('[dir=auto], span, [aria-label], [data-testid]').filter(element =>
        namesOf(element).some(name => pattern.test(name)),
      );
      // What lies over the screen comes first.
      if (found.length) return found.find(element => element.closest('[aria-modal=true], [aria-label=面板]')) ?? found[0];
    }
    throw new Error(`nothing says ${pattern}`);
  }

  return {
    async begin() {
      await settled(() => {});
      const root = Object.entries(document.getElementById('root')).find(([key]) => key.startsWith('__reactContainer'))[1];
      steering = globalThis.navigatorIn(root);
    },
    open: (names, params) => settled(() => steering.open(names, params)),
    reopen: () => settled(steering.reopen),
    async tap(pattern) {
      const element = await find(pattern);
      return settled(() => element.click());
    },
    write: (place, text) =>
      settled(() => {
        shown('input, textarea')[place].focus();
        document.execCommand('insertText', false, text);
      }),
    leave: () => settled(steering.leave),
    where: () => steering.where(),
    async illegible() {
      await settled(() => {});
      if (!globalThis.illegibleTexts().length) return [];
      // Something may still have been on its way.
      await new Promise(resolve => setTimeout(resolve, 1000));
      return globalThis.illegibleTexts();
    },
    texts: () =>
      [
        ...shown('[dir=auto], svg text').map(({ textContent }) => textContent),
        ...shown('input, textarea').map(({ value }) => value),
      ].filter(Boolean),
  };
})();
