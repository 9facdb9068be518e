/*
 * Takes two kinds of switching ticket through a step of their flow. The first is drafted, saved to
 * learn its number, given steps and sent, then reopened from the list by that number. The second
 * is picked from a filtered list, reviewed with an attachment and looked up under the next filter.
 */
import { expect, signIn, test } from './app';
import { pause } from './doubleTap';
import { ticketControlsOf } from './ticketControlsOf';

test('a drafted switching ticket of the network gets another place, steps by batch, and goes to its review', async ({ page }) => {
  const { text, button, box, choose, input, tab } = ticketControlsOf(page);
  await signIn(page);
  await button('更多').click();
  await tab('生产管理');
  await page.getByTestId('SafeProductionStandard').getByRole('button', { name: '操作票', exact: true }).click();
  await button('倒闸(配网)').click();
  await page
    .getByText(/^PWDZ\d/)
    .first()
    .click();

  await choose('用电单位', 'Korvane电力苏州分公司');
  // Nobody chooses the line here: it follows from the unit, and waiting for it keeps the device
  // choice from running ahead.
  await expect(box('配网线路')).toContainText('10kV湖东111线');
  await button('选择设备').click();
  await page.getByRole('treeitem').getByText('10kV湖东111线').click();
  await button('完成').click();
  await pause(page);
  const [saved] = await Promise.all([page.waitForResponse(/saveInNp/), button('保存').click()]);
  const { task_no: number } = await saved.json();
  await expect(text('保存成功')).toBeVisible();

  await tab('操作步骤');
  await button('批量新增').click();
  // The space separates two steps, so one entry yields 验电 and 拉开开关, whose order is checked after
  // the move.
  await input('操作项目：').fill('验电 拉开开关');
  await button('确定').click();
  await expect(text('拉开开关')).toBeVisible();
  await button('下移').click();
  await expect(page.getByText(/^(验电|拉开开关)$/)).toHaveText(['拉开开关', '验电']);
  // Sending leads back to the list, and its fresh data must be there before the number is tapped.
  await Promise.all([page.waitForResponse(/queryPtmPwdzczpData/), button('发送').click()]);

  await text(number).click();
  await expect(page.getByRole('tab', { name: '审核', selected: true })).toBeVisible();
});

test('a PV switching ticket is reviewed with a picture, and the list then shows it under its next step', async ({ page }) => {
  const { text, button, choose, attach, tab, pickMyself, pressSend } = ticketControlsOf(page);
  // The filter button carries the present choice as its label, hence `from`. Waiting for the Pick
  // address makes sure that the option is tapped there and not a like text on the list.
  const filter = async (from: string, to: string) => {
    await button(from).click();
    await expect(page).toHaveURL(/Pick/);
    await Promise.all([page.waitForResponse(/dzczp\/page/), text(to).click()]);
  };
  await signIn(page);
  await button('更多').click();
  await tab('生产管理');
  await page.getByTestId('SafeProductionStandard').getByRole('button', { name: '操作票', exact: true }).click();
  await filter('全部', '审核');
  await page.getByText('审核人 陈志远').first().click();
  const number = await page.getByRole('heading', { name: /^GFDZ/ }).innerText();

  await attach('tower.jpg');
  // One picture is attached but the second place is expected, because this ticket already holds
  // one.
  await expect(button('删除附件2')).toBeVisible();
  await choose('审查结果', '合格');
  await pickMyself('提交终结人');
  await pressSend();
  await expect(button('发送')).toBeHidden();
  await filter('审核', '终结');
  await expect(text(number)).toBeVisible();
});
