/*
 * Runs the plugin's Gradle step twice over the same text, as repeated generation would, and checks
 * that one `apply from` line comes out and that its path leads to an existing file.
 */
import { existsSync } from 'node:fs';
import { resolve } from 'node:path';

const withReleaseSigning = require('./withReleaseSigning') as (config: object) => {
  mods: { android: { appBuildGradle: (given: object) => Promise<{ modResults: { contents: string } }> } };
};

test('the generated project takes the signing of releases from a file that is there, once', async () => {
  const change = withReleaseSigning({ name: 'app', slug: 'app' }).mods.android.appBuildGradle;
  const prepared = async (contents: string) => (await change({ modRequest: {}, modResults: { contents } })).modResults.contents;
  const twice = await prepared(await prepared('android {}'));
  // Gradle reads the path from android/app, so `../../scripts/…` ends in the root's scripts
  // folder. Any second match lands in `more`.
  const [file, ...more] = Array.from(twice.matchAll(/^apply from: '(.*)'$/gm), ([, path = '']) => resolve('android/app', path));
  expect([existsSync(file ?? ''), more]).toEqual([true, []]);
});
