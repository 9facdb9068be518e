import { API_HTTP_URL } from '~/core/config/config';
import { LegacyApiError, UnknownOutcomeError } from '~/core/errors/errors';
import { getUserAccessibleErrorMessage, UserAccessibleError } from '~/core/errors/userAccessible';

import { legacyEndpoint } from '../backEnds';
import { type BackEnd, send } from '../pipeline';
import type { Reply } from '../reply';
import { ApiRequest } from './ApiRequest';
import { REPLY_CODE } from './codes';
import { asRequestError, NOTE_API_ERR, RequestError } from './RequestError';

/** The endpoint answered another code than "0000", or none. */
export class FormApiError extends RequestError {
  constructor(
    readonly replyCode: string | undefined,
    readonly replyValue: string,
  ) {
    super(`请求错误,${replyCode},${replyValue}`, 'FormApiError');
    if (replyCode === REPLY_CODE.NO_RECORD) return;
    this.note = { id: NOTE_API_ERR, title: '请求异常', text: replyCode && replyValue, type: 'warn' };
  }
}

/** Words a failure as this family knows it. Only what is `acting` is refused by the app itself, or of unknown outcome. */
function restate(error: unknown) {
  if (error instanceof LegacyApiError) return new FormApiError(error.replyCode ?? undefined, error.replyValue);
  if (!(error instanceof UnknownOutcomeError || error instanceof UserAccessibleError)) return asRequestError(error);
  const worded = new RequestError(error.message);
  worded.addNote({ id: NOTE_API_ERR, title: '请求异常', text: getUserAccessibleErrorMessage(error), type: 'warn' });
  return worded;
}

export const formEndpoint: BackEnd = { ...legacyEndpoint(API_HTTP_URL, undefined, 15_000), restate };

const readers = {
  json: (reply: Reply) => reply.json(),
  text: (reply: Reply) => reply.text(),
};
type ReplyForm = keyof typeof readers;

/** A form posted to the legacy business endpoint. Unless a form is chosen for the reply it comes as it is. */
export class FormRequest<Result = unknown> extends ApiRequest<Result> {
  protected readonly to = formEndpoint;
  private readonly headers = new Headers();
  private body?: FormData;
  private replyForm?: ReplyForm;
  private isActing = false;

  constructor(serviceName: string, replyForm?: ReplyForm) {
    super();
    this.serviceName = serviceName;
    this.replyForm = replyForm;
  }

  get serviceName(): string | null {
    return this.headerGet('ServiceName');
  }

  set serviceName(name: string) {
    this.headerSet('ServiceName', name);
  }

  /** The phone's own unless set. */
  get serialNumber(): string | null {
    return this.headerGet('SerialNumber');
  }

  set serialNumber(id: string) {
    this.headerSet('SerialNumber', id);
  }

  protected headerGet(name: string) {
    return this.headers.get(name);
  }

  headerAppend(name: string, value: string) {
    this.headers.append(name, value);
    return this;
  }

  headerSet(name: string, value: string) {
    this.headers.set(name, value);
    return this;
  }

  /** Anything but a text travels as its JSON text, a missing value as an empty field. */
  bodyAppend(field: string, value: unknown) {
    this.body ??= new FormData();
    this.body.append(field, typeof value === 'string' ? value : (JSON.stringify(value) ?? ''));
    return this;
  }

  json(toAction?: (result: Result) => unknown) {
    return this.read('json', toAction);
  }

  text(toAction?: (result: Result) => unknown) {
    return this.read('text', toAction);
  }

  /** What an endpoint's row says by `acts` and `writes`. */
  acting() {
    this.isActing = true;
    return this;
  }

  /** Makes the call without telling the store. */
  fetch(): Promise<Result> {
    const { headers, body, replyForm, isActing } = this;
    const read = replyForm ? readers[replyForm] : (reply: Reply) => reply;
    const request = { headers: Object.fromEntries(headers.entries()), body, acts: isActing, writes: isActing };
    return send(this.to, request, reply => read(reply) as Result);
  }

  protected perform() {
    return this.fetch();
  }

  private read(form: ReplyForm, toAction?: (result: Result) => unknown) {
    if (this.replyForm && this.replyForm !== form) throw new Error(`form request response parse has set to ${this.replyForm}`);
    this.replyForm = form;
    return toAction ? this.result(toAction) : this;
  }
}
