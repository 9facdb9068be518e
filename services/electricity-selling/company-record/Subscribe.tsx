import { call } from '~/core/api/call';
import { Button } from '~/core/kit/Button';
import { notifyError } from '~/core/kit/errorNotice';
import { LegacyIonicons } from '~/core/kit/icons/LegacyIonicons';
import { useUntilLeft } from '~/core/navigation/useUntilLeft';
import { afterWrite } from '~/core/state/afterWrite';
import { useOneAtATime } from '~/core/state/useOneAtATime';

import { saveRecordConcern, type RecordBaseInfo } from './endpoints';

const [FOLLOW, UNFOLLOW] = ['10', '20'];
const star = { type: LegacyIonicons, name: 'ios-star', size: 22 };

/** The star by which a user follows a record. It takes its colour from the record, once that has been loaded again. */
export function Subscribe({ record, reload }: { record: RecordBaseInfo; reload: () => Promise<void> }) {
  const { uuid: recordUuid, companyName, companyNo, isConcern } = record;
  const untilLeft = useUntilLeft();
  const [toggle, isBusy] = useOneAtATime(() => {
    const saving = call(saveRecordConcern, { recordUuid, companyName, companyNo, saveType: isConcern ? UNFOLLOW : FOLLOW });
    return untilLeft(afterWrite(saving, reload), `${companyName ?? ''} ${isConcern ? '取消关注' : '关注'}失败`);
  });
  return (
    <Button
      type="clear"
      size="small"
      icon={star}
      color={isConcern ? '#FFDD33' : '#B3B3B3'}
      aria-label={isConcern ? '取消关注' : '关注'}
      loading={isBusy}
      onPress={() => void toggle().catch(notifyError)}
    />
  );
}
