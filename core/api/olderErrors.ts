import { MicroApiError } from '~/core/errors/errors';
import { getPrettyHttpMessage } from '~/core/errors/userAccessible';

/** The microservice gateway's own error body, as the legacy notices show it. */
export class LegacyMicroServiceError extends Error {
  override name = 'MicroServiceError';

  constructor(
    readonly code: string,
    message: string,
    readonly statusCode?: number,
  ) {
    super(message);
  }

  get prettyMessage() {
    return this.statusCode === undefined
      ? `Request Error ${this.code}, ${this.message}`
      : getPrettyHttpMessage(this.statusCode, `${this.code}，${this.message}`);
  }
}

/** The micro-API gateway's refusal, as the legacy notices show it. */
export class LegacyMicroApiError extends MicroApiError {
  get authFail() {
    return this.isSessionInvalidError;
  }

  get prettyMessage() {
    if (this.code > 50_000) return this.message;
    if (this.code === 50_000) return '服务器开小差了';
    return this.authFail ? '认证过期，请重新登陆' : ['请求错误', this.message].filter(Boolean).join('，');
  }
}
