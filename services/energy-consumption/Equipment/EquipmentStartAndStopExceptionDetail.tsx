import dayjs from 'dayjs';

import { AnalysisCover, AnalysisHud } from '~/core/analysis/AnalysisView';
import { useAnalysis } from '~/core/analysis/useAnalysis';
import { call } from '~/core/api/call';
import { briefMessage } from '~/core/energy/equipment/briefMessage';
import { asNoticeError } from '~/core/errors/errorWording';
import { FormRows, type Row } from '~/core/fields/FormRows';
import { FormReadOnlyContext } from '~/core/form/ControlProvider';
import { readDate } from '~/core/form/dateText';
import { notifyError } from '~/core/kit/errorNotice';
import { AuthSelector } from '~/core/login/auth';
import { withHandedParams } from '~/core/navigation/withHandedParams';
import { useSureWrite } from '~/core/state/useSureWrite';
import { useAppSelector } from '~/core/store/hooks';
import { holds } from '~/core/workflow/holds';

import { ClosingForm } from '../ClosingForm';
import { getEventOrder, HANDLED, handleEventOrder, type StartStopEvent } from './endpoints';

type Values = Record<'orgName' | 'target' | 'taskNo' | 'exceptionDetail' | 'dutyPeople' | 'handleDateTime' | 'sceneRecord', string>;

const DAY = 'YYYY-MM-DD';

const eventRows: Row<Values>[] = [
  { label: '用电单位', name: 'orgName', control: 'value' },
  { label: '对象', name: 'target', control: 'value' },
  { label: '任务编号', name: 'taskNo', control: 'value' },
  { label: '事件内容', name: 'exceptionDetail', control: 'value' },
];

// prettier-ignore
const handlingRows: Row<Values>[] = [
  { label: '值班人员', name: 'dutyPeople', placeholder: '请输入值班人员', rules: { required: true, message: '请输入值班人员' } },
  { label: '处理时间', name: 'handleDateTime', control: 'date', rules: { required: true, message: '请选择处理时间' } },
  { label: '现场管理执行记录', name: 'sceneRecord', multiline: true, placeholder: '请输入现场管理执行记录', rules: { required: true, message: '请现场管理执行记录' } },
];

function HandlingOrder({ data: event }: { data: StartStopEvent }) {
  const user = useAppSelector(AuthSelector.user);
  const load = useAnalysis(getEventOrder, { eventId: event.eventId }, { onError: notifyError });
  const order = load.data;
  const isOpen = order && event.state !== HANDLED;

  const initialValues = order && {
    orgName: event.dwmc,
    target: event.objectName,
    taskNo: order.orderNum,
    exceptionDetail: event.content,
    dutyPeople: order.person,
    handleDateTime: (readDate(order.handleDate, DAY) ?? dayjs()).format(DAY),
    sceneRecord: order.note,
  };
  const write = useSureWrite();
  const save = ({ dutyPeople: person, sceneRecord: note, handleDateTime: handleDate }: Values) => {
    const handling = { eventId: order?.eventId, orderId: order?.orderId, userNo: user?.userNo, userName: user?.userName };
    const find = async () => holds(await call(getEventOrder, { eventId: event.eventId }), { person, note }) || undefined;
    return write<unknown>(() => call(handleEventOrder, { ...handling, person, note, handleDate }), find).catch(error =>
      Promise.reject(asNoticeError(error, briefMessage(error, '获取数据失败'))),
    );
  };

  return (
    <AnalysisCover analysis={load} spinner={false} style={{ flex: 1 }}>
      <ClosingForm<Values>
        subject={({ taskNo }) => `启停异常 ${taskNo}`}
        record={event.eventId}
        initialValues={initialValues}
        save={isOpen ? save : undefined}
      >
        <FormRows title="异常信息" rows={eventRows} />
        <FormReadOnlyContext value={!isOpen}>
          <FormRows title="处理信息" rows={handlingRows} />
        </FormReadOnlyContext>
      </ClosingForm>
      <AnalysisHud of={[load]} />
    </AnalysisCover>
  );
}

export const EquipmentStartAndStopExceptionDetail = withHandedParams(HandlingOrder);
