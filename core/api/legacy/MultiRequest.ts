/*
 * Runs a group of requests as if it were one. `perform` hands the members to the function in
 * `modes` that `how` names, and each member goes with the same store, so it tells of its own start
 * and result. The group itself ends with a summary text or a `MultiError`.
 */
import { ApiRequest, type RequestStore } from './ApiRequest';
import { RequestError } from './RequestError';

type Members = ApiRequest | readonly Members[];
type Mode = keyof typeof modes;

const messageOf = (error: unknown) => (error instanceof Error ? error.message : String(error));

export class MultiError extends RequestError {
  /** Made from a text and the members' errors, or from the errors alone. */
  constructor(...parts: [message: string, ...errors: unknown[]] | unknown[]) {
    const [first, ...rest] = parts;
    // A text in first place is taken as the message, so an error that is itself a text cannot lead
    // a list of errors alone.
    const errors = typeof first === 'string' ? rest : parts;
    super(typeof first === 'string' ? first : `${errors.length}个异常`, 'MultiError');
    this.addNote(errors.map(error => (error instanceof RequestError ? error.note : undefined)));
  }
}

const modes = {
  async merge(members: ApiRequest[], store: RequestStore) {
    const errors: unknown[] = [];
    // Each failure is caught at its member, so every member is waited for. Of three with one
    // failing, the error says `success:2,fail:1`.
    await Promise.all(members.map(member => member.go(store).catch((error: unknown) => errors.push(error))));
    if (!errors.length) return `multi merge request done total:${members.length}`;
    const successes = members.length - errors.length;
    throw new MultiError(`multi merge request done,success:${successes},fail:${errors.length}`, ...errors);
  },

  async all(members: ApiRequest[], store: RequestStore) {
    const done: number[] = [];
    const run = async (member: ApiRequest, place: number) => {
      try {
        await member.go(store);
        done.push(place);
      } catch (error) {
        // `place` counts from 0, and `done` lists the places that had succeeded by then. The
        // members still running are not stopped.
        throw new MultiError(`multi all request fail at:${place} and success:${done}, error:${messageOf(error)}`, error);
      }
    };
    await Promise.all(members.map(run));
    return 'multi all request done';
  },

  async chain(members: ApiRequest[], store: RequestStore) {
    for (const [index, member] of members.entries()) {
      try {
        await member.go(store);
      } catch (error) {
        // Steps count from 1, unlike the places in `all`. The members after the failed one are not
        // started.
        throw new MultiError(`multi chain request fail at step:${index + 1} , error:${messageOf(error)}`, error);
      }
    }
    return `multi chain request done total step:${members.length}`;
  },
};

/** Runs several requests as one; each keeps its own handlers. */
export class MultiRequest extends ApiRequest<string> {
  private readonly members: ApiRequest[];
  private how: Mode = 'merge';

  constructor(...members: Members[]) {
    super();
    this.members = members.flat(Infinity as 1) as ApiRequest[];
  }

  static merge(...members: Members[]) {
    return new MultiRequest(...members);
  }

  static all(...members: Members[]) {
    return new MultiRequest(...members).mode('all');
  }

  static chain(...members: Members[]) {
    return new MultiRequest(...members).mode('chain');
  }

  addRequest(member: ApiRequest) {
    this.members.push(member);
    return this;
  }

  mode(how: Mode) {
    this.how = how;
    return this;
  }

  protected perform(store: RequestStore) {
    return modes[this.how](this.members, store);
  }

  /** The members have told the store of their results; the group has only its end to tell. */
  protected override finish(store: RequestStore, summary: string) {
    // Run without a result, so the success handlers of a group get undefined; the summary goes to
    // the caller of `go`.
    this.succeeded.run(store);
    return summary;
  }

  /**
   * Fail handlers of a group are given the text, while the caller gets the error itself.
   */
  protected override reason(error: unknown) {
    return messageOf(error);
  }
}
