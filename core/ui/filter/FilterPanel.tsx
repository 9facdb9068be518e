/*
 * Draws filter sections as two columns that follow each other: titles at the side, and one virtual
 * list with the headers and choices of all sections. Pressing a title scrolls the list to its
 * header, and scrolling the list marks the title of the first header in view. The chosen values
 * belong to the caller: a press or a confirmed search works out the section's new choice and
 * reports it through `onChange`, and the panel changes when `value` comes back. It keeps for
 * itself just the active section, the one being searched and the measured heights.
 */
import type { FlashListProps, FlashListRef } from '@shopify/flash-list';
import { useMemo, useRef, useState } from 'react';
import { ScrollView, useWindowDimensions, View, type StyleProp, type ViewStyle } from 'react-native';

import { widthOf } from '~/core/figure/figureSize';
import { shorten } from '~/core/figure/shorten';
import { VirtualList } from '~/core/list/VirtualList';

import { cn } from '../cn';
import { Fallback, FallbackDescription } from '../Fallback';
import { SearchIcon } from '../icons';
import { NoChoices } from '../NoChoices';
import { Pressable } from '../Pressable';
import { SvgIcon } from '../SvgIcon';
import { Text } from '../Text';
import { choose, isChosen, lacksItems, splitIntoRows, type Choice, type FilterItem, type FilterSection, type FilterValue } from './filter';
import { SearchModal } from './SearchModal';

/**
 * The list is flat, so each entry carries its section along; a row could not tell otherwise which
 * choice it belongs to.
 */
type Entry = { type: 'section-header'; section: FilterSection } | { type: 'filter-row'; section: FilterSection; row: FilterItem[] };

/**
 * These are spread over the list after the panel's own props, so a `contentContainerStyle` from
 * the caller replaces the padding rather than adding to it.
 */
type ListProps = Pick<FlashListProps<Entry>, 'renderScrollComponent' | 'contentContainerStyle' | 'ListFooterComponent'>;

export interface FilterPanelProps extends ListProps {
  sections: FilterSection[];
  value: FilterValue;
  onChange?: (section: string, choice: Choice, item: FilterItem) => void;
  className?: string;
  style?: StyleProp<ViewStyle>;
  sidebarWidth?: number;
}

/**
 * Stands in for the item that `onChange` expects when a search is confirmed with nothing chosen,
 * or when the first id is not among the section's data.
 */
const nobody: FilterItem = { id: '', name: '' };

/**
 * A section without data still gets its header, which is where the notice about missing choices is
 * drawn.
 */
const listEntries = (sections: FilterSection[]) =>
  sections.flatMap((section): Entry[] => [
    { type: 'section-header', section },
    ...splitIntoRows(section.data).map((row): Entry => ({ type: 'filter-row', section, row })),
  ]);

/**
 * The position is part of a row's key, so two rows with the same ids in one section stay distinct.
 * It also means that rows get new keys when something above them is added or removed.
 */
const entryKey = (entry: Entry, at: number) =>
  entry.type === 'section-header'
    ? `header-${entry.section.key}`
    : `row-${at}-${entry.section.key}-${entry.row.map(item => item.id).join('-')}`;

/** Section titles beside the choices of all sections. As high as its content where there is room. */
export function FilterPanel({ sections, value, onChange, className, style, sidebarWidth = 90, ...list }: FilterPanelProps) {
  // Kept until `sections` itself changes, so a caller that builds that array anew on every render
  // has the list rebuilt each time.
  const entries = useMemo(() => listEntries(sections), [sections]);
  const [active, setActive] = useState(sections[0]?.key ?? '');
  // Doubles as the switch of the search window: it is open as long as a section is set.
  const [searched, setSearched] = useState<FilterSection>();
  // The list draws nothing without a height, so it starts with a likely one.
  const [heights, setHeights] = useState({ list: 24 + entries.length * 48, sidebar: 0 });
  const scroller = useRef<FlashListRef<Entry>>(null);
  // The start value makes the time since the last press infinite, so the first reports of the list
  // count. A ref will do, as nothing drawn depends on it.
  const shownAt = useRef(-Infinity);

  // The new choice is worked out from the current `value`, according to the section's own rules.
  const press = (section: FilterSection, item: FilterItem) => onChange?.(section.key, choose(section, value[section.key], item.id), item);
  // Unlike a press, this replaces the whole choice of the section. An empty selection becomes
  // `undefined`, not an empty array, so there is one way to say that nothing is chosen.
  const confirm = (section: FilterSection, ids: string[]) =>
    onChange?.(section.key, ids.length ? ids : undefined, section.data.find(item => item.id === ids[0]) ?? nobody);
  // Marks the title at once and notes the time before the scroll starts; otherwise the reports of
  // sections passed on the way would move the mark away again.
  const show = (key: string) => {
    setActive(key);
    shownAt.current = performance.now();
    // The index counts headers and rows together: if the first section has two rows, the header of
    // the second is at 3, not at 1.
    const index = entries.findLastIndex(entry => entry.type === 'section-header' && entry.section.key === key);
    void scroller.current?.scrollToIndex({ index, animated: true });
  };

  return (
    <View className={cn('shrink flex-row', className)} style={[{ height: Math.max(heights.list, heights.sidebar) }, style]}>
      <View style={{ width: sidebarWidth }}>
        <ScrollView
          className="bg-muted"
          showsVerticalScrollIndicator={false}
          onContentSizeChange={(_, sidebar) => setHeights(known => ({ ...known, sidebar }))}
        >
          {sections.map(({ key, title }) => (
            <Pressable
              key={key}
              role="tab"
              aria-selected={key === active}
              className={cn('h-12 justify-center px-2', key === active && 'bg-background')}
              onPress={() => show(key)}
            >
              <Text numberOfLines={1} className={cn('text-center text-sm', key === active ? 'font-medium' : 'text-muted-foreground')}>
                {title}
              </Text>
            </Pressable>
          ))}
        </ScrollView>
      </View>
      <View className="flex-1">
        <VirtualList
          ref={scroller}
          data={entries}
          extraData={[value, active]}
          keyExtractor={entryKey}
          getItemType={entry => entry.type}
          contentContainerStyle={{ padding: 12 }}
          onContentSizeChange={(_, height) => setHeights(known => ({ ...known, list: height }))}
          onViewableItemsChanged={({ viewableItems }) => {
            // On its way the list passes other sections, and the last ones never reach the top.
            if (performance.now() - shownAt.current < 1000) return;
            // While a long section fills the view there may be no header in sight, and the mark
            // then stays where it was.
            const header = viewableItems.find(({ item }) => item.type === 'section-header');
            if (header) setActive(header.item.section.key);
          }}
          ListEmptyComponent={
            <Fallback>
              <FallbackDescription>暂无数据</FallbackDescription>
            </Fallback>
          }
          renderItem={({ item: entry }) =>
            entry.type === 'section-header' ? (
              <Header section={entry.section} active={entry.section.key === active} onSearch={setSearched} />
            ) : (
              <Row {...entry} choice={value[entry.section.key]} onPress={press} />
            )
          }
          {...list}
        />
      </View>
      <SearchModal
        visible={searched !== undefined}
        section={searched}
        value={searched && value[searched.key]}
        onClose={() => setSearched(undefined)}
        onSelect={item => searched && press(searched, item)}
        onConfirm={ids => searched && confirm(searched, ids)}
      />
    </View>
  );
}

