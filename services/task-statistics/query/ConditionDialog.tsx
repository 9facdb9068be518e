/*
 * Lets the user change a filter on a draft, apart from the one the list is using. The parent opens
 * it through the ref with the current filter; presses replace the draft, and 确定 hands it back
 * before closing. Because filters are never altered in place, 取消 has nothing to undo.
 */
import { useImperativeHandle, useState, type Ref } from 'react';
import { Text, View } from 'react-native';

import { usePanel } from '~/core/device/back';
import { Button } from '~/core/kit/Button';
import { Divider } from '~/core/kit/Divider';
import { StyleSheet } from '~/core/kit/StyleSheet';
import { CheckableTag } from '~/core/kit/Tag';
import { styleFactory, useThemedStyles } from '~/core/kit/ThemeProvider';

import { pressOption, type Filter, type GroupKey } from './filter';

export interface ConditionDialogHandle {
  /**
   * Starts from the given filter each time, so choices from an earlier, cancelled round do not
   * come back.
   */
  show: (filter: Filter) => void;
  dismiss: () => void;
}

export interface ConditionDialogProps {
  onConditoinChange: (filter: Filter) => void;
  /** After a press in a group: gives the filter with the other groups brought into line. */
  onValueChanged?: (key: GroupKey, filter: Filter) => Filter;
  ref: Ref<ConditionDialogHandle>;
}

/** Edits a filter over the content of its parent. Nothing counts until 确定. */
export function ConditionDialog({ onConditoinChange, onValueChanged = (_, filter) => filter, ref }: ConditionDialogProps) {
  const styles = useThemedStyles(dialogStyles, []);
  // Being undefined means closed, so no separate flag can disagree with it.
  const [draft, setDraft] = useState<Filter>();
  const dismiss = () => setDraft(undefined);
  useImperativeHandle(ref, () => ({ show: setDraft, dismiss }));
  // Must stay above the early return, like the other hooks, or their number would change between
  // closed and open.
  usePanel(draft !== undefined, dismiss);
  if (!draft) return null;

  // Reports the draft even if nothing was changed, and QueryList then loads its results afresh.
  const confirm = () => {
    onConditoinChange(draft);
    dismiss();
  };
  // The new state of the tag is ignored, as pressOption decides by the group's rules. With 本周
  // selected, pressing 本月 selects it and clears 本周; pressing 本月 again leaves it selected, since
  // that group allows no empty choice. onValueChanged sees the filter after the press and has the
  // last word on the draft.
  return (
    <View style={styles.mask}>
      <View role="dialog" aria-label="过滤" style={styles.card}>
        {draft.map(group => (
          <View key={group.key} style={styles.group}>
            <Text style={styles.title}>{`${group.title}：`}</Text>
            <View style={styles.options}>
              {group.list.map(option => (
                <CheckableTag
                  key={option.name}
                  checked={option.selected ?? false}
                  onCheckedChange={() => setDraft(onValueChanged(group.key, pressOption(draft, group, option)))}
                >
                  {option.name}
                </CheckableTag>
              ))}
            </View>
          </View>
        ))}
        <Divider />
        <View style={styles.buttons}>
          <Button type="clear" title="确定" onPress={confirm} style={styles.button} />
          <Divider vertical />
          <Button type="clear" title="取消" onPress={dismiss} style={styles.button} />
        </View>
      </View>
    </View>
  );
}

const dialogStyles = styleFactory(theme => ({
  mask: { ...StyleSheet.absoluteFillObject, alignItems: 'center', justifyContent: 'center', backgroundColor: theme.fill_mask },
  card: { width: '84%', maxWidth: 420, paddingTop: theme.v_spacing_lg, borderRadius: theme.radius_lg, backgroundColor: theme.fill_base },
  group: { gap: theme.v_spacing_sm, paddingHorizontal: theme.h_spacing_lg, paddingBottom: theme.v_spacing_lg },
  title: { fontSize: theme.font_size_base, color: theme.color_text_base },
  options: { flexDirection: 'row', flexWrap: 'wrap', gap: theme.h_spacing_sm },
  buttons: { flexDirection: 'row' },
  button: { flex: 1 },
}));
