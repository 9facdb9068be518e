import { call, delay } from 'typed-redux-saga';

import { call as callEndpoint } from '~/core/api/call';
import type { Id } from '~/core/api/replyParts';
import { Button } from '~/core/kit/Button';
import { notifyError } from '~/core/kit/errorNotice';
import { Messager } from '~/core/kit/Messager';
import { queryClient } from '~/core/query/queryClient';
import { requestKeyOf } from '~/core/query/useRequest';
import { useOneAtATime } from '~/core/state/useOneAtATime';
import { useSagaTask } from '~/core/store/tasks';

import { getRunData, readController } from '../endpoints';

const CONTROLLER_TIME = 3000;

/** Where the controller has not answered yet, once more a little later. The cache keeps the very list while its content stays. */
function* reloadRunData(sbid: Id) {
  const queryKey = [...requestKeyOf(getRunData), { sbid }];
  const reload = () => queryClient.invalidateQueries({ queryKey });
  const before = queryClient.getQueryData(queryKey);
  yield* call(reload);
  if (queryClient.getQueryData(queryKey) !== before) return;
  yield* delay(CONTROLLER_TIME);
  yield* call(reload);
}

/** Asks the service to read the device's controller now. */
export function ReadOperator({ deviceId: sbid }: { deviceId?: Id }) {
  const task = useSagaTask();
  const [read, isReading] = useOneAtATime(async () => {
    if (sbid === undefined) return;
    try {
      await callEndpoint(readController, { sbid });
      Messager.success('请求读取成功');
      task.run(reloadRunData, sbid);
    } catch (error) {
      notifyError(error, '请求读取失败');
    }
  });
  return (
    <Button title="读取" color="transparent" disabledColor="transparent" loading={isReading} disabled={isReading} onPress={() => read()} />
  );
}
