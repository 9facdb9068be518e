import { Text } from 'react-native';

import { FormRows, type Row } from '~/core/fields/FormRows';
import { Form, useFormInstance } from '~/core/form/Form';
import { useFieldValue } from '~/core/form/useFormValue';
import { useHandedForm } from '~/core/form/useHandedForm';
import { valueAt } from '~/core/form/valueAt';
import { List } from '~/core/kit/List';
import { SafeInputScrollView } from '~/core/kit/SafeInputScrollView';
import { styleFactory, useThemedStyles } from '~/core/kit/ThemeProvider';
import { TouchableView } from '~/core/kit/TouchableView';
import { useHandedParams } from '~/core/navigation/params';

import { DoneButton } from '../findings/DoneButton';
import { ReportRelatedFlaw } from '../findings/ReportRelatedFlaw';
import { useNames } from '../findings/useNames';
import type { RouteColumns } from '../lines';
import { StandardStatus } from '../records';

const conditionRows: Row[] = [{ label: '异常状况', name: 'errorinfo', placeholder: '请输入异常状况' }];

// prettier-ignore
const readingRows = Object.entries({
  ia: 'A相电流', ua: 'A相电压', ib: 'B相电流', ub: 'B相电压', ic: 'C相电流', uc: 'C相电压',
  pft: '功率因数', pt: '有功功率(kW)', supwh: '电度(kWh)', t: '温度(°C)',
}).map(([name, label]): Row => ({ name, label, placeholder: '请输入' }));

const photos = { name: 'errorpicurls', control: 'images' } as const;
const barePhotoRows: Row[] = [photos];
const labelledPhotoRows: Row[] = [{ ...photos, label: '附件' }];

/** One standard that the device is held against. */
function FieldPatrolContentItem({ name, index, content }: { name: string; index: number; content: string }) {
  const styles = useThemedStyles(standardStyles, []);
  const form = useFormInstance();
  const standard = useFieldValue<string | undefined>(`${name}.jcbz`);
  const isMet = useFieldValue(`${name}.status`) === StandardStatus.NORMAL;
  const turn = () => form.change(`${name}.status`, isMet ? StandardStatus.ABNORMAL : StandardStatus.NORMAL);
  return (
    <TouchableView role="checkbox" aria-checked={isMet} onPress={turn} style={styles.row}>
      <Text style={isMet ? styles.met : styles.unmet}>{`${index + 1}、${content}--${standard ?? ''}`}</Text>
    </TouchableView>
  );
}

interface PointProps {
  /** The path of the point in the task's form. */
  name: string;
  route: RouteColumns;
}

function Findings({ name, route }: PointProps) {
  const form = useFormInstance();
  const device = useFieldValue<string | undefined>(`${name}.name`) ?? '';
  const standards = useNames(`${name}.zdslist`, 'xsnr');
  return (
    <SafeInputScrollView>
      <List Header={`${device}--巡视标准`} hideTopDivider hideBottomDivider>
        {standards.map((content, at) => (
          <FieldPatrolContentItem key={at} name={`${name}.zdslist.${at}`} index={at} content={content} />
        ))}
      </List>
      <FormRows title={`${device}--异常状况`} at={name} rows={conditionRows} />
      <FormRows title={`${device}--基本信息`} at={name} rows={readingRows} />
      <FormRows title="附件" at={name} rows={route.labelsPhotos ? labelledPhotoRows : barePhotoRows} />
      <List Header="关联缺陷" hideDivider>
        <ReportRelatedFlaw
          name={{ id: `${name}.qxUuid`, no: `${name}.qxMs` }}
          routeNameMap={route.flaws}
          getAsset={() => ({ id: valueAt(form, `${name}.id`), name: device })}
        />
      </List>
      <DoneButton />
    </SafeInputScrollView>
  );
}

/** What is found at one point of a route, in the form of its task. It serves every line, under whichever of its routes it is opened. */
export function PointReport() {
  const params = useHandedParams<PointProps>();
  return <Form form={useHandedForm()}>{params && <Findings key={params.name} name={params.name} route={params.route} />}</Form>;
}

const standardStyles = styleFactory(theme => ({
  row: { paddingHorizontal: theme.h_spacing_lg, paddingVertical: theme.v_spacing_md, backgroundColor: theme.fill_base },
  met: { fontSize: theme.font_size_base, color: theme.brand_primary },
  unmet: { fontSize: theme.font_size_base, color: theme.brand_error },
}));
