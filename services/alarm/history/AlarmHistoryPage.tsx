import { PageSwitch } from '../PageSwitch';
import { LegacyAlarmHistory } from './LegacyAlarmHistory';
import { NewAlarmHistory } from './NewAlarmHistory';

export const AlarmHistoryPage = () => <PageSwitch New={NewAlarmHistory} Legacy={LegacyAlarmHistory} />;
