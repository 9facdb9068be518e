import { test as base, expect, type Page } from '@playwright/test';
import { spawn } from 'node:child_process';
import { once } from 'node:events';

interface Fault {
  /** Found in the request's line, its service name or its body. */
  match: string;
  delay?: number;
  drop?: boolean;
  status?: number;
  reply?: unknown;
  times?: number;
}

/** Each worker has a back end of its own, so that one flow's faults and changes meet no other flow. */
export const test = base.extend<{ fault: (fault: Fault) => Promise<void> }, { backEnd: string }>({
  backEnd: [
    async ({}, provide, { parallelIndex }) => {
      const port = 8100 + parallelIndex;
      const server = spawn(process.execPath, ['--import', 'tsx', 'backend/server.ts'], {
        env: { ...process.env, PORT: String(port) },
        stdio: ['ignore', 'pipe', 'inherit'],
      });
      await once(server.stdout, 'data');
      await provide(`http://localhost:${port}`);
      server.kill();
      await once(server, 'exit');
    },
    { scope: 'worker' },
  ],
  baseURL: ({ backEnd }, provide) => provide(backEnd),
  fault: async ({ request }, provide) => {
    await provide(async fault => expect(await request.post('/_relay/faults', { data: fault })).toBeOK());
    await request.delete('/_relay/faults');
  },
});

export { expect };

/** The agreement's consent, which every first visit asks for. */
export async function accept(page: Page, address = '/') {
  await page.goto(address);
  await page.getByRole('button', { name: '同意并进入' }).click();
}

export async function fillIn(page: Page, user: string, password = 'demo1234') {
  await page.getByPlaceholder('用户名/手机号').fill(user);
  await page.locator('input[type=password]').fill(password);
  await page.getByRole('checkbox').click();
}

export const submit = (page: Page) => page.getByRole('button', { name: '登录', exact: true }).click();

/** From a first visit to the home of the user's generation. */
export async function signIn(page: Page, user = 'demo') {
  await accept(page);
  await fillIn(page, user);
  await submit(page);
  await expect(page.getByRole('tab', { name: '我的' })).toBeVisible();
}
