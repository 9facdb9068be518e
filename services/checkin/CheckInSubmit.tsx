import dayjs from 'dayjs';
import { Text, TextInput, View } from 'react-native';

import { Form } from '~/core/form/Form';
import { useFormStateExternal } from '~/core/form/FormSpyExternal';
import { useFieldInput } from '~/core/form/useFieldInput';
import { useFieldValue } from '~/core/form/useFormValue';
import { Button } from '~/core/kit/Button';
import { Loading, PureHud } from '~/core/kit/Hud';
import { SafeAreaView } from '~/core/kit/SafeAreaView';
import { SafeInputScrollView } from '~/core/kit/SafeInputScrollView';
import { styleFactory, useTheme, useThemedStyles } from '~/core/kit/ThemeProvider';
import { ImageWall, type ImageWallProps } from '~/core/media/ImageWall';
import { goBack, useNavigation } from '~/core/navigation/navigation';
import { withHandedParams } from '~/core/navigation/withHandedParams';
import { useHasPermission } from '~/core/people/permissions';
import { noop } from '~/core/tools/basics';
import { useNow } from '~/core/workflow/useNow';
import { Modules } from '~/services/registry/registry';

import type { CheckInCameraParams } from './camera/CheckInCamera';
import { photoSource } from './photos';
import type { CheckInValues } from './records';
import { Stamp } from './Stamp';
import { useCheckInForm } from './useCheckInForm';
import { useCloseAtReturn } from './useCloseAtReturn';

function Remark({ editable }: { editable: boolean }) {
  const theme = useTheme();
  const styles = useThemedStyles(screenStyles);
  const { input } = useFieldInput('remark');
  return (
    <TextInput
      multiline
      editable={editable}
      placeholder="请填写备注"
      placeholderTextColor={theme.color_text_placeholder}
      value={String(input.value ?? '')}
      onChangeText={input.onChange}
      style={styles.remark}
    />
  );
}

const Photos = (props: ImageWallProps<string>) => (
  <ImageWall data={useFieldValue<string[] | undefined>('attachments')} getItemSource={photoSource} {...props} />
);

/** The second step of a check-in: a remark, photos, and the save. */
export const CheckInSubmit = withHandedParams(function CheckInSubmit({ values }: { values: CheckInValues }) {
  const { time, location } = values;
  const styles = useThemedStyles(screenStyles);
  const { navigate } = useNavigation();
  const mayReportFlaw = useHasPermission(Modules.SafeProductionFlaw?.permission);
  const { form, isDone, addPhoto } = useCheckInForm(values);
  const isSubmitting = useFormStateExternal(form, { subscription: { submitting: true } })?.submitting ?? false;
  const disabled = isSubmitting || isDone;

  // With a remark or a photo it stays the check-in that it was: both tell of that time and place.
  useCloseAtReturn(() => disabled || form.hasEdits());
  const timeFormat = useNow().now.isSame(time, 'day') ? 'HH:mm' : 'MM-DD HH:mm';

  const openCamera = () =>
    navigate('CheckInCamera', { location, time, onPictureTake: ({ uri }) => addPhoto(uri) } satisfies CheckInCameraParams);
  const facts = { 签到时间: dayjs(time).format(timeFormat), 签到地址: [location.title, location.address].filter(Boolean).join(', ') };

  return (
    <Form form={form}>
      <SafeAreaView style={styles.screen}>
        <SafeInputScrollView>
          {Object.entries(facts).map(([label, value]) => (
            <View key={label} style={styles.row}>
              <Text style={styles.label}>{`${label}：`}</Text>
              <Text style={styles.value}>{value}</Text>
            </View>
          ))}
          <Remark editable={!disabled} />
          <View style={styles.photos}>
            <Photos
              disabled={disabled}
              onAddPress={event => {
                event.preventDefault();
                openCamera();
              }}
              onDataChange={photos => form.change('attachments', photos)}
            />
          </View>
        </SafeInputScrollView>
        <View style={styles.actions}>
          {mayReportFlaw && (
            <Button
              type="outline"
              title="发起缺陷"
              disabled={disabled}
              onPress={() => navigate('SafeProductionFlaw')}
              style={styles.action}
            />
          )}
          <Button title="提交" disabled={disabled} onPress={() => void form.submit()?.catch(noop)} style={styles.action} />
        </View>
        {isDone && <Stamp onSeen={goBack} />}
        <PureHud visible={isSubmitting} onBackPressed={() => true}>
          <Loading />
        </PureHud>
      </SafeAreaView>
    </Form>
  );
});

/** Without the frame and the handle that a browser gives a text field. */
const plainInBrowser: object = { outlineStyle: 'none', resize: 'none' };

const screenStyles = styleFactory(theme => {
  const text = { fontSize: theme.font_size_base, lineHeight: 20, color: theme.color_text_base };
  const line = { borderColor: theme.border_color_base, borderBottomWidth: theme.border_width_sm };
  return {
    screen: { flex: 1, backgroundColor: theme.fill_base },
    row: { ...line, flexDirection: 'row', paddingHorizontal: theme.h_spacing_lg, paddingVertical: 14 },
    label: { ...text, color: theme.color_text_caption },
    value: { ...text, flex: 1 },
    remark: { ...text, ...line, minHeight: 120, padding: theme.h_spacing_lg, textAlignVertical: 'top', ...plainInBrowser },
    photos: { paddingVertical: theme.v_spacing_md, paddingStart: theme.h_spacing_lg },
    actions: { flexDirection: 'row', gap: theme.h_spacing_md, padding: theme.h_spacing_lg },
    action: { flex: 1 },
  };
});
