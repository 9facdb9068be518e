import { memo, useMemo, useState } from 'react';
import { LayoutAnimation, SectionList, Text, useWindowDimensions, type SectionListData } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { useSceneChange } from '~/core/device/secondTap';
import { AutoOffsetKeyboardAvoidingView } from '~/core/kit/AutoOffsetKeyboardAvoidingView';
import { Icon } from '~/core/kit/Icon';
import { styleFactory, useThemedStyles } from '~/core/kit/ThemeProvider';
import { TouchableView } from '~/core/kit/TouchableView';
import { EMPTY_LIST } from '~/core/tools/basics';

import { DynaComponentType, isValidComponent, panelsOf, type DynaComponent, type FaceRoot } from './faceRoot';
import { DeviceAttachments } from './fields/DeviceAttachments';
import { ModelFieldDate } from './fields/ModelFieldDate';
import { ModelFieldNumber } from './fields/ModelFieldNumber';
import { ModelFieldPicker } from './fields/ModelFieldPicker';
import { ModelFieldText } from './fields/ModelFieldText';

const ROW_HEIGHT = 44;
const ATTACHMENTS = 'attachment';

type Item = DynaComponent | typeof ATTACHMENTS;
type Section = SectionListData<Item, { key: string; title: string }>;

function renderModelComponent(component: DynaComponent) {
  switch (component.type) {
    case DynaComponentType.combo:
      return <ModelFieldPicker component={component} />;
    case DynaComponentType.date:
      return <ModelFieldDate component={component} type="date" />;
    case DynaComponentType.dateTime:
      return <ModelFieldDate component={component} type="datetime" />;
    case DynaComponentType.number:
      return <ModelFieldNumber component={component} />;
    default:
      return <ModelFieldText component={component} multiline={component.type === DynaComponentType.textArea || undefined} />;
  }
}

const renderItem = ({ item }: { item: Item }) => (item === ATTACHMENTS ? <DeviceAttachments /> : renderModelComponent(item));
const keyOf = (item: Item) => (item === ATTACHMENTS ? item : item.name);

const sectionsOf = (view: FaceRoot): Section[] => [
  ...panelsOf(view).map(({ id, name, components }) => ({
    key: String(id),
    title: name ?? '',
    data: (components ?? []).filter(isValidComponent),
  })),
  { key: ATTACHMENTS, title: '附件信息', data: [ATTACHMENTS] },
];

/** The fields of a model view, a section for each panel, and the attachments. */
export const ModelView = memo(function ModelView({ view }: { view: FaceRoot }) {
  const styles = useThemedStyles(viewStyles, []);
  const { height } = useWindowDimensions();
  const { bottom } = useSafeAreaInsets();
  const [collapsed, setCollapsed] = useState<Record<string, boolean>>({});
  useSceneChange(collapsed);
  const sections = useMemo(
    () => sectionsOf(view).map(section => (collapsed[section.key] ? { ...section, data: EMPTY_LIST } : section)),
    [view, collapsed],
  );
  const toggle = (key: string) => {
    LayoutAnimation.easeInEaseOut();
    setCollapsed(before => ({ ...before, [key]: !before[key] }));
  };

  return (
    <AutoOffsetKeyboardAvoidingView behaviorNoAndroid="padding" style={styles.fill}>
      {/* Not `VirtualList`, which recycles rows: a field must be drawn for its actions and rules to start. */}
      <SectionList
        sections={sections}
        keyExtractor={keyOf}
        renderItem={renderItem}
        renderSectionHeader={({ section: { key, title } }) => (
          <TouchableView role="button" aria-label={title} aria-expanded={!collapsed[key]} style={styles.header} onPress={() => toggle(key)}>
            <Text style={styles.title}>{title}</Text>
            <Icon.Arrow size="md" direction={collapsed[key] ? 'down' : 'up'} />
          </TouchableView>
        )}
        stickySectionHeadersEnabled
        initialNumToRender={Math.ceil(height / ROW_HEIGHT)}
        keyboardShouldPersistTaps="handled"
        contentContainerStyle={{ paddingBottom: bottom }}
      />
    </AutoOffsetKeyboardAvoidingView>
  );
});

const viewStyles = styleFactory(theme => ({
  fill: { flex: 1 },
  header: {
    height: ROW_HEIGHT,
    flexDirection: 'row',
    alignItems: 'center',
    paddingHorizontal: theme.h_spacing_lg,
    backgroundColor: theme.fill_body,
  },
  title: { flex: 1, fontSize: theme.font_size_caption, fontWeight: 'bold', color: theme.color_text_base },
}));
