import { expect, type Page } from '@playwright/test';

/** Screens that lie beneath, and tabs that are not shown, keep their texts in the page. */
export const controlsOf = (page: Page) => {
  const text = (name: string | RegExp) => page.getByText(name, { exact: true }).filter({ visible: true }).last();
  const button = (name: string) => page.getByRole('button', { name, exact: true }).last();
  const box = (label: string) => text(label).locator('..').getByRole('button').first();
  return {
    text,
    button,
    box,
    async choose(label: string, name: string) {
      await box(label).click();
      await expect(page).toHaveURL(/Pick/);
      await text(name).click();
      await expect(box(label)).toContainText(name);
    },
    async attach(...pictures: string[]) {
      await button('添加附件').click();
      const [chooser] = await Promise.all([page.waitForEvent('filechooser'), button('照片库').click()]);
      await chooser.setFiles(pictures.map(name => `backend/pictures/${name}`));
    },
    async send(nextTab: string) {
      await button('发送').click();
      await expect(page.getByRole('tab', { name: nextTab, selected: true })).toBeVisible();
    },
  };
};
