import { View } from 'react-native';

import { useFieldInput } from '~/core/form/useFieldInput';
import { cn } from '~/core/ui/cn';
import { Input, type InputProps } from '~/core/ui/Input';
import { Pressable } from '~/core/ui/Pressable';
import { Text } from '~/core/ui/Text';

/** None has a value until something is entered. */
export interface Entries {
  reason?: string;
  notes?: string;
  days?: string;
}

const reasons = [
  { code: '01', label: '误报' },
  { code: '02', label: '实际影响小' },
  { code: '03', label: '整改难度大' },
];

function Reasons() {
  const textOf = (held: unknown) => reasons.find(({ code }) => code === held)?.label;
  const { value, onChange } = useFieldInput('reason', { fieldName: '原因', textOf }).input;
  return (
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
}

interface EntryProps extends Omit<InputProps, 'value' | 'onChange' | 'onChangeText'> {
  name: keyof Entries;
  label: string;
  parse?: (given: unknown) => unknown;
}

function Entry({ name, label, parse, ...props }: EntryProps) {
  const { value, onChange } = useFieldInput(name, { fieldName: label, parse }).input;
  return <Input aria-label={label} placeholder="请输入" {...props} value={value as string | undefined} onChangeText={onChange} />;
}

const digitsOf = (text: unknown) => String(text).replace(/\D/g, '');

/** What is entered into the form around. To ignore a danger takes a reason and days, too. */
export const HandlingFields = ({ isIgnoring }: { isIgnoring: boolean }) => (
  <>
    {isIgnoring && <Reasons />}
    <View className="gap-2">
      <Text className="text-sm">备注:</Text>
      <Entry name="notes" label="备注" multiline numberOfLines={3} className="min-h-20" />
    </View>
    {isIgnoring && (
      <View className="flex-row items-center gap-2">
        <Entry
          name="days"
          label="天数"
          parse={digitsOf}
          keyboardType="number-pad"
          maxLength={9}
          className="min-h-9 w-20 py-1 text-center text-sm"
        />
        <Text className="text-sm">天内不再提醒</Text>
      </View>
    )}
  </>
);