interface HeaderProps {
  section: FilterSection;
  active: boolean;
  onSearch: (section: FilterSection) => void;
}

/**
 * A section that lacks its items shows a notice in place of the search field, even if it is
 * searchable.
 */
const Header = ({ section, active, onSearch }: HeaderProps) => (
  <View className="gap-2 pb-2 pt-1">
    <Text className={cn('text-sm font-medium', active && 'text-brand')}>{section.title}</Text>
    {lacksItems(section) ? (
      <NoChoices query={section.query} icon={false} className="min-h-28 gap-1 p-2" />
    ) : (
      section.searchable && (
        <Pressable
          aria-label={`搜索${section.title}`}
          className="h-9 flex-row items-center gap-2 rounded-md bg-muted px-3 active:opacity-50"
          onPress={() => onSearch(section)}
        >
          <SvgIcon as={SearchIcon} className="size-4 text-muted-foreground" />
          <Text className="text-sm text-muted-foreground">搜索...</Text>
        </Pressable>
      )
    )}
  </View>
);

/** Of the window: the sidebar and what else lies beside a row's names. */
const [BESIDE_ROW, BESIDE_NAME] = [106, 20];

/** On two lines: a name that is too long for them in the usual letters gets smaller ones, and only then loses its middle. */
function fitName(name: string, windowWidth: number) {
  // Room on two lines of a cell that takes a third of the row, counted in letters as wide as the
  // font size. For a window of 390 that is 284 / 3 - 20, about 74.7: five letters a line at 14 and
  // six at 12, so 10 and 12 in all.
  const lettersIn = (fontSize: number) => 2 * Math.floor(((windowWidth - BESIDE_ROW) / 3 - BESIDE_NAME) / fontSize);
  const length = widthOf(name);
  // No size is returned here, so the row's `text-sm` stands. In a window of 390, names up to 10
  // keep it, those up to 12 get the smaller letters in full, and longer ones are cut to 11.
  if (length <= lettersIn(14)) return { name };
  // The sign for what is left out never begins a line.
  return { name: length <= lettersIn(12) ? name : shorten(name, lettersIn(12) - 1), size: 'text-xs' };
}

interface RowProps {
  section: FilterSection;
  row: FilterItem[];
  choice: Choice;
  onPress: (section: FilterSection, item: FilterItem) => void;
}

/**
 * Each cell is a third wide however many the row holds, so a short last row keeps the columns. The
 * window's width comes from a hook, which fits the names anew when the device is turned.
 */
function Row({ section, row, choice, onPress }: RowProps) {
  const { width } = useWindowDimensions();
  return (
    <View className="-mx-1 flex-row pb-2">
      {row.map(item => {
        const chosen = isChosen(section, choice, item.id);
        // `size` follows `text-sm` in the class list and so overrides it. The label for screen
        // readers keeps the full name even where the drawn one is shortened.
        const { name, size } = fitName(item.name, width);
        return (
          <View key={item.id} className="w-1/3 px-1">
            <Pressable
              role={section.mode === 'multi' ? 'checkbox' : 'radio'}
              aria-label={item.name}
              aria-checked={chosen}
              className={cn('min-h-11 justify-center rounded-md px-1.5 py-1', chosen ? 'bg-primary/15' : 'bg-muted')}
              onPress={() => onPress(section, item)}
            >
              <Text numberOfLines={2} className={cn('text-center text-sm', size, chosen && 'text-primary')}>
                {name}
              </Text>
            </Pressable>
          </View>
        );
      })}
    </View>
  );
}

export default FilterPanel;
