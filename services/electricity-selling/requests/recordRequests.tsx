import { Text, View } from 'react-native';

import type { OwnFieldProps, Row } from '~/core/fields/FormRows';
import { useFormInstance } from '~/core/form/Form';
import { Icon } from '~/core/kit/Icon';
import { LegacyIonicons } from '~/core/kit/icons/LegacyIonicons';
import { Messager } from '~/core/kit/Messager';
import { styleFactory, useThemedStyles } from '~/core/kit/ThemeProvider';
import { usePickOrganization } from '~/core/people/usePickOrganization';
import { PickerField } from '~/core/pick/PickerField';
import { now, type FillSources } from '~/core/workflow/defaults';

import { yesOrNo } from '../parts/CommonBooleanValue';
import { REQUIRED, TALL_TEXT } from '../parts/formLooks';
import { auditPresets, createRequestScreen, myName, myNumber, requestTabs, taskNoRow, TO_THE_DAY } from './createRequestScreen';
import { saveDelay, saveTransfer, type SellingRequest } from './endpoints';
import { RecordRequestSubmitType } from './requestCodes';

const NEEDED = { required: true, message: '此项必填' };
const rules = [{ step: 'apply', field: 'sqrNo', message: NEEDED.message }];

const sendFoot = { title: '保存并提交', operation: '申请提交', sets: { saveType: RecordRequestSubmitType.send } };
const auditFoot = { title: '保存并提交', operation: '审核提交', sets: { saveType: RecordRequestSubmitType.audit } };

const auditRows: Row[] = [
  { label: '客户是否确认', name: 'shKhqr', control: 'choice', options: yesOrNo('是', '否'), disabled: true },
  { label: '审核结果', name: 'shResult', control: 'choice', options: yesOrNo('同意', '不同意'), rules: NEEDED },
  { label: '审核意见', name: 'shOpinion', ...TALL_TEXT },
  { label: '审核人员', name: 'shrName', control: 'value' },
  { label: '审核时间', name: 'shDate', control: 'value' },
];

const delayRows: Row[] = [
  taskNoRow,
  { label: '客户名称', name: 'companyName', control: 'value' },
  { label: '申请延期', name: 'sqPostponeDays', extra: '天', keyboardType: 'numeric', rules: REQUIRED },
  { label: '附件\n（电费单等）', name: 'bayqfjUrl', control: 'images', mediaType: 'image' },
  { label: '申请原因', name: 'postponeReason', ...TALL_TEXT, rules: NEEDED },
  { label: '申请人', name: 'sqrName', control: 'value', rules: NEEDED },
  { label: '申请日期', name: 'sqDate', control: 'value' },
];

/** More days for a record until its contract must be signed. */
export const ComRecordDelay = createRequestScreen({
  title: '备案延期',
  save: saveDelay,
  presets: { apply: { sqDate: now(TO_THE_DAY), sqrNo: myNumber, sqrName: myName }, audit: auditPresets(TO_THE_DAY) },
  rules,
  tabs: requestTabs({ rows: delayRows, foot: sendFoot, openAtAudit: ['sqPostponeDays'] }, { rows: auditRows, foot: auditFoot }),
});

const transferRows: Row[] = [
  taskNoRow,
  { label: '客户名称', name: 'companyName', control: 'value' },
  { label: '原备案人', name: 'beforeSqrName', control: 'value' },
  { label: '转移对象', name: 'sqrName', control: 'own', Field: FieldTarget, rules: NEEDED },
  { label: '转移原因', name: 'transferReason', ...TALL_TEXT, rules: NEEDED },
  { label: '申请人', name: 'tbrName', control: 'value' },
  { label: '申请日期', name: 'sqDate', control: 'value' },
];

/** Who applies asks for the record, unless it is theirs already. */
const unlessHolder = (mine: typeof myName) => (sources: FillSources<SellingRequest>) =>
  myNumber(sources) === sources.values.beforeSqrNo ? undefined : mine(sources);

/** A record goes to another salesman. */
export const ComRecordTransfer = createRequestScreen({
  title: '备案关系转移',
  save: saveTransfer,
  presets: {
    apply: { sqDate: now(TO_THE_DAY), tbrNo: myNumber, tbrName: myName, sqrNo: unlessHolder(myNumber), sqrName: unlessHolder(myName) },
    audit: auditPresets(TO_THE_DAY),
  },
  rules,
  tabs: requestTabs(
    { rows: transferRows, foot: sendFoot },
    { rows: [...auditRows, { name: 'note', control: 'own', Field: TransferNote }], foot: auditFoot },
  ),
});

function FieldTarget(props: OwnFieldProps) {
  const form = useFormInstance();
  const pickOrganization = usePickOrganization();
  const pick = () =>
    pickOrganization({
      pickable: 'U',
      onPicked({ user }) {
        if (!user) return;
        if (user.userNo === form.getState().values.beforeSqrNo) return void Messager.warn(`当前备案人已是${user.userName}，无需转移`);
        form.change('sqrName', user.userName);
        form.change('sqrNo', user.userNo);
      },
    });
  return <PickerField<string> {...props} textOf={name => name} onOpen={() => void pick()} />;
}

function TransferNote() {
  const styles = useThemedStyles(noteStyles, []);
  return (
    <View style={styles.note}>
      <Icon type={LegacyIonicons} name="ios-information-circle-outline" size="sm" color="primary" />
      <Text style={styles.text}>经客户确认，审核同意才变更备案人</Text>
    </View>
  );
}

const noteStyles = styleFactory(theme => ({
  note: { flexDirection: 'row', alignItems: 'center', gap: theme.h_spacing_sm, padding: theme.h_spacing_lg },
  text: { fontSize: theme.font_size_base, color: theme.color_text_caption },
}));
