import { View } from 'react-native';

import { cn } from '~/core/ui/cn';
import { Input } from '~/core/ui/Input';
import { Pressable } from '~/core/ui/Pressable';
import { Text } from '~/core/ui/Text';

interface Entries {
  reason?: string;
  notes: string;
  days: string;
}

export const NO_ENTRIES: Entries = { notes: '', days: '' };

const reasons = [
  { code: '01', label: '误报' },
  { code: '02', label: '实际影响小' },
  { code: '03', label: '整改难度大' },
];

const Reasons = ({ value, onChange }: { value?: string; onChange: (code: string) => void }) => (
  <View className="gap-2.5">
    <Text className="text-sm">
      <Text className="text-destructive">*</Text>原因:
    </Text>
    <View role="radiogroup" className="flex-row flex-wrap gap-4">
      {reasons.map(({ code, label }) => (
        <Pressable
          key={code}
          role="radio"
          aria-checked={code === value}
          hitSlop={8}
          className="flex-row items-center gap-1.5"
          onPress={() => onChange(code)}
        >
          <View
            className={cn(
              'size-4 items-center justify-center rounded-full border',
              code === value ? 'border-primary' : 'border-placeholder',
            )}
          >
            {code === value && <View className="size-2 rounded-full bg-primary" />}
          </View>
          <Text className="text-sm">{label}</Text>
        </Pressable>
      ))}
    </View>
  </View>
);

interface HandlingFieldsProps {
  /** Adds the reason and the days. */
  isIgnoring: boolean;
  entries: Entries;
  onChange: (change: Partial<Entries>) => void;
}

export const HandlingFields = ({ isIgnoring, entries, onChange }: HandlingFieldsProps) => (
  <>
    {isIgnoring && <Reasons value={entries.reason} onChange={reason => onChange({ reason })} />}
    <View className="gap-2">
      <Text className="text-sm">备注:</Text>
      <Input
        aria-label="备注"
        multiline
        numberOfLines={3}
        className="min-h-20"
        placeholder="请输入"
        value={entries.notes}
        onChangeText={notes => onChange({ notes })}
      />
    </View>
    {isIgnoring && (
      <View className="flex-row items-center gap-2">
        <Input
          aria-label="天数"
          keyboardType="number-pad"
          maxLength={9}
          className="min-h-9 w-20 py-1 text-center text-sm"
          placeholder="请输入"
          value={entries.days}
          onChangeText={text => onChange({ days: text.replace(/\D/g, '') })}
        />
        <Text className="text-sm">天内不再提醒</Text>
      </View>
    )}
  </>
);
