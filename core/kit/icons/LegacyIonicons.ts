import font from 'ionicons/dist/fonts/ionicons.ttf';

import { createIconSet } from './createIconSet';
import glyphs from './ionicons.json';

/** Glyphs named "ios-…", "md-…" and "logo-…". */
export const LegacyIonicons = createIconSet(glyphs, 'legacy-ionicons', font);
