import { Stack, useIsFocused } from 'expo-router';
import { useEffect } from 'react';
import { View } from 'react-native';

import { useBackButton } from '~/core/device/back';
import { confirm } from '~/core/device/confirm';
import { useBrowserBack } from '~/core/device/useBrowserBack';
import { asNoticeError } from '~/core/errors/errorWording';
import { FormRows } from '~/core/fields/FormRows';
import { FormReadOnlyContext } from '~/core/form/ControlProvider';
import { readDate } from '~/core/form/dateText';
import { Form, useFormInstance } from '~/core/form/Form';
import { FormActions, type FormAction } from '~/core/form/FormActions';
import type { FormInstance } from '~/core/form/FormInstance';
import { useFieldValue } from '~/core/form/useFormValue';
import { Empty } from '~/core/kit/Empty';
import { notifyError } from '~/core/kit/errorNotice';
import { HeaderAction } from '~/core/kit/HeaderAction';
import { Loading, PureHud } from '~/core/kit/Hud';
import { LegacyIonicons } from '~/core/kit/icons/LegacyIonicons';
import { SafeAreaView } from '~/core/kit/SafeAreaView';
import { SafeInputScrollView } from '~/core/kit/SafeInputScrollView';
import { StyleSheet } from '~/core/kit/StyleSheet';
import { previewDocumentOf } from '~/core/media/fetchToPreview';
import { goBack } from '~/core/navigation/navigation';
import { useOneAtATime } from '~/core/state/useOneAtATime';
import { useRecordParams } from '~/core/workflow/useRecordParams';

import { DOWNLOAD_PDF, type WorkLog } from './endpoints';
import { editedRows, readRows } from './rows';
import { useWorkLog } from './useWorkLog';

interface WorkLogParams {
  uuid?: string;
  isNew?: boolean;
  /** False for a log that may only be read. */
  enable?: boolean;
}

const textParams = ['uuid'];
const saving: FormAction[] = [{ title: '保存', checkPristine: 'none' }];
const backArrow = { type: LegacyIonicons, name: 'ios-arrow-back' };

/** One day's duty log. */
export function WorkLogContent() {
  const params = useRecordParams<WorkLogParams>(textParams);
  return (
    <>
      <Stack.Screen options={{ title: params.isNew ? '新增工作日志' : '工作日志详情' }} />
      {params.uuid || params.isNew ? <Log {...params} /> : <Empty text="数据未加载" />}
    </>
  );
}

function Log({ uuid, enable = true }: WorkLogParams) {
  const { form, load, isLoaded } = useWorkLog(uuid, enable);
  const isEdited = enable && isLoaded;
  const leave = useLeaveGuard(form, isEdited);

  const [download, isExporting] = useOneAtATime(() =>
    previewDocumentOf(DOWNLOAD_PDF, form.getState().values.uuid).catch(error => notifyError(asNoticeError(error, '导出异常，请稍后再试'))),
  );
  const exportPdf = async () => {
    if (await confirm({ title: '确定导出该日志', message: '', yes: '导出' })) await download();
  };

  const rows = enable ? editedRows : readRows;
  return (
    <Form form={form}>
      <Stack.Screen
        options={{
          gestureEnabled: false,
          headerLeft: () => <HeaderAction title="工作日志" aria-label="返回" icon={backArrow} onPress={() => void leave()} />,
          headerRight: () => (
            <View style={styles.buttons}>
              {isLoaded && <HeaderAction title="导出PDF" onPress={() => void exportPdf()} />}
              {isEdited && <FormActions form={form} actions={saving} />}
            </View>
          ),
        }}
      />
      {isLoaded ? (
        <FormReadOnlyContext value={!enable}>
          <SelectDateDynamicModifyWeek />
          <SafeInputScrollView>
            <FormRows title="基本信息" rows={rows.basics} />
            <FormRows title="运行记事" rows={rows.records} />
            <SafeAreaView />
          </SafeInputScrollView>
        </FormReadOnlyContext>
      ) : (
        <Empty text="数据未加载" loading={load.isValidating} error={load.error} onRetry={() => void load.mutate()} />
      )}
      <PureHud visible={isExporting}>
        <Loading text="文件生成中，请稍候" />
      </PureHud>
    </Form>
  );
}

/** Gives the way out, which the back buttons of phone and browser take too. */
function useLeaveGuard(form: FormInstance<WorkLog>, asks: boolean) {
  const isGuarded = useIsFocused() && asks;
  const [leave] = useOneAtATime(async () => {
    // Of a save that is on its way the user hears if it fails. Whatever stays unsaved is offered to him at his next visit.
    const isUnsaved = asks && form.getState().dirty && form.hasEdits();
    if (!isUnsaved || (await confirm({ title: '页面内容确定已保存', message: '', yes: '确定' }))) goBack();
  });
  useBackButton(isGuarded, () => {
    void leave();
    return true;
  });
  useBrowserBack(isGuarded, () => void leave());
  return leave;
}

/** Keeps the weekday in step with the date. */
function SelectDateDynamicModifyWeek() {
  const form = useFormInstance();
  const day = readDate(useFieldValue('rq'), 'YYYY-MM-DD')?.day();
  const held = useFieldValue('xq');
  useEffect(() => {
    const weekday = day === undefined ? held : '日一二三四五六'[day];
    if (weekday !== held) form.fill({ xq: weekday });
  }, [form, day, held]);
  return null;
}

const styles = StyleSheet.create({ buttons: { flexDirection: 'row' } });
