import { CommonTabView } from '~/core/kit/CommonTabView';
import { withHandedParams } from '~/core/navigation/withHandedParams';

import { RecordTab } from './RecordTab';
import type { StandingBook, StandingBookEntry } from './standingBook';

const tabs = [
  { key: 'first', title: '维保情况', kind: 'maintenance' },
  { key: 'second', title: '检修情况', kind: 'recondition' },
] as const;

/** Makes the screen of one entry of a standing book: its upkeep and its repairs, year by year, with their photos. */
export const createRecordCard = (book: StandingBook) =>
  withHandedParams(function RecordCard({ data }: { data: StandingBookEntry }) {
    return <CommonTabView routes={tabs} renderScene={({ route: { kind } }) => <RecordTab kind={kind} calls={book[kind]} entry={data} />} />;
  });
