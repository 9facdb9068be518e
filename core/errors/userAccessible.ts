/** An error class whose errors may be shown to users answers `{name, message}` under this key. */
export const UserAccessibleErrorSymbol = Symbol.for('UserAccessibleError');

export interface UserAccessible {
  name: string;
  message: string;
}

/** An error whose message is written for the user. */
export class UserAccessibleError extends Error {
  override name = 'UserAccessibleError';

  [UserAccessibleErrorSymbol](): UserAccessible {
    return { name: '提示', message: this.message };
  }
}

function answer(error: unknown): UserAccessible | undefined {
  const method = (error as { [UserAccessibleErrorSymbol]?: () => UserAccessible } | null | undefined)?.[UserAccessibleErrorSymbol];
  return typeof method === 'function' ? method.call(error) : undefined;
}

/** The short title that an error offers to users, if it offers one. */
export const getUserAccessibleErrorName = (error: unknown) => answer(error)?.name || undefined;

/** The text that an error offers to users, if it offers one. */
export const getUserAccessibleErrorMessage = (error: unknown) => answer(error)?.message || undefined;

/** What a user reads for an HTTP status; below 500 the server's own text follows. */
export function getPrettyHttpMessage(status: number, serverText?: string) {
  if (status >= 500) return '服务器开小差了';
  return status >= 400 && serverText ? `请求错误，${serverText}` : '请求错误';
}
