import { View } from 'react-native';

import { useFormInstance } from '~/core/form/Form';
import { useFieldValue } from '~/core/form/useFormValue';
import { valueAt } from '~/core/form/valueAt';
import { Button } from '~/core/kit/Button';
import { styleFactory, useThemedStyles } from '~/core/kit/ThemeProvider';
import { useNavigation } from '~/core/navigation/navigation';
import type { FlawParams } from '~/services/flaw/createFlaw';
import type { FlawListParams } from '~/services/flaw/createFlawList';
import type { FlawBean } from '~/services/flaw/flawBean';

import type { FlawRoutes } from '../lines';

interface ReportRelatedFlawProps {
  /** The fields that take the flaw's id and its number. */
  name: { id: string; no: string };
  routeNameMap: FlawRoutes;
  /** The device that the finding is about, and what was found: a new flaw starts with them. */
  getAsset: () => { id: unknown; name: unknown };
  getDesc?: () => string | undefined;
}

const asText = (value: unknown) => (value == null ? undefined : String(value));

/** Links a finding of the task in the form around to a flaw: a new one, or one of the list. */
export function ReportRelatedFlaw({ name, routeNameMap, getAsset, getDesc }: ReportRelatedFlawProps) {
  const styles = useThemedStyles(rowStyles, []);
  const form = useFormInstance();
  const { navigate } = useNavigation();
  const number = useFieldValue<string | undefined>(name.no);

  const link = ({ uuid, flawNo }: FlawBean) =>
    form.batch(() => {
      form.change(name.id, uuid);
      form.change(name.no, flawNo);
    });
  const report = () => {
    const asset = getAsset();
    navigate(routeNameMap.detail, {
      detail: {
        factoryId: asText(valueAt(form, 'factoryId')),
        factoryName: valueAt(form, 'factoryName'),
        qxxxms: getDesc?.(),
        assetId: asText(asset.id),
        assetName: asText(asset.name),
      },
      onNewFlaw({ value }, screen) {
        link(value);
        screen.close();
      },
    } satisfies FlawParams);
  };
  const choose = () => navigate(routeNameMap.list, { onFlawSelect: link } satisfies FlawListParams);

  return (
    <View style={styles.row}>
      <Button type="clear" size="small" title="缺陷填报" onPress={report} style={styles.link} />
      <Button type="clear" size="small" title={number || '关联缺陷'} onPress={choose} style={styles.link} />
    </View>
  );
}

const rowStyles = styleFactory(theme => ({
  row: { flexDirection: 'row', alignItems: 'center', height: 36, backgroundColor: theme.fill_base },
  link: { flexGrow: 1 },
}));
