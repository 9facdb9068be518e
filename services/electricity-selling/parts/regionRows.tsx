import type { OwnFieldProps, Row } from '~/core/fields/FormRows';
import { useFormInstance } from '~/core/form/Form';
import { Messager } from '~/core/kit/Messager';
import { PickerField } from '~/core/pick/PickerField';
import { usePickList } from '~/core/pick/usePickList';
import { useAppSelector } from '~/core/store/hooks';

import { SDRegionSelector } from '../slice';
import { regionOfCode, regionsOf } from '../state/regions';
import { REQUIRED } from './formLooks';

/** Each at the place of its `RegionType`. */
const levels = [
  { label: '省份', name: 'province', tooEarly: '' },
  { label: '市', name: 'city', tooEarly: '请先选择省份' },
  { label: '县', name: 'area', tooEarly: '请先选择省份和市' },
];

function FieldRegion(props: OwnFieldProps) {
  const form = useFormInstance();
  const tables = useAppSelector(SDRegionSelector.region);
  const pickList = usePickList();
  const level = levels.findIndex(({ name }) => name === props.name);

  function pick() {
    const { values } = form.getState();
    // A code that the tables lack shows as no choice, and counts as none.
    const above = levels.slice(0, level).map(({ name }) => regionOfCode(tables, values[name]));
    if (above.includes(undefined)) return void Messager.warn(levels[level]?.tooEarly ?? '');
    pickList({
      data: regionsOf(tables, level, above.at(-1)),
      onFinish([region]) {
        form.change(props.name, region?.code);
        for (const { name } of levels.slice(level + 1)) form.change(name, undefined);
      },
    });
  }
  return <PickerField<string> {...props} textOf={code => regionOfCode(tables, code)?.name} onOpen={pick} />;
}

/** Province, city and district as their codes, for a screen that has waited for `initializeRegion`. */
export const regionRows = levels.map(({ label, name }): Row => ({ label, name, control: 'own', Field: FieldRegion, rules: REQUIRED }));
