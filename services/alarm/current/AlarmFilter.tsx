import { isEqual } from 'es-toolkit';
import { useState } from 'react';
import { Pressable, SectionList, Text, View } from 'react-native';

import { Modal } from '~/core/device/Modal';
import { Button } from '~/core/kit/Button';
import { ThemedIcon } from '~/core/kit/Icon';
import { StyleSheet } from '~/core/kit/StyleSheet';
import { styleFactory, useTheme, useThemedStyles } from '~/core/kit/ThemeProvider';
import { TouchableView } from '~/core/kit/TouchableView';
import { AuthSelector } from '~/core/login/auth';
import { useAppSelector } from '~/core/store/hooks';
import { noop } from '~/core/tools/basics';
import type { NormalizedFilter } from '~/new-app/features/alarm/alarmFilterState';

import { filterChoices } from './filterChoices';

interface PanelProps {
  filter: NormalizedFilter;
  severalOrgs: boolean;
  onApply: (filter: NormalizedFilter) => void;
}

/** Goes with the modal's content, so each opening starts from the applied filter. */
function Panel({ filter, severalOrgs, onApply }: PanelProps) {
  const theme = useTheme();
  const styles = useThemedStyles(filterStyles, []);
  const [draft, setDraft] = useState(filter);
  const orgs = useAppSelector(AuthSelector.subOrgs)?.map(({ orgNo, orgName }) => ({ id: orgNo, name: orgName })) ?? [];
  return (
    <View style={styles.box}>
      <SectionList
        sections={filterChoices(draft, orgs, severalOrgs)}
        initialNumToRender={20}
        renderSectionHeader={({ section }) => <Text style={styles.heading}>{section.title}</Text>}
        renderItem={({ item: { label, isChosen, next } }) => (
          <TouchableView role="checkbox" aria-checked={isChosen} aria-label={label} style={styles.row} onPress={() => setDraft(next)}>
            <Text style={styles.label}>{label}</Text>
            <ThemedIcon name={isChosen ? 'radio_icon_on' : 'radio_icon_off'} size="md" color={theme.brand_primary} />
          </TouchableView>
        )}
      />
      <Button title="确认过滤" style={styles.apply} disabled={isEqual(draft, filter)} onPress={() => onApply(draft)} />
    </View>
  );
}

export function AlarmFilter({ visible, onClose, ...panel }: PanelProps & { visible: boolean; onClose: () => void }) {
  const styles = useThemedStyles(filterStyles, []);
  return (
    <Modal transparent statusBarTranslucent animationType="fade" visible={visible} onRequestClose={noop}>
      <View style={styles.backdrop}>
        <Pressable role="button" aria-label="关闭" style={StyleSheet.absoluteFill} onPress={onClose} />
        <Panel {...panel} />
      </View>
    </Modal>
  );
}

const filterStyles = styleFactory(theme => ({
  backdrop: { flex: 1, justifyContent: 'center', paddingHorizontal: 32, backgroundColor: theme.fill_mask },
  box: { maxHeight: '78%', overflow: 'hidden', borderRadius: theme.radius_lg, backgroundColor: theme.fill_base },
  heading: {
    paddingHorizontal: theme.h_spacing_lg,
    paddingVertical: theme.v_spacing_sm,
    fontSize: theme.font_size_base,
    color: theme.color_text_secondary,
    backgroundColor: theme.fill_body,
  },
  row: { flexDirection: 'row', alignItems: 'center', minHeight: 44, paddingHorizontal: theme.h_spacing_lg },
  label: { flex: 1, fontSize: theme.font_size_subhead, color: theme.color_text_base },
  apply: { margin: theme.h_spacing_md },
}));
