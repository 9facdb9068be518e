/*
 * Builds the form for a handler of the business service, which goes out with the service token.
 * Its setters append form fields, so assigning one twice sends two fields of that name. The
 * `setup` functions fill a new request, and two of them also choose how the reply is read.
 */
import { AuthRequest } from './AuthRequest';
import { type ModuleName, SERVICE_NAME } from './codes';

/** A call of one handler of the business service. */
export class BusinessRequest<Result = unknown> extends AuthRequest<Result> {
  constructor() {
    super(SERVICE_NAME.BUSINESS);
  }

  set module(name: ModuleName) {
    this.bodyAppend('module', name);
  }

  set method(name: string) {
    this.bodyAppend('method', name);
  }

  set param(param: object) {
    this.bodyAppend('param', param);
  }

  /** The organisation on whose behalf the call is made. */
  set org(orgNo: string | undefined) {
    if (orgNo) this.bodyAppend('buro', orgNo);
  }

  static setup<Result = unknown>(module: ModuleName, method: string, param: object = {}, org?: string): BusinessRequest<Result> {
    // `Object.assign` runs the setters, in the order of these keys.
    return Object.assign(new BusinessRequest<Result>(), { module, method, param, org });
  }

  static setupJson<Result = unknown>(...args: Parameters<typeof BusinessRequest.setup>) {
    return BusinessRequest.setup<Result>(...args).json();
  }

  static setupText(...args: Parameters<typeof BusinessRequest.setup>) {
    return BusinessRequest.setup<string>(...args).text();
  }
}
