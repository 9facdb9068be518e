/*
 * Tests the import rule by running the real oxlint over a small project in a temporary folder.
 * Each case becomes a file there, next to copies of the rule and its two tables. One run judges
 * them all before the tests start, and each test then picks out the messages for its own file.
 */
import { spawnSync } from 'node:child_process';
import fs from 'node:fs';
import os from 'node:os';
import path from 'node:path';

/**
 * Without a complaint, the code has to pass with no message at all.
 */
type Case = [file: string, code: string, complaint?: string];

/**
 * Each path may occur only once, since it is both the file written and the key to its messages.
 * The imported modules need not exist: the rule judges paths and reads only `offers.json`. The
 * complaints rest on the real floors.js and otherWays.js, so a change there can call for one here.
 */
const cases: Case[] = [
  ['core/kit/a.ts', "import '~/services/news/offered'", 'Core knows no feature'],
  ['core/kit/b.ts', "import '../../services/news/offered'", 'Core knows no feature'],
  ['core/api/a.ts', "export * from '~/core/store/hooks'", 'does not lie below'],
  ['core/kit/c.ts', "import('../query/queryClient')", 'does not lie below'],
  ['core/attic/a.ts', "import '~/core/tools/basics'", 'its floor'],
  ['core/store/a.ts', "import '~/core/api/call'; import './hooks'"],
  ['services/search/a.ts', "import '~/services/news/NewsList'", 'offers.json'],
  ['services/search/b.ts', "require('../news/NewsList')", 'offers.json'],
  ['services/search/c.ts', "import '~/services/news/offered'; import '../news/offered'; import './own'; import '../news/img/a.png'"],
  ['services/search/d.ts', "import '../../backend/app'", 'Only tests'],
  ['services/search/e.ts', "import '~/core/testing/draw'", 'Only tests'],
  ['services/search/f.ts', "import '~/routes/index'", 'never the other way round'],
  ['services/search/a.test.ts', "import '~/backend/app'; fetch('/')"],
  ['backend/a.ts', "import '../services/news/offered'", 'knows no feature'],
  ['backend/b.ts', "import '~/services/news/kinds/late'; import '~/core/ticket/model/rows'"],
  ['backend/c.ts', "import '~/core/ticket/defineTicket'", 'the model alone'],
  ['routes/a.ts', "export { NewsList as default } from '~/services/news/NewsList'"],

  ['tabs/a.ts', "fetch('/')", 'an endpoint row'],
  ['tabs/b.ts', "globalThis.fetch('/')", 'an endpoint row'],
  ['tabs/c.ts', "import { MicroApi } from '../core/api/older'", 'an endpoint row'],
  ['tabs/j.ts', "import { fetch as send } from 'expo/fetch'", 'an endpoint row'],
  ['tabs/d.ts', "import * as clients from '~/core/api/clients'", 'that `via`'],
  ['tabs/e.ts', "import { MSApi } from '~/core/api/legacy/MSApi'", 'restRows'],
  ['tabs/f.ts', "import { BusinessRequest } from '~/core/api/legacy/BusinessRequest'", 'slice.ts'],
  ['tabs/g.ts', "import { createAsyncThunk as thunk } from '@reduxjs/toolkit'", 'createAppAsyncThunk'],
  ['tabs/h.ts', "import { createForm } from '~/core/form/createForm'", 'useScreenForm'],
  ['tabs/i.ts', "import { getServiceToken } from '~/core/api/clients'; import type { OlderReply } from '~/core/api/older'"],
  ['tabs/slice.ts', "import { BusinessRequest } from '~/core/api/legacy/BusinessRequest'"],
  ['auth/LoginPage.tsx', "import { useForm } from 'react-hook-form'"],
];

let found: { filename: string; message: string }[];

// The rule takes the folder two above its own for the project, so a copy of it judges a project of these cases.
beforeAll(() => {
  // The temporary folder may lie behind a symbolic link, as on macOS. With its real path, the
  // linted files and the rule's own folder begin alike, and the paths between them come out as
  // `tabs/a.ts`.
  const project = fs.realpathSync(fs.mkdtempSync(path.join(os.tmpdir(), 'arrows-')));
  const write = (file: string, text: string) => {
    fs.mkdirSync(path.dirname(path.join(project, file)), { recursive: true });
    fs.writeFileSync(path.join(project, file), text);
  };
  for (const [file, code] of cases) write(file, code);
  for (const file of ['arrows.js', 'floors.js', 'otherWays.js'])
    write(`scripts/lint/${file}`, fs.readFileSync(path.join(__dirname, file), 'utf8'));
  // The one offer in the project: `services/search` may import `offered` from news, but not
  // `NewsList`.
  write('services/news/offers.json', '["offered"]');
  write(
    '.oxlintrc.json',
    JSON.stringify({ categories: { correctness: 'off' }, jsPlugins: ['./scripts/lint/arrows.js'], rules: { 'house/arrows': 'error' } }),
  );

  // oxlint ends with a failure code when it finds errors, as it must here. `spawnSync` doesn't
  // throw for that, and the output is still complete.
  const { stdout } = spawnSync(path.join(__dirname, '../../node_modules/.bin/oxlint'), ['--format=json'], {
    cwd: project,
    encoding: 'utf8',
  });
  // Removed before parsing, so that output which is no JSON leaves no folder behind.
  fs.rmSync(project, { recursive: true });
  found = JSON.parse(stdout).diagnostics;
});

test.each(cases.map(([file, code, complaint]) => ({ file, code, complaint })))('$file: $code', ({ file, complaint }) => {
  const messages = found.filter(({ filename }) => filename === file).map(({ message }) => message);
  // Compares the whole list: a second message for the same file fails the test just as a missing
  // one does.
  expect(messages).toEqual(complaint ? [expect.stringContaining(complaint)] : []);
});
