/** How most families word a step's two writes. */
export const saveTexts = { success: '保存成功', failure: '保存失败' };
export const sendTexts = { success: '操作成功', failure: '操作失败' };
