/** @jest-environment node */
import { BUSINESS, legacy } from '~/backend/legacy';
import { LoginOverError } from '~/core/errors/errors';
import { clearLoginToken } from '~/core/login/loginToken';
import { startLocalBackEnd } from '~/core/testing/localBackEnd';
import { delay } from '~/core/tools/basics';

import { confirmAlarm, queryAlarms } from './alarmService';
import { ApiRequest, createApiMiddleware } from './ApiRequest';
import { AuthRequest } from './AuthRequest';
import { BusinessRequest } from './BusinessRequest';
import { MODULE } from './codes';
import { CommonRequest } from './CommonRequest';
import { FormRequest } from './FormRequest';
import { getDeviceMeasureValue } from './getDeviceMeasureValue';
import { MeasureRequest } from './MeasureRequest';
import { MSApi } from './MSApi';
import { MultiError, MultiRequest } from './MultiRequest';
import { parseList } from './parseList';
import { IOError, netError, RequestError } from './RequestError';
import { findElement, readText } from './xml';

const backEnd = startLocalBackEnd();

/** Answers with what came in, and remembers it. */
const received: Record<string, unknown>[] = [];
const echo = ({ args }: { args: Record<string, unknown> }) => {
  received.push(args);
  return args;
};
// One handler answers three ways of calling: a method of a business module, a service called by
// its own name, and a method of the common service. `received` thus holds the fields of whichever
// form came in.
legacy.on(BUSINESS, MODULE.RESOURCE, 'echo', echo);
legacy.on('echo', '', '', echo);
legacy.on('MireloEnergy_CommonService', '', 'echo', echo);

const dispatched: unknown[] = [];
/**
 * The state has a load under way for 1 and nothing for 2, which the path tests of `ignore` depend
 * on. `dispatch` returns the action, as a Redux store does.
 */
const store = {
  getState: () => ({ resource: { load: { 1: { isRequesting: true } } } }),
  dispatch: <Action>(action: Action) => (dispatched.push(action), action),
};

beforeEach(() => {
  // Setting the length empties both arrays in place, as `echo` and `store` keep writing to these
  // same two.
  received.length = dispatched.length = 0;
  // A business form is not sent without a token, and some tests clear the login, so each test
  // signs in anew.
  backEnd.signIn();
});

/**
 * Takes its outcome from the constructor: an `Error` is thrown, anything else is the result. The
 * course of a request can thus be tested without a back end.
 */
class Given extends ApiRequest {
  constructor(private readonly outcome: unknown) {
    super();
  }

  protected async perform() {
    if (this.outcome instanceof Error) throw this.outcome;
    return this.outcome;
  }
}

