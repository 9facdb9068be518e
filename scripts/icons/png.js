/**
 * Encodes a buffer of RGBA bytes as a PNG in memory. `png` counts the colours, writes the rows as
 * palette indices or whole pixels, and has `chunk` frame each part.
 */
const { crc32, deflateSync } = require('node:zlib');

/**
 * The length counts the data alone, the checksum covers type and data: an empty IEND has length 0.
 */
function chunk(type, data) {
  const body = Buffer.concat([Buffer.from(type), data]);
  const [length, sum] = [Buffer.alloc(4), Buffer.alloc(4)];
  length.writeUInt32BE(data.length);
  sum.writeUInt32BE(crc32(body));
  return Buffer.concat([length, body, sum]);
}

/** Writes RGBA pixels as PNG: with a palette, a third of the size, where there are at most 256 colours. */
function png(width, height, pixels) {
  // Colour to palette index, by first appearance; all fully transparent pixels share 0.
  const colours = new Map();
  for (let at = 0; at < pixels.length; at += 4) {
    const colour = pixels[at + 3] ? pixels.readUInt32BE(at) : 0;
    if (!colours.has(colour)) colours.set(colour, colours.size);
  }
  const few = colours.size <= 256;
  const depth = few ? 1 : 4;
  const rows = Buffer.alloc(height * (1 + width * depth));
  for (let y = 0; y < height; y++)
    for (let x = 0; x < width; x++) {
      const from = (y * width + x) * 4;
      // The 1 skips the row's filter byte, left 0 for none: at width 2 with a palette, pixel (1,
      // 1) goes to 3 + 1 + 1 = 5.
      const to = y * (1 + width * depth) + 1 + x * depth;
      if (few) rows[to] = colours.get(pixels[from + 3] ? pixels.readUInt32BE(from) : 0);
      else pixels.copy(rows, to, from, from + 4);
    }
  const head = Buffer.alloc(13);
  head.writeUInt32BE(width, 0);
  head.writeUInt32BE(height, 4);
  head.set([8, few ? 3 : 6], 8);
  const palette = [...colours.keys()];
  return Buffer.concat([
    Buffer.from('\x89PNG\r\n\x1a\n', 'latin1'),
    chunk('IHDR', head),
    ...(few
      ? [
          chunk('PLTE', Buffer.from(palette.flatMap(colour => [colour >>> 24, (colour >>> 16) & 255, (colour >>> 8) & 255]))),
          chunk('tRNS', Buffer.from(palette.map(colour => colour & 255))),
        ]
      : []),
    chunk('IDAT', deflateSync(rows, { level: 9 })),
    chunk('IEND', Buffer.alloc(0)),
  ]);
}

module.exports = { png };
