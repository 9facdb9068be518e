/*
 * Lets the user pick an organisation, lists its wiring diagrams and opens the one that is pressed,
 * with its id as text. The key gives each organisation a freshly mounted list, so nothing local
 * carries over from the one before.
 */
import { Picker } from '~/core/form/Picker';
import { useNavigation } from '~/core/navigation/navigation';
import { OrgRow } from '~/core/people/OrgRow';
import { useOrg } from '~/core/people/useOrg';

import { WiringList } from './WiringList';

export function WiringScreen() {
  const { navigate } = useNavigation();
  const [org, pickOrg, isPending] = useOrg();
  return (
    <>
      <OrgRow>
        <Picker value={org?.orgName} isPending={isPending} onPress={() => void pickOrg()} />
      </OrgRow>
      <WiringList key={org?.orgNo} orgNo={org?.orgNo} onPress={({ id }) => navigate('WiringDiagram', { id: String(id) })} />
    </>
  );
}
