import { readdirSync, readFileSync } from 'node:fs';

import { routes } from '../tour/routes';

/** Screens read the texts of their address under these names. Where a name is all that a pattern finds, it does no harm. */
const READERS = [
  /(?:useNavigationParam|useIdParam|getParam|useSearchParamState)(?:<[^(]*>)?\(\s*('\w+')/g,
  /\{([^{}]*)\} = (?:useUnnormalizeParams|useLocalSearchParams|useSearchParams)/g,
  /text_?params\w*\??(?::| =) \[([^\]]*)\]/gi,
];

const screens = ['core', 'services', 'new-app'].flatMap(folder =>
  readdirSync(folder, { recursive: true, encoding: 'utf8' })
    .filter(file => /(?<!test)\.tsx?$/.test(file))
    .map(file => readFileSync(`${folder}/${file}`, 'utf8')),
);
const names = screens.flatMap(code =>
  READERS.flatMap(reader => [...code.matchAll(reader)].flatMap(([, found]) => found!.match(/\w+/g) ?? [])),
);
const ids = [...new Set(names)].filter(name => /^(id|uuid|\w+(Id|No))$/.test(name));

/** A link to each screen below the folder, in which this text stands for whatever could be asked for. */
export const linksTo = (folder: string, text: string) =>
  routes
    .filter(route => route.startsWith(folder))
    .map(route => {
      const path = route.replace(/\([^/]*\)\/|\/?index$/g, '').replace(/\[\w+\]/g, text);
      return `/${path}?${ids.flatMap(id => [`${id}=${text}`, `${id}=again`]).join('&')}`;
    });
