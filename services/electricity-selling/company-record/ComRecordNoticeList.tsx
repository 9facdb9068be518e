import { Text } from 'react-native';

import { SimpleListItem } from '~/core/kit/SimpleListItem';
import { createRecordList } from '~/core/workflow/createRecordList';
import type { CardProps } from '~/core/workflow/RecordList';

import { pagesOf } from '../parts/pagesOf';
import { ComRecordStatusConfigMap } from './ComRecordStatus';
import { listFlowMessages, type FlowMessage } from './endpoints';

/** The one `moduleType` that the app knows. */
const FILING_RECORD = '10';

const status = (code?: string | null, name?: string | null) => (
  <Text style={{ color: ComRecordStatusConfigMap[code ?? '']?.color }}>{name}</Text>
);

function MessageCard({ record: message, index, onPress }: CardProps<FlowMessage>) {
  const isOfRecord = message.moduleType === FILING_RECORD;
  const from = message.lastNodeStatusCode ? <>由{status(message.lastNodeStatusCode, message.lastNodeStatusName)}</> : null;
  const content = (
    <>
      {`${message.objectName ?? ''}  `}
      {isOfRecord && (
        <>
          备案{from}变更为{status(message.nextNodeStatusCode, message.nextNodeStatusName)}
        </>
      )}
    </>
  );
  return <SimpleListItem indexSpacing={index} title={message.operateTime} content={content} onPress={isOfRecord ? onPress : undefined} />;
}

/** The changes of status that the server reports. */
export const ComRecordNoticeList = createRecordList({
  title: '消息',
  usePages: pagesOf(listFlowMessages),
  Card: MessageCard,
  detail: 'ComRecordDetail',
  idOf: ({ moduleUuid }) => moduleUuid,
  paramsOf: ({ moduleUuid }) => ({ uuid: moduleUuid }),
  reloadsOnReturn: false,
});
