export const ACCENT = '#187CF5';

/** The toasts of a write that has no name of its own, and "提交" in the question about an unchanged form. */
export const unnamedWrite = { operation: '提交', loadingText: 'loading...', successText: '成功', errorText: '失败' };
