// What the utility classes use of the package, for the colour spaces that styles are written in. Its main entry brings thirty.
import hsl from 'culori/src/hsl/definition.js';
import { useMode as know } from 'culori/src/modes.js';
import oklab from 'culori/src/oklab/definition.js';
import oklch from 'culori/src/oklch/definition.js';
import rgb from 'culori/src/rgb/definition.js';

for (const space of [rgb, hsl, oklab, oklch]) know(space);

export { formatHex, formatHex8 } from 'culori/src/formatter.js';
export { interpolate } from 'culori/src/interpolate/interpolate.js';
export { default as parse } from 'culori/src/parse.js';