describe('a request object', () => {
  test('tells the store of its start, and of what came', async () => {
    const base = { type: 'LOAD', orgNo: '1' };
    // Every run dispatches a start and an end, so these three results and the failure below make
    // eight actions. An array is told as `records`, another result as `record`.
    for (const result of [[], 'text', undefined]) await new Given(result).general(base).go(store);
    const failure = new Error('no');
    // `toBe` asks for the very same error object, not one worded anew.
    await expect(new Given(failure).general(base).go(store)).rejects.toBe(failure);
    const start = { ...base, isRequesting: true };
    expect(dispatched).toEqual([
      start,
      { ...base, records: [] },
      start,
      { ...base, record: 'text' },
      start,
      { ...base, record: undefined },
      start,
      { ...base, error: failure },
    ]);
  });

  // The last column counts the dispatched actions. A skipped request does not even tell its start,
  // and gives `ignored` as its result.
  test.each([
    ['a path that holds true', 'resource.load.1.isRequesting', 'ignored', 0],
    ['a path that holds nothing', 'resource.load.2.isRequesting', 'done', 1],
    ['a test that says so', () => true, 'ignored', 0],
  ])('is skipped by %s', async (_name, test, result, actions) => {
    expect(
      await new Given('done')
        .ignore(test)
        .start('STARTED')
        .success(() => 'done')
        .go(store),
    ).toBe(result);
    expect(dispatched).toHaveLength(actions);
  });

  test('runs every handler, whatever the others do, and then says that one failed', async () => {
    const seen: string[] = [];
    const request = new Given('done')
      .success(() => {
        // This error must neither keep the second success handler from running nor reach the fail
        // handler as it is. What arrives there is the text that speaks for all handlers together.
        throw new Error('first');
      })
      .success(() => seen.push('second'))
      .fail((_store, error) => seen.push((error as Error).message));
    await expect(request.go(store)).rejects.toThrow('merge method run with error');
    expect(seen).toEqual(['second', 'merge method run with error']);
  });

  test('keeps its note to itself when asked to', async () => {
    const failures: unknown[] = [];
    const keepNote = (error: unknown) => failures.push((error as RequestError).note);
    // Called in the steps of a Redux middleware: store, next, action. The `next` given here marks
    // what it is passed, so the last check can tell a plain action from a request that was run.
    const run = createApiMiddleware(result => result, keepNote)(store)(action => ['next', action]);
    // The failure goes to `keepNote` and does not reject here, or this line would end the test.
    await run(new Given(new IOError()));
    await run(new Given(new IOError()).dontNote());
    // The second failure is handed over as well, but without its note.
    expect(failures).toEqual([netError, undefined]);
    expect(run({ type: 'PLAIN' })).toEqual(['next', { type: 'PLAIN' }]);
  });

  test('ends with the login, so that nothing of it reaches the next user', async () => {
    // The reply is held back for 300 ms. The login ends after 20 ms and the next user comes after
    // 60 ms, so the request has to fail in between, long before its reply is due.
    await backEnd.fail({ match: 'echo', delay: 300, reply: {} });
    const running = CommonRequest.setupJson('echo').general({ type: 'LOAD' }).go(store);
    setTimeout(clearLoginToken, 20);
    setTimeout(() => {
      dispatched.push('the next user');
      backEnd.signIn('demofew');
    }, 60);
    await expect(running).rejects.toThrow('登录已变更');
    // Outlasts the delayed reply, so that an action dispatched late would show up in the list
    // below.
    await delay(400);
    expect(dispatched).toEqual([
      { type: 'LOAD', isRequesting: true },
      { type: 'LOAD', error: expect.any(LoginOverError) },
      'the next user',
    ]);
  });
});

describe('a form', () => {
  test('carries what the endpoint expects', async () => {
    await BusinessRequest.setupJson(MODULE.RESOURCE, 'echo').fetch();
    await BusinessRequest.setupJson(MODULE.RESOURCE, 'echo', [1, 'a'], '1100').fetch();
    await CommonRequest.setupJson('echo').fetch();
    await new AuthRequest('echo', 'json').fetch();
    await new AuthRequest('echo', 'json').bodyAppend('a', 5).bodyAppend('b', 'text').bodyAppend('c', undefined).fetch();
    const call = { module: 'Resource_Handler', method: 'echo' };
    // The number 5 arrives as the text `5`, and undefined, which has no JSON text, as an empty
    // field. Without an organisation there is no `buro`, and the common call without a param has
    // no `param` field, while the business call sends its default `{}`.
    expect(received).toEqual([
      { ...call, param: '{}' },
      { ...call, param: [1, 'a'], buro: '1100' },
      { method: 'echo' },
      {},
      { a: '5', b: 'text', c: '' },
    ]);
  });

  const asked = () => BusinessRequest.setupJson(MODULE.RESOURCE, 'echo');
  // The code travels in a header and the body is the reason, which becomes part of the error's
  // message.
  const refused = (code: string) => ({ headers: { ReplyCode: code }, reply: '为什么' });

  // The last column is the note. Code 5001 fails with a message but has no note. In the last row
  // the code is `0000`, so the reply is accepted and only reading it as JSON fails, which is not
  // worded as an error of the endpoint.
  test.each([
    ['no connection', { drop: true }, 'Network request failed', netError],
    ['another code', refused('9999'), '请求错误,9999,为什么', { id: -7, title: '请求异常', text: '为什么', type: 'warn' }],
    ['no code', { reply: '<html>' }, '请求错误,undefined,<html>', { id: -7, title: '请求异常', type: 'warn' }],
    ['no record', refused('5001'), '请求错误,5001,为什么', undefined],
    ['no JSON', { headers: { ReplyCode: '0000' }, reply: '<html>' }, 'Reply is not JSON', undefined],
  ])('fails with %s', async (_name, what, message, note) => {
    await backEnd.fail({ match: 'echo', ...what });
    // Catching gives the error as a value, so that both its message and its note can be checked.
    const error = await asked()
      .fetch()
      .catch((reason: unknown) => reason);
    expect(error).toMatchObject({ message });
    expect((error as RequestError).note).toEqual(note);
  });

  // `times` says how many calls are refused, and a refused call does not reach `echo`. For 7002
  // the repeat gets through and so does the second request, which makes 2 received. For 7001 the
  // call and its one repeat are both refused, so only the second request arrives. For 7003 there
  // is no repeat, and again 1 arrives.
  test.each([
    ['7002', 1, undefined],
    ['7001', 2, '请求错误,7001,为什么'],
    ['7003', 1, '请求错误,7003,为什么'],
  ])('answered %s %d times is repeated only for a rejected token, and once', async (code, times, message) => {
    await backEnd.fail({ match: 'echo', ...refused(code), times });
    const outcome = asked().fetch();
    await (message ? expect(outcome).rejects.toThrow(message) : expect(outcome).resolves.toBeTruthy());
    await asked().fetch();
    expect(received).toHaveLength(message ? 1 : 2);
  });

  test('is not sent when nobody is signed in, unless it needs no token', async () => {
    clearLoginToken();
    await expect(asked().fetch()).rejects.toThrow('无用户凭证，用户未登录或已登出');
    await CommonRequest.setupJson('echo').fetch();
    // The business call left no trace here: it was refused before anything was sent.
    expect(received).toEqual([{ method: 'echo' }]);
  });

  test('has one reply form', () => {
    // The constructor has already chosen `text`. Choosing the same again is allowed; `json()`
    // throws at once, before any call.
    expect(() => new FormRequest('any', 'text').text().json()).toThrow('form request response parse has set to text');
  });
});

