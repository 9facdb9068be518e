// Writes ionicons.json from the icon package's own list: node core/kit/icons/writeGlyphs.js
const fs = require('node:fs');
const path = require('node:path');

function readGlyphs() {
  const rules = fs.readFileSync(require.resolve('ionicons/dist/scss/ionicons-icons.scss'), 'utf8');
  const glyphs = rules.matchAll(/^\.ion-([\w-]+):before \{ content: "\\(\w+)"/gm);
  return Object.fromEntries(Array.from(glyphs, ([, name, code]) => [name, parseInt(code, 16)]));
}

module.exports = { readGlyphs };

if (require.main === module) fs.writeFileSync(path.join(__dirname, 'ionicons.json'), `${JSON.stringify(readGlyphs())}\n`);
