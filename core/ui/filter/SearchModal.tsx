import { useState } from 'react';
import { KeyboardAvoidingView, useWindowDimensions, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { useLayer } from '~/core/device/back';
import { shorten } from '~/core/figure/shorten';
import { VirtualList } from '~/core/list/VirtualList';
import { Overlay } from '~/core/state/Overlay';

import { cn } from '../cn';
import { Fade } from '../Fade';
import { Fallback, FallbackDescription } from '../Fallback';
import { Check, SearchIcon, X } from '../icons';
import { Input } from '../Input';
import { Pressable } from '../Pressable';
import { SvgIcon } from '../SvgIcon';
import { Text } from '../Text';
import { idsOf, splitHighlightParts, toggleId, type Choice, type FilterItem, type FilterSection } from './filter';

interface SearchProps {
  section: FilterSection;
  value: Choice;
  onClose: () => void;
  /** Hears the item picked in a single section. */
  onSelect: (item: FilterItem) => void;
  /** Hears the ids picked in a multi section. */
  onConfirm?: (ids: string[]) => void;
}

export interface SearchModalProps extends Omit<SearchProps, 'section'> {
  visible: boolean;
  section?: FilterSection;
}

/** Of the window: the edges, and the mark of what is chosen. */
const BESIDE_NAME = 64;

/** Searches one section on a screen of its own. Each opening, section and value starts it afresh. */
export const SearchModal = ({ visible, section, ...props }: SearchModalProps) =>
  visible &&
  section && (
    <Overlay>
      <Search key={`${section.key} ${String(props.value)}`} section={section} {...props} />
    </Overlay>
  );

function Search({ section, value, onClose, onSelect, onConfirm }: SearchProps) {
  const { top, bottom } = useSafeAreaInsets();
  const letters = (useWindowDimensions().width - BESIDE_NAME) / 16;
  const multi = section.mode === 'multi';
  const [query, setQuery] = useState('');
  const [ids, setIds] = useState(() => idsOf(value));
  useLayer(true, onClose);

  const wanted = query.trim().toLowerCase();
  const items = wanted ? section.data.filter(item => item.name.toLowerCase().includes(wanted)) : section.data;

  const press = (item: FilterItem) => {
    if (multi) return setIds(toggleId(ids, item.id));
    onSelect(item);
    onClose();
  };
  const finish = () => {
    onConfirm?.(ids);
    onClose();
  };

  return (
    <Fade drop={-64} style={{ position: 'absolute', inset: 0 }}>
      <KeyboardAvoidingView behavior="padding" className="flex-1 bg-background" style={{ paddingTop: top }}>
        <View className="flex-row items-center gap-3 border-b border-border px-4 py-2">
          <Pressable aria-label="关闭" hitSlop={10} onPress={onClose}>
            <SvgIcon as={X} />
          </Pressable>
          <View className="h-11 flex-1 flex-row items-center gap-2 rounded-md bg-muted px-3">
            <SvgIcon as={SearchIcon} className="size-4 text-muted-foreground" />
            <View className="flex-1">
              <Input
                autoFocus
                styleless
                clearButtonMode="always"
                className="text-base text-foreground"
                placeholder={`搜索${section.title}`}
                value={query}
                onChangeText={setQuery}
              />
            </View>
          </View>
          {multi && (
            <Pressable hitSlop={10} onPress={finish}>
              <Text className="font-medium text-primary">完成</Text>
            </Pressable>
          )}
        </View>
        <VirtualList
          data={items}
          extraData={ids}
          keyExtractor={item => item.id}
          keyboardShouldPersistTaps="handled"
          contentContainerStyle={{ paddingBottom: bottom, flexGrow: items.length ? 0 : 1 }}
          ListEmptyComponent={
            <Fallback>
              <FallbackDescription>暂无数据</FallbackDescription>
            </Fallback>
          }
          renderItem={({ item }) => {
            const chosen = multi ? ids.includes(item.id) : value === item.id;
            return (
              <Pressable
                role="option"
                aria-selected={chosen}
                className={cn('h-12 flex-row items-center gap-3 px-4 active:bg-accent', chosen && 'bg-primary/5')}
                onPress={() => press(item)}
              >
                <Text numberOfLines={1} className={cn('flex-1', chosen && 'font-medium text-primary')}>
                  {splitHighlightParts(shorten(item.name, letters), wanted).map(({ text, match }, at) => (
                    <Text key={at} className={match ? 'text-std-red' : undefined}>
                      {text}
                    </Text>
                  ))}
                </Text>
                {chosen && <SvgIcon as={Check} className="size-5 text-primary" />}
              </Pressable>
            );
          }}
        />
      </KeyboardAvoidingView>
    </Fade>
  );
}
