/*
 * Extends the general controls with those that ticket forms need; input and tab take the last
 * match when several carry the name.
 */
import { expect, type Page } from '@playwright/test';

import { controlsOf } from './controlsOf';

export function ticketControlsOf(page: Page) {
  const controls = controlsOf(page);
  const { button, box, pressSend } = controls;
  const input = (name: string) => page.getByRole('textbox', { name, exact: true }).last();
  return {
    ...controls,
    input,
    tab: (name: string) => page.getByRole('tab', { name, exact: true }).last().click(),
    async pickMyself(label: string) {
      await box(label).click();
      await page.getByPlaceholder('搜索').filter({ visible: true }).fill('陈志远');
      await page.getByRole('treeitem', { name: '陈志远' }).click();
      await expect(box(label)).toContainText('陈志远');
    },
    // Covers sends that ask for confirmation; pressSend alone serves those that do not. The
    // vanished button shows that the ticket was left.
    async send() {
      await pressSend();
      await button('确认').click();
      await expect(button('发送')).toBeHidden();
    },
  };
}
