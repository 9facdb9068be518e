import { Image, Text, TextInput, View } from 'react-native';

import { Button } from '~/core/kit/Button';
import { styleFactory, useTheme, useThemedStyles } from '~/core/kit/ThemeProvider';
import { TouchableView } from '~/core/kit/TouchableView';
import { Avatar } from '~/core/people/Avatar';
import nobody from '~/img/user.png';

import swap from '../img/ic_arrow_swap.png';
import { operations, type Operation } from './changes';
import type { LeaderWatchChange } from './endpoints';
import { dayText } from './weeks';

interface WrapAvatarProps {
  identity: string;
  userNo?: string | null;
  userName?: string | null;
  onPress?: () => void;
}

function WrapAvatar({ identity, userNo, userName, onPress }: WrapAvatarProps) {
  const styles = useThemedStyles(cardStyles, []);
  return (
    <TouchableView role={onPress && 'button'} feedback="opacity" onPress={onPress} style={styles.person}>
      <Text style={styles.caption}>{identity}</Text>
      {userNo ? <Avatar size={40} userNo={userNo} /> : <Avatar size={40} source={nobody} />}
      <Text style={styles.text}>{userName}</Text>
    </TouchableView>
  );
}

interface DutyScheduleItemProps {
  change: LeaderWatchChange;
  status: string;
  offered: readonly Operation[];
  disabled: boolean;
  onPress: (operation: Operation) => void;
  /** These two are for a request that is being written. */
  onPickLeader?: () => void;
  onReasonChange?: (reason: string) => void;
}

/** A request for a change of duty, as a card. */
export function DutyScheduleItem({ change, status, offered, disabled, onPress, onPickLeader, onReasonChange }: DutyScheduleItemProps) {
  const theme = useTheme();
  const styles = useThemedStyles(cardStyles, []);
  return (
    <View testID="change" style={styles.card}>
      <Text style={styles.date}>{dayText(change.zbDate)}</Text>
      <View style={styles.people}>
        <WrapAvatar identity="申请人" userNo={change.beforeZbldId} userName={change.beforeZbldName} />
        <Image source={swap} />
        <WrapAvatar
          identity="被申请人"
          userNo={change.nowZbldId}
          userName={change.nowZbldName || (onPickLeader && '请选择')}
          onPress={onPickLeader}
        />
      </View>
      <View style={styles.reason}>
        <Text style={styles.caption}>调班原因：</Text>
        {onReasonChange ? (
          <TextInput
            aria-label="调班原因"
            placeholder="请输入"
            placeholderTextColor={theme.color_text_placeholder}
            multiline
            numberOfLines={2}
            maxLength={40}
            value={change.changeWatchReason ?? ''}
            onChangeText={onReasonChange}
            style={[styles.text, styles.input]}
          />
        ) : (
          <Text style={styles.text}>{change.changeWatchReason}</Text>
        )}
      </View>
      <Text style={styles.text}>{`状态：${status}`}</Text>
      {offered.length > 0 && (
        <View style={styles.buttons}>
          {offered.map(operation => (
            <Button
              key={operation}
              title={operations[operation].title}
              type={operation === 'cancel' ? 'outline' : 'solid'}
              color={operation === 'refuse' ? theme.brand_important : undefined}
              disabled={disabled}
              style={styles.button}
              onPress={() => onPress(operation)}
            />
          ))}
        </View>
      )}
    </View>
  );
}

const cardStyles = styleFactory(theme => ({
  card: {
    gap: theme.v_spacing_md,
    marginHorizontal: theme.h_spacing_lg,
    marginBottom: theme.v_spacing_md,
    padding: theme.h_spacing_lg,
    borderRadius: theme.radius_md,
    backgroundColor: theme.fill_base,
  },
  date: { fontSize: theme.font_size_heading, fontWeight: '500', color: theme.color_text_base, textAlign: 'center' },
  people: { flexDirection: 'row', alignItems: 'center' },
  person: { flex: 1, alignItems: 'center', gap: theme.v_spacing_xs },
  caption: { fontSize: theme.font_size_caption_sm, color: theme.color_text_caption },
  text: { fontSize: theme.font_size_base, color: theme.color_text_base },
  reason: { gap: theme.v_spacing_xs, padding: theme.h_spacing_md, borderRadius: theme.radius_sm, backgroundColor: theme.fill_body },
  input: { minHeight: 44, padding: 2, outlineColor: theme.brand_primary, textAlignVertical: 'top' },
  buttons: { flexDirection: 'row', justifyContent: 'flex-end', columnGap: '10%' },
  button: { width: '45%' },
}));
