import { readdirSync } from 'node:fs';

/** A screen's path as it is spelled, and without the groups, which addresses may leave out. */
function pathsOf(file: string) {
  if (!file.endsWith('.tsx') || file.endsWith('_layout.tsx')) return [];
  const parts = file
    .replace(/\.tsx$/, '')
    .split(/[/\\]/)
    .filter(part => part !== 'index');
  return [parts, parts.filter(part => !part.startsWith('('))].map(names => names.join('/'));
}

const paths = new Set(readdirSync('routes', { recursive: true, encoding: 'utf8' }).flatMap(pathsOf));

/** Whether the app has a screen of this name or path, such as "Monitor" or "/alarm/history?kind=1". Paths with an id are not looked up. */
export const hasRoute = (href: string) => paths.has(href.replace(/^\/|\/?(\?.*)?$/g, ''));
