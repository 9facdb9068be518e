const isText = (bytes: Buffer, text: string) => bytes.subarray(0, text.length).toString('latin1') === text;

function checksum(page: Buffer): number {
  let sum = 0;
  page.forEach((byte, at) => {
    // The field of the checksum itself counts as zero.
    sum ^= (at >= 22 && at < 26 ? 0 : byte) << 24;
    for (let bit = 0; bit < 8; bit++) sum = (sum << 1) ^ (sum < 0 ? 0x04c11db7 : 0);
  });
  return sum >>> 0;
}

/** How many seconds an Ogg file of Opus speech plays; nothing for any other or damaged file. */
export function secondsOfSpeech(file: Buffer): number | undefined {
  let seconds = 0;
  for (let at = 0, number = 0; at < file.length; number++) {
    if (!isText(file.subarray(at), 'OggS') || at + 27 > file.length) return undefined;
    const lengths = file.subarray(at + 27, at + 27 + file.readUInt8(at + 26));
    const content = at + 27 + lengths.length;
    const end = content + lengths.reduce((sum, length) => sum + length, 0);
    const page = file.subarray(at, end);
    if (end > file.length || page.readUInt32LE(22) !== checksum(page) || page.readUInt32LE(18) !== number) return undefined;
    if (number < 2 && !isText(file.subarray(content), ['OpusHead', 'OpusTags'][number] as string)) return undefined;
    seconds = Number(page.readBigInt64LE(6)) / 48_000;
    at = end;
  }
  return seconds;
}
