import { MODULE, SERVICE_NAME } from './legacy/codes';

export interface BusinessCall {
  module: keyof typeof MODULE;
  method: string;
  params?: object;
  /** The organisation on whose behalf the call is made. */
  org?: string;
}

export interface CommonCall {
  method: string;
  params?: object;
}

function formOf(fields: Record<string, string | undefined>, form: FormData) {
  for (const [name, value] of Object.entries(fields)) if (value) form.append(name, value);
  return form;
}

/** An operation of one of the business service's handlers, as the legacy endpoint takes it. */
export const businessCall = ({ module, method, params = {}, org }: BusinessCall, form = new FormData()) => ({
  headers: { ServiceName: SERVICE_NAME.BUSINESS },
  body: formOf({ module: MODULE[module], method, param: JSON.stringify(params), buro: org }, form),
});

export const commonCall = ({ method, params }: CommonCall, form = new FormData()) => ({
  headers: { ServiceName: SERVICE_NAME.COMMON },
  body: formOf({ method, param: params && JSON.stringify(params) }, form),
});

/** A service that is called by its own name, with form fields of its own. */
export const namedCall = (serviceName: string, fields: Record<string, string | undefined> = {}, form = new FormData()) => ({
  headers: { ServiceName: serviceName },
  body: formOf(fields, form),
});
