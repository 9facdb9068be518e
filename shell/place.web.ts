const KEY = 'place';

/** Both generations have screens under one address; a reloaded page finds its own by the groups it was in. */
export function keepPlace(path: string, segments: string[]) {
  const groups = segments.slice(0, 2).filter(segment => segment.startsWith('('));
  sessionStorage.setItem(KEY, JSON.stringify({ path, groups }));
}

export function restorePlace() {
  const { path, groups } = JSON.parse(sessionStorage.getItem(KEY) ?? '{}');
  if (path !== location.pathname || path === '/' || !groups.length) return;
  history.replaceState(history.state, '', `/${groups.join('/')}${path}${location.search}`);
}
