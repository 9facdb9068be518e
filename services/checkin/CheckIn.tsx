/*
 * Gathers a location, an organisation and a kind of work, and hands them to the CheckInSubmit
 * screen as one set of values. Each has its own hook, and readValues joins them or warns about the
 * first that is missing. The round button runs checkIn, which reads the values, lets confirmRepeat
 * ask about the last check-in, and reads them again before it navigates.
 */
import { useState } from 'react';
import { ActivityIndicator, Image, Pressable, ScrollView, Text, View } from 'react-native';

import { useCatchUps } from '~/core/device/returns';
import { Picker } from '~/core/form/Picker';
import { LegacyIonicons } from '~/core/kit/icons/LegacyIonicons';
import { Messager } from '~/core/kit/Messager';
import { SegmentPicker } from '~/core/kit/SegmentPicker';
import { styleFactory, useTheme, useThemedStyles } from '~/core/kit/ThemeProvider';
import { TouchableView } from '~/core/kit/TouchableView';
import { MapView } from '~/core/map/MapView';
import { useNavigation } from '~/core/navigation/navigation';
import { useOrg } from '~/core/people/useOrg';
import { useDictCode } from '~/core/pick/dictCodes';
import { useOneAtATime } from '~/core/state/useOneAtATime';
import { useAppSelector } from '~/core/store/hooks';
import { useSagaWatcher } from '~/core/store/tasks';
import { useFunc } from '~/core/tools/reactHooks';

import { CheckInCount } from './CheckInCount';
import { CheckInTime } from './CheckInTime';
import { confirmRepeat } from './confirmRepeat';
import buttonPicture from './img/checkin_bg.png';
import type { CheckInValues } from './records';
import { CheckInSelectors } from './slice';
import { setupLastCheckInInfo } from './tasks';
import { useCheckInLocation } from './useCheckInLocation';

/**
 * Returns undefined by type as well as in fact, so that readValues can warn and give nothing in
 * one return.
 */
const warn = (text: string): undefined => void Messager.warn(text, 'check-in');