describe('a group', () => {
  const failing = (message: string) => new IOError(message);
  // Each member dispatches `DONE` when it succeeds, so the length of `dispatched` is the number of
  // members that did.
  const members = (...outcomes: unknown[]) => outcomes.map(outcome => new Given(outcome).success('DONE'));

  // The last column is that number. In a chain of three whose second fails it is 1, as the third
  // is never started. It is left open for the failing `all`, which rejects without waiting for its
  // other members.
  test.each([
    ['merge', [1, failing('b'), 3], 'multi merge request done,success:2,fail:1', 2],
    ['merge', [1, 2], 'multi merge request done total:2', 2],
    ['all', [failing('a'), 2], 'multi all request fail at:0 and success:, error:a', undefined],
    ['all', [], 'multi all request done', 0],
    ['chain', [1, failing('b'), 3], 'multi chain request fail at step:2 , error:b', 1],
    ['chain', [1, 2], 'multi chain request done total step:2', 2],
  ] as const)('%s of %j', async (mode, outcomes, text, done) => {
    const told: unknown[] = [];
    const group = MultiRequest[mode](members(...outcomes))
      .success((_store, result) => told.push(result))
      .fail((_store, reason) => told.push(reason));
    const result = await group.go(store).catch((error: MultiError) => {
      // The single failing member passes its note on as it is, not wrapped in a list.
      expect(error.note).toEqual(netError);
      return error.message;
    });
    expect(result).toBe(text);
    // Fail handlers are told the text and success handlers undefined, so one entry shows both
    // which kind ran and what it was given.
    expect(told).toEqual([text.includes('fail') ? text : undefined]);
    if (done !== undefined) expect(dispatched).toHaveLength(done);
  });

  test('counts the errors when it has no text of its own', () => {
    expect(new MultiError(failing('a'), failing('b')).message).toBe('2个异常');
  });
});

