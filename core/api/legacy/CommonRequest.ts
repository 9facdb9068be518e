/*
 * Builds a form for the common service from a method name and an optional param, without the token
 * that `AuthRequest` adds; the `setup` functions do it in one call.
 */
import { SERVICE_NAME } from './codes';
import { FormRequest } from './FormRequest';

/** A call of the common service, which wants no token. */
export class CommonRequest<Result = unknown> extends FormRequest<Result> {
  constructor() {
    super(SERVICE_NAME.COMMON);
  }

  set method(name: string) {
    this.bodyAppend('method', name);
  }

  set param(param: unknown) {
    // Without this test `bodyAppend` would send an empty `param` field.
    if (param !== undefined) this.bodyAppend('param', param);
  }

  static setup<Result = unknown>(method: string, param?: unknown): CommonRequest<Result> {
    return Object.assign(new CommonRequest<Result>(), { method, param });
  }

  static setupJson<Result = unknown>(...args: Parameters<typeof CommonRequest.setup>) {
    return CommonRequest.setup<Result>(...args).json();
  }

  static setupText(...args: Parameters<typeof CommonRequest.setup>) {
    return CommonRequest.setup<string>(...args).text();
  }
}