/** The first step of a check-in: where, for whom and for what work. */
export function CheckIn() {
  const theme = useTheme();
  const styles = useThemedStyles(screenStyles);
  const { navigate } = useNavigation();
  useSagaWatcher<[number]>(setupLastCheckInInfo, useCatchUps());
  const lastRecord = useAppSelector(CheckInSelectors.lastRecord);
  const { location, text, adjust, recover } = useCheckInLocation();
  const [org, pickOrg, isOrgPending] = useOrg();
  const [works, isLoadingWorks, reloadWorks] = useDictCode('ZBGL_QDLX');
  const [tapped, setTapped] = useState<string>();
  // Only the tapped value is kept, and the entry is looked up on each render. With nothing tapped,
  // or a value that a reloaded list no longer has, the first entry counts as chosen. While the
  // list is missing or empty there is no work at all.
  const work = works?.find(({ value }) => value === tapped) ?? works?.[0];

  /** Nothing, and a warning, where something is missing. */
  const readValues = useFunc((): CheckInValues | undefined => {
    // recover is called only when a tap finds no location, and what it returns is the text of the
    // warning.
    if (!location) return warn(recover());
    if (!org) return warn('请选择对象');
    if (!work) {
      // Without this a list that failed to load would stay missing; each tap that finds no work
      // asks for it again.
      reloadWorks();
      return warn('请选择事项');
    }
    const target = { id: org.orgNo, name: org.orgName };
    // The time is that of the reading, so the values sent on carry the moment after the question
    // was answered, not that of the tap.
    return { time: Date.now(), location, target, work: work.value, workDesc: work.name };
  });
  // readValues goes through useFunc. A plain closure would be bound to the location, organisation
  // and work of the render in which the tap fell, and the second reading would only repeat the
  // first.
  const [checkIn] = useOneAtATime(async () => {
    // The first reading is just a check and its values are dropped: what is missing is reported
    // before the user is asked about a repeat. Without a last record, confirmRepeat gets
    // undefined.
    if (!readValues() || !(await confirmRepeat(lastRecord?.time))) return;
    // The question may have stood open while its user went elsewhere.
    const values = readValues();
    // If something has gone missing meanwhile, readValues has already warned, and the user stays
    // on this screen.
    if (values) navigate('CheckInSubmit', { values });
  });

  // The segments show work and not tapped, so the first entry looks chosen before any tap, just as
  // readValues will take it. The map ignores touches, which leaves drags over it to the scroll
  // view.
  return (
    <View style={styles.screen}>
      <View style={styles.strip}>
        <Text numberOfLines={1} style={styles.address}>
          {text}
        </Text>
        <TouchableView role="button" aria-label="地址微调" borderless onPress={adjust} style={styles.locate}>
          <LegacyIonicons name="md-locate" size={22} color={theme.brand_primary} />
        </TouchableView>
      </View>
      <ScrollView contentContainerStyle={styles.body}>
        <View style={styles.mapBox}>{location && <MapView location={location} pointerEvents="none" style={styles.map} />}</View>
        <View style={styles.row}>
          <Text style={styles.label}>对象：</Text>
          <Picker
            value={org?.orgName}
            placeHolder="请选择"
            isPending={isOrgPending}
            onPress={() => void pickOrg()}
            style={styles.control}
          />
        </View>
        <View style={styles.row}>
          <Text style={styles.label}>事项：</Text>
          {isLoadingWorks ? (
            <ActivityIndicator size="small" color={theme.brand_primary} />
          ) : (
            <SegmentPicker value={work?.value} onValueChange={setTapped} style={styles.control}>
              {works?.map(({ name, value }) => (
                <SegmentPicker.Item key={value} value={value} label={name} />
              ))}
            </SegmentPicker>
          )}
        </View>
        <View style={styles.action}>
          <Pressable
            role="button"
            aria-label="签到"
            onPress={() => void checkIn()}
            style={({ pressed }) => [styles.button, pressed && styles.pressed]}
          >
            <Image source={buttonPicture} style={styles.buttonPicture} />
            <Text style={styles.title}>签到</Text>
            <CheckInTime style={styles.time} />
          </Pressable>
          <CheckInCount />
        </View>
      </ScrollView>
    </View>
  );
}

/**
 * Shared by the button and its picture. The picture is positioned absolutely behind the title and
 * the time, so it fills the button only while both have the same size.
 */
const BUTTON = { width: 140, height: 140 };

/**
 * The body and the action area both grow: on a tall screen the button is centred in the room left
 * below the rows, and on a short one the content scrolls.
 */
const screenStyles = styleFactory(theme => ({
  screen: { flex: 1, backgroundColor: theme.fill_base },
  strip: { flexDirection: 'row', alignItems: 'center', paddingStart: theme.h_spacing_lg },
  address: { flex: 1, fontSize: theme.font_size_base, color: theme.color_text_base },
  locate: { width: 52, height: 44, alignItems: 'center', justifyContent: 'center' },
  body: { flexGrow: 1 },
  // The map's room is kept while it is missing, so that the button doesn't move away under the thumb.
  mapBox: { aspectRatio: 1.5, backgroundColor: theme.fill_grey },
  map: { flex: 1 },
  row: { flexDirection: 'row', alignItems: 'center', minHeight: 36, marginTop: theme.v_spacing_md, paddingHorizontal: theme.h_spacing_lg },
  label: { fontSize: theme.font_size_base, color: theme.color_text_base },
  control: { flex: 1 },
  action: { flexGrow: 1, alignItems: 'center', justifyContent: 'center', gap: theme.v_spacing_md, paddingVertical: theme.v_spacing_lg },
  button: { ...BUTTON, alignItems: 'center', justifyContent: 'center' },
  pressed: { opacity: 0.8 },
  buttonPicture: { ...BUTTON, position: 'absolute' },
  title: { fontSize: 24, fontWeight: 'bold', color: theme.color_text_base_inverse },
  time: { fontSize: theme.font_size_caption, color: theme.color_text_base_inverse },
}));
