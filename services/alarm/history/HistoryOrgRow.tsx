import { Picker } from '~/core/form/Picker';
import { OrgRow } from '~/core/people/OrgRow';

export const HistoryOrgRow = ({ name, onPress }: { name?: string; onPress: () => void }) => (
  <OrgRow>
    <Picker value={name} placeHolder="请选择用电单位" onPress={() => onPress()} />
  </OrgRow>
);
