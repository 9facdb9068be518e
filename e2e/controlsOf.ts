import { expect, type Page } from '@playwright/test';

import { pause } from './doubleTap';

const groups = { DistributionOps: '配电运维', SafeProduction: '安全生产' };

/** Screens that lie beneath, and tabs that are not shown, keep their texts in the page. */
export const controlsOf = (page: Page) => {
  const text = (name: string | RegExp) => page.getByText(name, { exact: true }).filter({ visible: true }).last();
  const button = (name: string) => page.getByRole('button', { name, exact: true }).last();
  const box = (label: string) => text(label).locator('..').getByRole('button').first();
  /** A record takes no press for a moment after its step has changed, and a flow may have filled in the next one by then. */
  async function pressSend() {
    await pause(page);
    await button('发送').click();
  }
  return {
    text,
    button,
    box,
    pressSend,
    /** From the legacy home, or from all services, where the way back from a tile leads. */
    async tile(group: keyof typeof groups, name: string) {
      const tab = page.getByRole('tab', { name: groups[group] });
      await expect(tab.or(button('更多')).first()).toBeVisible();
      if (await tab.isHidden()) await button('更多').click();
      await tab.click();
      await page.getByTestId(group).getByText(name, { exact: true }).click();
    },
    /** Each screen must have gone before the next is left. */
    async back(screens = 1) {
      for (let left = 0; left < screens; left++) {
        const before = page.url();
        await button('返回').click();
        await expect(page).not.toHaveURL(before);
      }
    },
    async choose(label: string, name: string) {
      await box(label).click();
      await expect(page).toHaveURL(/Pick/);
      await text(name).click();
      await expect(box(label)).toContainText(name);
    },
    async attach(...pictures: string[]) {
      await button('添加附件').click();
      await pause(page);
      const [chooser] = await Promise.all([page.waitForEvent('filechooser'), button('照片库').click()]);
      await chooser.setFiles(pictures.map(name => `backend/pictures/${name}`));
    },
    async send(nextTab: string) {
      await pressSend();
      await expect(page.getByRole('tab', { name: nextTab, selected: true })).toBeVisible();
    },
  };
};