describe('the measurement service', () => {
  // Two devices and two tags make four pairs, of which the local back end has a value for one.
  const ask = () => MeasureRequest.setup([11000107, 2], ['GEN_Ua', 'none']);

  test('gives every value that was asked for a place', async () => {
    const values = await ask()
      .success((_store, measured) => measured)
      .go(store);
    const reading = { value: expect.any(Number), t: expect.any(Number) };
    expect(values).toEqual({ 11000107: { GEN_Ua: reading, none: undefined }, 2: { GEN_Ua: undefined, none: undefined } });
    // `toEqual` takes a key that holds undefined for a missing one, so the keys need a check of
    // their own.
    expect(Object.keys((values as Record<string, object>)[2]!)).toEqual(['GEN_Ua', 'none']);
  });

  const answer = (reply: object) => ({ reply: `<a><return>${JSON.stringify(reply)}</return></a>` });

  test('loses no value by an entry that is none', async () => {
    // The first two entries are no objects and must be passed over without losing the third.
    const content = [null, 'offline', { DEV_ID: 2, MEASURETAG: 'none', VALUE: 5, T: '2026-01-02 03:04:05' }];
    await backEnd.fail({ match: 'batchQueryMeasureJSON', ...answer({ errorCode: 0, content }) });
    const values = await ask()
      .success((_store, measured) => measured)
      .go(store);
    // The time in the reply names no zone and is read as local time, hence the local date here;
    // its month counts from 0.
    const reading = { value: 5, t: new Date(2026, 0, 2, 3, 4, 5).getTime() };
    expect(values).toEqual({ 11000107: { GEN_Ua: undefined, none: undefined }, 2: { GEN_Ua: undefined, none: reading } });
  });

  test('takes any text for a device, and writes into no other object for it', async () => {
    await backEnd.fail({ match: 'batchQueryMeasureJSON', ...answer({ errorCode: 0, content: [] }) });
    const values = await MeasureRequest.setup('__proto__', 'GEN_Ua')
      .success((_store, measured) => measured)
      .go(store);
    // In an ordinary object this key would lead to the prototype shared by all objects: the
    // reading would be written there, and the list of keys would be empty.
    expect(Object.keys(values as object)).toEqual(['__proto__']);
  });

  // The text `'0'` is not the number 0, so it fails although it looks like success. Code 3 is kept
  // on the error, but without a reason it is worded like an unreadable reply.
  test.each([
    ['an HTML page', { reply: '<html><br>502</html>' }, '量测信息解析错误', undefined],
    ['a code that is no number', answer({ errorCode: '0', errorReason: 'x', content: [] }), '量测信息请求错误', '0'],
    ['a code without a reason', answer({ errorCode: 3 }), '量测信息解析错误', 3],
  ])('fails with %s', async (_name, what, text, code) => {
    await backEnd.fail({ match: 'batchQueryMeasureJSON', ...what });
    await expect(ask().go(store)).rejects.toMatchObject({ code, note: { title: '量测异常', text } });
  });

  test('is not the only one: the micro-API gateway knows current values too', async () => {
    const list = [{ DEV_ID: 1, MEASURETAG: 'A', VALUE: 5, T: '2026-01-02 03:04:05' }];
    const reply = { code: 200, type: 'ListData', data: { message: '', list } };
    // Matches the request by its body, which shows how pairs are sent: the device as `key`, the
    // tag as `value`.
    await backEnd.fail({ match: '[{"key":1,"value":"A"},{"key":1,"value":"B"}]', reply });
    const t = new Date(2026, 0, 2, 3, 4, 5).getTime();
    // Two tags were asked for and one was answered. Unlike `MeasureRequest`, this function leaves
    // no place for the other.
    expect(await getDeviceMeasureValue(1, ['A', 'B'])).toEqual([{ deviceId: 1, measureKey: 'A', value: 5, t }]);
  });

  test.each([
    ['the first element of a name, prefixed ones aside', '<s:return>1</s:return><return id="a">2</return><return>3</return>', '2'],
    ['an element around one of its name', '<return>1<return/><return>2</return></return>3', '1<return/><return>2</return>'],
    ['an element after what only looks like one', '<!-- <return> --><a><![CDATA[<return>]]></a><return\n>1</return>', '1'],
    ['an empty element', '<a><return/></a>', ''],
    ['no part of a reply that was cut off', '<return>1', undefined],
  ])('reads %s', (_name, source, content) => {
    // The content comes back as written, with inner tags kept. An empty element gives an empty
    // text, and one without its end gives undefined, so the two can be told apart.
    expect(findElement(source, 'return')).toBe(content);
  });

  test('reads long texts as they were meant', () => {
    // Entities are decoded once, so `&amp;lt;` becomes `&lt;` and not `<`, and within CDATA
    // nothing is decoded.
    const text = `&lt;a&gt; &amp;lt; &#65;&#x4e2d;${' &quot;'.repeat(60_000)}<![CDATA[&lt;]]>&apos;`;
    expect(readText(text)).toBe(`<a> &lt; A中${' "'.repeat(60_000)}&lt;'`);
  });

  // These values hold the text between two records in places where no record of the outer list
  // ends, or something that resembles it, so a cut there must not split the list.
  test.each<[string, unknown]>([
    ['records with records of their own', [{ a: [{ b: 1 }, { b: 2 }] }, { a: [] }, { a: '},{' }, { a: '"},{"' }]],
    ['a list of lists', [[{ a: 1 }, { a: 2 }], [{ a: 3 }]]],
    ['a record', { a: [{ b: 1 }, { b: 2 }] }],
  ])('parses %s as a whole, wherever its text is cut', async (_name, value) => {
    const json = JSON.stringify(value);
    // Cuts at every position, both ends included, where one of the two texts is empty.
    for (let at = 0; at <= json.length; at++) expect(await parseList([json.slice(0, at), json.slice(at)])).toEqual(value);
    // Without its last character the text is incomplete, and has to fail instead of giving the
    // records read so far.
    await expect(parseList([json.slice(0, -1)])).rejects.toThrow(SyntaxError);
  });

  test('answers for alarms too, with texts that need escaping', async () => {
    const reply = (code: string, text: string) => `<return><ResultCode>${code}</ResultCode><ResultText>${text}</ResultText></return>`;
    // The match contains the escaped form of `<1>`, so this reply is used only if the request
    // escaped its parameter.
    await backEnd.fail({ match: '>&lt;1&gt;</buro>', reply: reply('0', '[{"EVENTDESC":"A相&lt;过流&gt;&amp;\\"停\\""}]') });
    await backEnd.fail({ match: 'n0:confirm', reply: reply(' 0', '已确认过') });
    expect(await queryAlarms('<1>', '2')).toEqual([{ EVENTDESC: 'A相<过流>&"停"' }]);
    // The code is compared as written: with its leading space ` 0` is not `0`, so the call counts
    // as refused and the result text becomes the message.
    await expect(confirmAlarm(7, 'demo')).rejects.toMatchObject({ code: ' 0', message: '已确认过' });
  });
});

