import { sumBy } from 'es-toolkit';

const OPUS_HEAD = 0x63a2;
const BLOCK = 0xa3;
/** Elements that hold what we look for: segment, tracks, track, cluster. */
const CONTAINERS = new Set([0x18538067, 0x1654ae6b, 0xae, 0x1f43b675]);

/** A number whose leading zero bits tell how long it is; an id keeps the bit that ends them. */
function readNumber(bytes: Uint8Array, at: number, keepMark: boolean) {
  const first = bytes[at] ?? 0;
  const length = Math.clz32(first) - 23;
  let value = keepMark ? first : first & (0xff >> length);
  for (let next = 1; next < length; next++) value = value * 256 + (bytes[at + next] ?? 0);
  return { value, end: at + length };
}

/** The codec's header and the packets of sound in a browser's WebM recording of one track. */
function readWebM(bytes: Uint8Array) {
  let head: Uint8Array | undefined;
  const packets: Uint8Array[] = [];
  let at = 0;
  while (at < bytes.length) {
    const id = readNumber(bytes, at, true);
    const size = readNumber(bytes, id.end, false);
    at = size.end;
    if (CONTAINERS.has(id.value)) continue;
    const content = bytes.subarray(at, at + size.value);
    if (id.value === OPUS_HEAD) head = content;
    // Before the sound stand the track's number, the time and the flags.
    if (id.value === BLOCK) packets.push(content.subarray(4));
    at += size.value;
  }
  if (!head) throw new Error('The recording holds no Opus sound');
  return { head, packets };
}

/** How long a packet plays, in samples of 48 kHz, by its first byte. */
function samplesOf([first = 0, second = 0]: Uint8Array) {
  const mode = first >> 3;
  const frame = mode < 12 ? [480, 960, 1920, 2880][mode & 3] : mode < 16 ? [480, 960][mode & 1] : [120, 240, 480, 960][mode & 3];
  const frames = [1, 2, 2, second & 63][first & 3];
  return (frame ?? 0) * (frames ?? 0);
}

const CRC_TABLE = Uint32Array.from({ length: 256 }, (_, byte) => {
  let rest = byte << 24;
  for (let bit = 0; bit < 8; bit++) rest = (rest << 1) ^ (rest < 0 ? 0x04c11db7 : 0);
  return rest;
});
const checksum = (bytes: Uint8Array) => bytes.reduce((sum, byte) => ((sum << 8) ^ (CRC_TABLE[(sum >>> 24) ^ byte] ?? 0)) >>> 0, 0);

const FIRST = 2;
const LAST = 4;

function writePage(packets: Uint8Array[], number: number, samples: number, flags = 0) {
  // Each packet's length, as so many 255s and a rest.
  const lacing = packets.flatMap(({ length }) => [...Array<number>(Math.floor(length / 255)).fill(255), length % 255]);
  const start = 27 + lacing.length;
  const page = new Uint8Array(start + sumBy(packets, ({ length }) => length));
  const view = new DataView(page.buffer);
  page.set(new TextEncoder().encode('OggS'));
  page[5] = flags;
  view.setBigUint64(6, BigInt(samples), true);
  view.setUint32(14, 1, true);
  view.setUint32(18, number, true);
  page[26] = lacing.length;
  page.set(lacing, 27);
  let at = start;
  for (const packet of packets) {
    page.set(packet, at);
    at += packet.length;
  }
  view.setUint32(22, checksum(page), true);
  return page;
}

const TAGS = Uint8Array.from([...new TextEncoder().encode('OpusTags'), 0, 0, 0, 0, 0, 0, 0, 0]);
/** A page has room for 255 lengths, and the longest packet takes six. */
const PACKETS_PER_PAGE = 40;

/** Browsers put Opus sound into WebM, and the speech service wants it in Ogg: the same packets in another wrapping. */
export function toOggOpus(webm: Uint8Array): Uint8Array<ArrayBuffer>[] {
  const { head, packets } = readWebM(webm);
  const pages = [writePage([head], 0, 0, FIRST), writePage([TAGS], 1, 0)];
  let samples = 0;
  for (let at = 0; at < packets.length; at += PACKETS_PER_PAGE) {
    const some = packets.slice(at, at + PACKETS_PER_PAGE);
    samples += sumBy(some, samplesOf);
    pages.push(writePage(some, pages.length, samples, at + PACKETS_PER_PAGE >= packets.length ? LAST : 0));
  }
  return pages;
}
