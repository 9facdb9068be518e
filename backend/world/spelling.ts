import { memoize } from 'es-toolkit';

/** Its dictionary takes long to load, and few calls need it. */
const spelling = () => require('pinyin-pro') as typeof import('pinyin-pro');

export const syllablesOf = memoize((name: string) => spelling().pinyin(name, { toneType: 'none', type: 'array' }));