describe('the rest-service methods', () => {
  test('send their arguments under the names of the back end, and check the status of some', async () => {
    // Each reply serves one call, in this order. Status 0 gives the result; status 1 rejects with
    // the message, or with a general text when that is empty. The patrol list does not check the
    // status, so its reply with 5 comes back whole.
    const replies = [{ status: 0, result: ['row'] }, { status: 1, message: '' }, { status: 1, message: '无权限' }, { status: 5 }];
    for (const reply of replies) await backEnd.fail({ match: 'rest-service', reply, times: 1 });
    const filter = { status: ['a', 'b'], startTime: new Date(2026, 0, 2, 3, 4, 5) };
    expect(await MSApi.queryRepairTaskList(20, undefined, filter)).toEqual(['row']);
    // The rejection is a plain text and not an `Error`, hence `toBe`.
    await expect(MSApi.queryFlawCount()).rejects.toBe('service response error');
    await expect(MSApi.queryFlawCount({ level: 'x' })).rejects.toBe('无权限');
    expect(await MSApi.queryPatrolList()).toEqual({ status: 5 });
    // Other requests may have been sent as well, so only the bodies for the rest service are kept.
    // Fields left undefined are absent from them.
    const bodies = backEnd.sent.flatMap(({ line, body }) => (line.includes('rest-service') ? [JSON.parse(String(body))] : []));
    expect(bodies).toEqual([
      { start: 20, limit: 10, status: 'a,b', startTime: '2026-01-02 03:04:05' },
      {},
      { flawLevel: 'x' },
      { start: 0, limit: 10 },
    ]);
  });
});
