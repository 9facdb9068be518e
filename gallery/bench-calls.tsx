import { median } from 'es-toolkit';
import { z } from 'zod';

import { call } from '~/core/api/call';
import { serviceTokenManager } from '~/core/api/clients';
import { endpoint } from '~/core/api/endpoint';
import { plain } from '~/core/api/takes';
import { MICRO_SERVICE_ACCESS_KEY, MICRO_SERVICE_BASE_URL } from '~/core/config/config';
import { signIn } from '~/core/session/signIn';
import '~/shell/legacyStore';

import { Compare } from './bench-dispatch';

// 500 calls of either kind, in turns, so that a busy machine slows both.
const ROUNDS = 50;
const CALLS = 10;

const getOrg = endpoint({
  name: 'bench',
  via: 'service',
  path: 'security-openservice/security/GetOrg',
  take: plain(z.object({ orgInfo: z.looseObject({ orgNo: z.string() }) })),
});
const args = { orgNo: '1000' };

/** The time that calls take, one after the other, over that of bare `fetch` for the same replies. */
async function compareCalls() {
  await signIn({ userName: 'demo', password: 'demo1234' });
  const token = await serviceTokenManager.getToken();
  const init = {
    method: 'POST',
    headers: { 'h-ds-accesskey': MICRO_SERVICE_ACCESS_KEY, 'h-ds-token': token!, 'content-type': 'application/json' },
    body: JSON.stringify(args),
  };
  const bare = async () => (await fetch(`${MICRO_SERVICE_BASE_URL}/${getOrg.path as string}`, init)).json();

  const time = async (run: () => Promise<unknown>) => {
    const from = performance.now();
    for (let count = 0; count < CALLS; count++) await run();
    return performance.now() - from;
  };
  const [ours, bares]: [number[], number[]] = [[], []];
  for (let round = 0; round < ROUNDS; round++) {
    ours.push(await time(() => call(getOrg, args)));
    bares.push(await time(bare));
  }
  return median(ours) / median(bares);
}

export default () => <Compare run={compareCalls} />;
