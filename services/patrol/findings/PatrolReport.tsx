import { memo, useRef } from 'react';

import { FormRows, type Row } from '~/core/fields/FormRows';
import { useFormInstance } from '~/core/form/Form';
import { useFieldValue } from '~/core/form/useFormValue';
import { valueAt } from '~/core/form/valueAt';
import { SafeInputScrollView } from '~/core/kit/SafeInputScrollView';
import { useNavigation, useResumeEffect } from '~/core/navigation/navigation';

import { cabinetGroups, NORMAL, type Cabinet, type Report } from '../records';
import { EntryTabs } from './EntryTabs';
import { StateTile, TileGrid } from './StateTile';
import { abnormalItemsOf, summaryOf, summaryRows } from './summary';
import { bareCabinetStates, environmentStates, itemStates, toolStates, type TileStates } from './tileStates';
import { useNames } from './useNames';

const closingRows: Row[] = [...summaryRows, { label: '附件：', name: 'fjUuids', control: 'images', mediaType: 'image', maxLength: 5 }];

/** Gives the function that opens a cabinet of a report. Whenever the user comes back after that, the report follows what was found. */
function useCabinetVisits(reportName: string) {
  const form = useFormInstance();
  const { navigate } = useNavigation();
  const visit = useRef<{ name: string; summary: string }>(undefined);
  const summaryNow = () => summaryOf(valueAt<Report>(form, reportName) ?? {});

  useResumeEffect(() => {
    if (!visit.current) return;
    const { name, summary: before } = visit.current;
    const cabinet = valueAt<Cabinet>(form, name);
    if (cabinet?.subAssetList?.length && abnormalItemsOf(cabinet).length === 0) form.change(`${name}.state`, NORMAL);

    // What the user has written stands for as long as the findings stay the same.
    const summary = summaryNow();
    const field = `${reportName}.xsxjContent`;
    if (summary !== before || (summary && !valueAt(form, field))) form.change(field, summary);
    visit.current = { name, summary };
  });

  return (name: string) => {
    visit.current = { name, summary: visit.current?.summary ?? summaryNow() };
    navigate('DynamicReport', { name, form, value: valueAt(form, name) });
  };
}

function CabinetTile({ name, title, onOpen }: { name: string; title: string; onOpen: (name: string) => void }) {
  const hasParts = Boolean(useFieldValue(`${name}.subAssetList.length`));
  return (
    <StateTile
      title={title}
      name={`${name}.state`}
      states={hasParts ? itemStates : bareCabinetStates}
      onTurn={before => before === NORMAL && onOpen(name)}
    />
  );
}

type SectionProps = { title: string; list: string } & ({ states: TileStates } | { onOpen: (name: string) => void });

function Section({ title, list, ...kind }: SectionProps) {
  const names = useNames(list, 'assetName');
  if (names.length === 0) return null;
  return (
    <TileGrid title={title}>
      {names.map((name, at) =>
        'states' in kind ? (
          <StateTile key={at} title={name} name={`${list}.${at}.state`} states={kind.states} />
        ) : (
          <CabinetTile key={at} title={name} name={`${list}.${at}`} onOpen={kind.onOpen} />
        ),
      )}
    </TileGrid>
  );
}

const PatrolReport = memo(function PatrolReport({ name }: { name: string }) {
  const open = useCabinetVisits(name);
  return (
    <SafeInputScrollView>
      {cabinetGroups.map(([group, title]) => (
        <Section key={group} title={title} list={`${name}.${group}`} onOpen={open} />
      ))}
      <Section title="环境" list={`${name}.envList`} states={environmentStates} />
      <Section title="安全用具" list={`${name}.toolList`} states={toolStates} />
      <FormRows title="总结" at={name} rows={closingRows} />
    </SafeInputScrollView>
  );
});

/** What a distribution patrol finds, object by object. */
export const PatrolReports = () => (
  <EntryTabs list="reportList" titleField="devName" Page={PatrolReport} emptyText="没有数据" swipeEnabled={false} />
);
