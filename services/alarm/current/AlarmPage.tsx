import { PageSwitch } from '../PageSwitch';
import { LegacyAlarmPage } from './LegacyAlarmPage';
import { NewAlarmPage } from './NewAlarmPage';

export const AlarmPage = () => <PageSwitch New={NewAlarmPage} Legacy={LegacyAlarmPage} />;
