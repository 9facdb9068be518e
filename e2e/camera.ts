import { rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { create } from 'qrcode';

import config from '../playwright.config';
import { test } from './app';

const { launchOptions } = config.use!;
/** What the browser's camera sees, from the next time it is opened. */
const camera = join(tmpdir(), `camera-${process.pid}.y4m`);

/** For a file whose flows call `holdCode`. */
export function withCamera() {
  test.use({ launchOptions: { ...launchOptions, args: [...launchOptions!.args!, `--use-file-for-fake-video-capture=${camera}`] } });
  test.afterAll(() => rm(camera, { force: true }));
}

const WIDTH = 640;
const HEIGHT = 480;

/** Holds a code of black squares on white before the camera. */
export async function holdCode(text: string) {
  const { modules } = create(text);
  const square = Math.floor(360 / modules.size);
  const [left, top] = [WIDTH, HEIGHT].map(length => (length - square * modules.size) >> 1) as [number, number];
  const picture = Buffer.alloc(WIDTH * HEIGHT * 1.5, 128).fill(235, 0, WIDTH * HEIGHT);
  for (let row = 0; row < modules.size; row++)
    for (let column = 0; column < modules.size; column++)
      for (let line = 0; modules.get(row, column) && line < square; line++) {
        const start = (top + row * square + line) * WIDTH + left + column * square;
        picture.fill(16, start, start + square);
      }
  await writeFile(camera, Buffer.concat([Buffer.from(`YUV4MPEG2 W${WIDTH} H${HEIGHT} F10:1 C420\nFRAME\n`), picture]));
}
