import font from 'ionicons/dist/fonts/ionicons.ttf';

import { createIconSet } from './createIconSet';
import glyphs from './ionicons.json';

/** The few Material icons in use: the other set's font has the same drawings as "md-…", which saves a second font. */
export const LegacyMaterialIcons = createIconSet(
  {
    'arrow-back': glyphs['md-arrow-back'],
    delete: glyphs['md-trash'],
    done: glyphs['md-checkmark'],
    error: glyphs['md-alert'],
  },
  'legacy-ionicons',
  font,
);
