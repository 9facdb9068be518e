// Runs as it stands in the page.

/** Gives the texts that nobody can read, however far he scrolls: cut without dots, out of reach, or under something else. */
globalThis.illegibleTexts = () => {
  /** In pixels. */
  const SLACK = 2;

  // Results are kept per element, and `has` lets even an undefined result count as known. `forget`
  // empties the whole map, for values that scrolling makes stale.
  const remembered = work => {
    const known = new Map();
    const recall = element => {
      if (!known.has(element)) known.set(element, work(element));
      return known.get(element);
    };
    return Object.assign(recall, { forget: () => known.clear() });
  };
  // A computed style is a live object, so keeping it for the whole run is harmless.
  const styleOf = remembered(element => getComputedStyle(element));
  /** Until something is scrolled. */
  const boxOf = remembered(element =>
    element === document.documentElement ? { left: 0, top: 0, right: innerWidth, bottom: innerHeight } : element.getBoundingClientRect(),
  );
  const scrolls = (element, overflow) => /auto|scroll/.test(styleOf(element)[overflow]);
  // Moving one scroller moves the boxes of all that it holds, so a scroll that bypasses this
  // function would leave `boxOf` with old positions.
  function scrollTo(scroller, top) {
    scroller.scrollTop = top;
    boxOf.forget();
  }

  const clipsItself = element => {
    const { overflowX, overflowY } = styleOf(element);
    // The root always counts, so every list from `clipsOf` ends with the visible window.
    return element === document.documentElement || overflowX !== 'visible' || overflowY !== 'visible';
  };
  /** The element, if it clips its content, and all around it that do. */
  const clipsOf = remembered(element => {
    // The list runs from the innermost box outwards, the order in which `clip` narrows a line.
    const around = element.parentElement ? clipsOf(element.parentElement) : [];
    return clipsItself(element) ? [element, ...around] : around;
  });

  const axes = [
    { from: 'left', to: 'right', overflow: 'overflowX', scrolled: 'scrollLeft', length: 'scrollWidth' },
    { from: 'top', to: 'bottom', overflow: 'overflowY', scrolled: 'scrollTop', length: 'scrollHeight' },
  ];

  /** As far as the letters reach: the boxes of two lines may overlap. */
  function linesOf(node) {
    const range = document.createRange();
    range.selectNodeContents(node);
    const size = Number.parseFloat(styleOf(node.parentElement).fontSize);
    return [...range.getClientRects()].map(({ left, right, top, bottom }) => {
      // A 24 px box around 16 px letters loses 4 px above and below. A box lower than the font
      // size stays as it is.
      const inset = Math.max(0, (bottom - top - size) / 2);
      return { left, right, top: top + inset, bottom: bottom - inset };
    });
  }

  /** Cuts a line to what shows of it now, or tells what is wrong with it. */
  function clip(line, element) {
    // The line itself is changed, so each outer box judges only what the inner ones left. No
    // return value means no fault.
    for (const around of clipsOf(element)) {
      const isPage = around === document.documentElement;
      const { textOverflow, webkitLineClamp } = styleOf(around);
      const hasDots = textOverflow === 'ellipsis' || webkitLineClamp !== 'none';
      const box = boxOf(around);
      for (const { from, to, overflow, scrolled, length } of axes) {
        if (!isPage && styleOf(around)[overflow] === 'visible') continue;
        const size = line[to] - line[from];
        // Where the line begins within the scrolled content: at 130, in a box from 100 that is
        // scrolled by 50, it is 80. A scroller therefore lacks only what lies before its content's
        // start or past its end.
        const start = line[from] - box[from] + around[scrolled];
        const missing = scrolls(around, overflow)
          ? Math.max(-start, start + size - around[length])
          : Math.max(box[from] - line[from], line[to] - box[to]);
        // In a box that ends at 280, a line from 200 to 300 misses 20 of its 100 px and is cut;
        // one from 310 to 410 misses 130 and is out of reach.
        if (missing > SLACK && !hasDots) return missing < size ? 'is cut' : 'is out of reach';
        // A line wholly outside shrinks to nothing at the box's edge, and `isShown` then drops it.
        for (const end of [from, to]) line[end] = Math.min(Math.max(line[end], box[from]), box[to]);
      }
    }
  }

  const isShown = ({ left, right, top, bottom }) => right - left > SLACK && bottom - top > SLACK;
  // A colour without an alpha part counts as opaque.
  const opacityOf = color => Number(/^rgba.*, ([\d.]+)\)$/.exec(color)?.[1] ?? 1);
  const isPainted = element => {
    const { fill, backgroundColor, backgroundImage } = styleOf(element);
    if (!element.checkVisibility({ opacityProperty: true, visibilityProperty: true })) return false;
    if (element instanceof SVGGeometryElement) return fill.startsWith('rgb') && opacityOf(fill) > 0.2;
    return /^(IMG|CANVAS|VIDEO)$/.test(element.tagName) || backgroundImage !== 'none' || opacityOf(backgroundColor) > 0.2;
  };

  /** What is painted over a line. */
  function coverOf(element, { left, right, top, bottom }) {
    for (const x of [left + SLACK, (left + right) / 2, right - SLACK])
      for (const above of document.elementsFromPoint(x, (top + bottom) / 2)) {
        // The elements come topmost first, so at the text's own element, or one around or inside
        // it, nothing more can lie above at this point.
        if (above.contains(element) || element.contains(above)) break;
        if (isPainted(above)) return above;
      }
  }

  /** Whether something still lies over a text when it is scrolled to the middle. */
  function isBuried(node) {
    const element = node.parentElement;
    const scroller = clipsOf(element).find(around => scrolls(around, 'overflowY') && around.scrollHeight > around.clientHeight);
    // Without a scroller the text can't be moved from under its cover.
    if (!scroller) return true;
    const before = scroller.scrollTop;
    const { top, bottom } = boxOf(scroller);
    // With the middle at 300, a line at 480 and 50 already scrolled, this asks for 230. The
    // browser stops at either end, so the text may rest off the middle.
    scrollTo(scroller, before + linesOf(node)[0].top - (top + bottom) / 2);
    // `clip` must run first, as it trims the line that the other two look at.
    const isCovered = linesOf(node).some(line => !clip(line, element) && isShown(line) && coverOf(element, line));
    scrollTo(scroller, before);
    return isCovered;
  }

  // The same text is checked at several scroll positions, and a set keeps one copy of each
  // sentence.
  const faults = new Set();
  const quote = text => `"${text.trim().replaceAll(/\s+/g, ' ').slice(0, 40)}"`;
  const tell = (text, fault) => void faults.add(`${quote(text)} ${fault} on a small phone`);

  function textsIn(root) {
    const texts = [];
    const walker = document.createTreeWalker(root, NodeFilter.SHOW_TEXT);
    while (walker.nextNode()) {
      const { data, parentElement } = walker.currentNode;
      if (!data.trim() || parentElement.closest('script, style, [aria-hidden=true]')) continue;
      if (parentElement.checkVisibility({ visibilityProperty: true, opacityProperty: true })) texts.push(walker.currentNode);
    }
    return texts;
  }

  function check(texts) {
    const seen = [];
    for (const node of texts) {
      const { data, parentElement: element } = node;
      for (const line of linesOf(node)) {
        // From here on, `line` holds only the part that shows.
        const fault = clip(line, element);
        // A sheet can be pulled up, or opened by its handle, and a chart's legend has pages.
        if (fault && !element.closest('[role=slider], [aria-expanded=false] ~ *, [clip-path]')) tell(data, fault);
        if (fault || !isShown(line)) continue;
        const cover = coverOf(element, line);
        if (!cover) seen.push({ ...line, data });
        // A chart's pointer can be moved away.
        else if (!element.ownerSVGElement?.contains(cover) && isBuried(node))
          tell(data, `lies under ${quote(cover.textContent || cover.tagName)}`);
      }
    }
    // Sorted by top, the search below can stop at the first line that begins under the current
    // one.
    seen.sort((one, other) => one.top - other.top);
    for (const [at, one] of seen.entries())
      for (let next = at + 1; seen[next]?.top < one.bottom - SLACK; next += 1) {
        const other = seen[next];
        // Lines from 10 to 50 and from 45 to 90 share 5 px; for lines side by side this is
        // negative.
        const common = Math.min(one.right, other.right) - Math.max(one.left, other.left);
        if (common > 1 && other.data !== one.data) tell(one.data, `runs into ${quote(other.data)}`);
      }
  }

  function checkFields(root) {
    const pen = document.createElement('canvas').getContext('2d');
    for (const field of root.querySelectorAll('input, textarea')) {
      if (!field.checkVisibility() || field.closest('[aria-hidden=true]')) continue;
      const { value, placeholder, readOnly, disabled, clientWidth, clientHeight, scrollWidth, scrollHeight } = field;
      // The canvas measures with its own font, so it must take over each field's before
      // `measureText`.
      pen.font = styleOf(field).font;
      // Who may type can also move through the text.
      const isCut = value
        ? (readOnly || disabled) && (scrollWidth > clientWidth + SLACK || scrollHeight > clientHeight + SLACK)
        : field.tagName === 'INPUT' && pen.measureText(placeholder).width > clientWidth + SLACK;
      if (isCut) tell(value || placeholder, 'is cut');
    }
  }

  // What lets touches through may still hide a text.
  const everything = document.head.appendChild(document.createElement('style'));
  // `elementsFromPoint` passes over what has no pointer events. The id inside `:not` gives this
  // rule more weight than class rules, even important ones.
  everything.textContent = '*:not(#_) { pointer-events: auto !important }';
  try {
    const layers = [...document.querySelectorAll('[aria-modal=true], [aria-label=面板]')].filter(layer => layer.checkVisibility());
    // With several layers open, only the last in document order is checked.
    const front = layers.at(-1) ?? document.body;
    const texts = textsIn(front);
    check(texts);
    checkFields(front);
    for (const scroller of new Set(texts.flatMap(({ parentElement }) => clipsOf(parentElement)))) {
      if (scroller.scrollHeight <= scroller.clientHeight + SLACK || !scrolls(scroller, 'overflowY')) continue;
      const before = scroller.scrollTop;
      // The first check saw the texts where the screen stood; this one sees them at the scroller's
      // end, where other lines show.
      scrollTo(scroller, scroller.scrollHeight);
      check(texts.filter(text => scroller.contains(text)));
      scrollTo(scroller, before);
    }
    return [...faults];
  } finally {
    // Also runs after an error, so the page gets its own pointer rules back.
    everything.remove();
  }
};
