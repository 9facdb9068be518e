import { memo } from 'react';
import { Text, View } from 'react-native';

import { ThemedIcon } from '~/core/kit/Icon';
import { styleFactory, useTheme, useThemedStyles } from '~/core/kit/ThemeProvider';
import { TouchableView } from '~/core/kit/TouchableView';
import { badgeOfMessage } from '~/services/workflow/workflowKinds';

import type { MessageRecord } from './endpoints';

interface MessageCardProps {
  message: MessageRecord;
  /** Undefined while nothing can be chosen. */
  isSelected?: boolean;
  onToggle: (uuid: string) => void;
}

/** A ticket's name stands on two lines, or it would not fit. */
const onTwoLines = (label: string) => (label.length > 2 ? `${label.slice(0, 2)}\n${label.slice(2)}` : label);

export const MessageCard = memo(function MessageCard({ message, isSelected, onToggle }: MessageCardProps) {
  const theme = useTheme();
  const styles = useThemedStyles(cardStyles);
  const { uuid, moduleType, messageContent, createTime } = message;
  const { label, color } = badgeOfMessage(moduleType ?? '');
  const isChoosing = isSelected !== undefined;
  return (
    <TouchableView {...(isChoosing && { role: 'checkbox', 'aria-checked': isSelected, onPress: () => onToggle(uuid) })} style={styles.card}>
      {isChoosing && (
        <ThemedIcon
          name={isSelected ? 'message_icon_success' : 'radio_icon_off'}
          size="md"
          color={isSelected ? theme.brand_primary : theme.color_text_disabled}
        />
      )}
      <View style={[styles.badge, { backgroundColor: color }]}>
        <Text style={styles.label}>{onTwoLines(label)}</Text>
      </View>
      <View style={styles.text}>
        <Text style={styles.content}>{messageContent}</Text>
        <Text style={styles.time}>{createTime}</Text>
      </View>
    </TouchableView>
  );
});

const cardStyles = styleFactory(theme => ({
  card: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: theme.h_spacing_md,
    marginHorizontal: theme.h_spacing_md,
    marginTop: theme.v_spacing_sm,
    padding: theme.h_spacing_md,
    borderRadius: theme.radius_lg,
    backgroundColor: theme.fill_base,
  },
  badge: { width: 50, height: 50, borderRadius: 25, alignItems: 'center', justifyContent: 'center' },
  label: { fontSize: theme.font_size_base, lineHeight: 18, textAlign: 'center', color: 'white' },
  text: { flex: 1, gap: theme.v_spacing_sm },
  content: { fontSize: theme.font_size_base, lineHeight: 21, color: theme.color_text_base },
  time: { fontSize: theme.font_size_caption_sm, textAlign: 'right', color: theme.color_text_caption },
}));
