import { memo, useMemo, useState } from 'react';

import { FormRows, type Row } from '~/core/fields/FormRows';
import { Form, useFormInstance } from '~/core/form/Form';
import { useHandedForm } from '~/core/form/useHandedForm';
import { valueAt } from '~/core/form/valueAt';
import { SafeInputScrollView } from '~/core/kit/SafeInputScrollView';
import { useNavigationParam, wrapStackNavigation, type LegacyNavigation } from '~/core/navigation/navigation';

import { NORMAL, type Cabinet } from '../records';
import { AbnormalDialog, abnormalRows } from './AbnormalDialog';
import { DoneButton } from './DoneButton';
import { EntryTabs } from './EntryTabs';
import { ReportRelatedFlaw } from './ReportRelatedFlaw';
import { StateTile, TileGrid } from './StateTile';
import { itemStates } from './tileStates';
import { useNames } from './useNames';

const findingRows = abnormalRows('errDescribe', 'errHarm', 'errAdvice', 'fjUuids');
const flawRoutes = { list: 'FlawList', detail: 'Flaw' };
const wideLabel = { width: 132 };

/** The readings and state items of one sub-asset. */
const ReportDetailView = memo(function ReportDetailView({ name }: { name: string }) {
  const form = useFormInstance();
  const readings = useNames(`${name}.subassetDataList`, 'name');
  const items = useNames(`${name}.subassetStateList`, 'name');
  const [opened, setOpened] = useState<string>();
  const rows = useMemo(
    () =>
      readings.map((label, at): Row => ({
        label,
        name: `subassetDataList.${at}.value`,
        keyboardType: 'numeric',
        labelStyle: wideLabel,
        placeholder: '请输入',
      })),
    [readings],
  );
  return (
    <SafeInputScrollView>
      {rows.length > 0 && <FormRows at={name} rows={rows} />}
      {items.length > 0 && (
        <TileGrid>
          {items.map((title, at) => {
            const item = `${name}.subassetStateList.${at}`;
            return (
              <StateTile
                key={at}
                wide
                title={title}
                name={`${item}.state`}
                states={itemStates}
                onTurn={before => before === NORMAL && setOpened(item)}
              />
            );
          })}
        </TileGrid>
      )}
      <DoneButton />
      {opened && (
        <AbnormalDialog at={opened} rows={findingRows} onClose={() => setOpened(undefined)}>
          <ReportRelatedFlaw
            name={{ id: `${opened}.qxUuid`, no: `${opened}.qxCode` }}
            routeNameMap={flawRoutes}
            getAsset={() => ({ id: valueAt(form, `${name}.subassetId`), name: valueAt(form, `${name}.subassetName`) })}
            getDesc={() => valueAt(form, `${opened}.errDescribe`)}
          />
        </AbnormalDialog>
      )}
    </SafeInputScrollView>
  );
});

/** The sub-assets of one cabinet, in the form of its task. */
function CabinetReport() {
  const name = useNavigationParam('name');
  return (
    <Form form={useHandedForm()}>
      <EntryTabs
        key={name}
        list={`${name}.subAssetList`}
        titleField="subassetName"
        Page={ReportDetailView}
        emptyText="暂无子设备"
        divider={false}
      />
    </Form>
  );
}

CabinetReport.navigationOptions = ({ navigation }: { navigation: LegacyNavigation }) => ({
  title: navigation.getHandedParam<Cabinet>('value')?.assetName ?? '',
});

export const DynamicReport = wrapStackNavigation(CabinetReport);
