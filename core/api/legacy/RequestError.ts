import { NetworkError } from '~/core/errors/errors';
import { isErrorNotified, setErrorNotified } from '~/core/errors/errorWording';

/** What the notice centre shows for a failed request. */
export interface RequestErrorNote {
  /** Notices of one negative id replace each other. */
  id: number;
  title: string;
  text?: string;
  type: 'warn';
}

export const NOTE_REQUEST_ERR = -7;
export const NOTE_API_ERR = -7;
export const NOTE_LOGIN = -9;

type Notes = RequestErrorNote | undefined | readonly Notes[];

export class RequestError extends Error {
  note?: RequestErrorNote | RequestErrorNote[];

  constructor(message?: string, name = 'RequestError') {
    super(message);
    this.name = name;
  }

  addNote(...notes: Notes[]) {
    const all = [this.note, ...notes].flat(Infinity as 1).filter(Boolean) as RequestErrorNote[];
    this.note = all.length > 1 ? all : all[0];
  }
}

export const netError: RequestErrorNote = {
  id: NOTE_REQUEST_ERR,
  title: '连接异常',
  text: '请检查网络环境',
  type: 'warn',
};

/** No reply came: no connection, refused, or too late. */
export class IOError extends RequestError {
  constructor(message?: string) {
    super(message, 'IOError');
    this.note = netError;
  }
}

/** Words the pipeline's network failure as this family knows it. */
export function asRequestError(error: unknown) {
  if (!(error instanceof NetworkError)) return error;
  const worded = new IOError(error.message);
  if (isErrorNotified(error)) {
    worded.note = undefined;
    setErrorNotified(worded);
  }
  return worded;
}
