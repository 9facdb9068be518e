/*
 * Draws the dashed tile that adds a sub-report to the report being edited. A press needs two
 * things in turn, the list of types and the id of a saved report; if either is missing, the press
 * is spent on getting it. Only with both does it open the sheet of types, and the choice leads to
 * the sub-report's form with the parent's id and the type filled in.
 */
import { useQuery } from '@tanstack/react-query';
import { ActivityIndicator, Image, Text } from 'react-native';

import { queryOf } from '~/core/api/call';
import { confirm } from '~/core/device/confirm';
import { useFormInstance } from '~/core/form/Form';
import { submit } from '~/core/form/submit';
import { styleFactory, useThemedStyles } from '~/core/kit/ThemeProvider';
import { TouchableView } from '~/core/kit/TouchableView';
import { useNavigation } from '~/core/navigation/navigation';
import { useOneAtATime } from '~/core/state/useOneAtATime';
import { ActionSheetCompat } from '~/core/ui/ActionSheetHost';

import { getSybgCodes } from './endpoints';
import plus from './img/add_blue.png';
import { ACCENT, unnamedWrite } from './looks';
import { offerOf } from './titles';

/** Offers the types of sub-report, once the report in the form around has been saved. */
export function AddReportAction() {
  const styles = useThemedStyles(tileStyles, []);
  const form = useFormInstance();
  const { navigate } = useNavigation();
  const { data: codes, isLoading, refetch } = useQuery(queryOf(getSybgCodes));

  const [press] = useOneAtATime(async () => {
    if (!codes) {
      // After a failed load the press only asks again; while the first load runs it does nothing.
      if (!isLoading) await refetch();
      return;
    }
    // Read at the press and not while drawing, so an id that a save has just put into the form is
    // seen.
    const { uuid: baseid, khid } = form.getState().values;
    if (!baseid) {
      // Ends here even when the save succeeds; the types are offered at the next press.
      if (await confirm({ title: '记录未保存', message: '要添加报告，需先保存该记录，是否保存', yes: '确定' }))
        await submit(form, unnamedWrite);
      return;
    }
    const options = [...codes.map(({ name }) => offerOf(name)), '取消'];
    // 取消 comes after the codes, so with 3 types it has index 3, where `codes` holds nothing, and
    // no screen opens.
    ActionSheetCompat.showActionSheetWithOptions({ options, cancelButtonIndex: codes.length }, chosen => {
      const code = codes[chosen];
      if (code) navigate('TestSubReport', { khid, values: { baseid, sylx: code.id, sylxmc: code.name } });
    });
  });

  return (
    <TouchableView role="button" style={styles.tile} onPress={() => void press()}>
      {isLoading ? <ActivityIndicator size="small" color={ACCENT} /> : <Image source={plus} style={styles.plus} />}
      <Text style={styles.text}>新增</Text>
    </TouchableView>
  );
}

const tileStyles = styleFactory(theme => ({
  tile: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 6,
    height: 48,
    marginHorizontal: theme.h_spacing_sm,
    marginTop: theme.v_spacing_md,
    marginBottom: theme.v_spacing_xs,
    borderWidth: 1,
    borderStyle: 'dashed',
    borderColor: ACCENT,
    borderRadius: theme.radius_lg,
    backgroundColor: theme.fill_base,
  },
  plus: { width: 18, height: 18 },
  text: { fontSize: theme.font_size_caption, color: ACCENT },
}));
