/*
 * Lists the service groups, either as separate cards or as a two-column grid in one card. The
 * panel picks the groups from the store or the static tree, settles the layout, and hands both to
 * the items, which only draw and report a press. Each press passes through the sign-in check
 * together with the module to call.
 */
import { Image, Text, View, type ViewProps, type ViewStyle } from 'react-native';

import { Icon } from '~/core/kit/Icon';
import { StyleSheet } from '~/core/kit/StyleSheet';
import { styleFactory, useThemedStyles } from '~/core/kit/ThemeProvider';
import { TouchableView } from '~/core/kit/TouchableView';
import { AuthSelector } from '~/core/login/auth';
import { useSignInRequire } from '~/core/people/useSignInRequire';
import { useAppSelector } from '~/core/store/hooks';
import { type GroupModule, type GroupNode, MoudleTree } from '~/services/registry/registry';
import { ServicesSelector } from '~/services/registry/ServicesSelector';
import { useCallModule } from '~/services/registry/useCallModule';

/** A card for each group, or one card for all of them. */
type LayoutMode = 'list' | 'tight';

/**
 * Five groups still get a card each; with six the panel changes to the grid, unless the caller
 * fixes the layout.
 */
const MOST_CARDS = 5;

interface GroupPanelProps extends ViewProps {
  /**
   * Overrides the choice made from the number of groups.
   */
  layoutMode?: LayoutMode;
}

/**
 * A group without a target of its own still counts when it has sections beneath it. Without this
 * test a signed-in user could get a card whose press has nothing to open.
 */
const opensSomething = ({ module: { action, onAction, route, href }, sections }: GroupNode) =>
  Boolean(action || onAction || route || href || sections.length);

/** The groups of services. Without a sign-in they are all there, and each leads to it. */
export function GroupPanel({ layoutMode, style, ...props }: GroupPanelProps) {
  const styles = useThemedStyles(panelStyles, []);
  const isLogged = useAppSelector(AuthSelector.isLogged);
  const open = useAppSelector(ServicesSelector.availableModuleTree);
  // Signed out, the whole static tree is used without the filter, since a press then leads to the
  // sign-in and not to the module.
  const groups = isLogged ? open.filter(opensSomething) : MoudleTree;
  const callModule = useCallModule();
  const signInRequired = useSignInRequire();
  const mode = layoutMode ?? (groups.length > MOST_CARDS ? 'tight' : 'list');
  // Two items fill a row of the grid, so positions 0 and 1 are the first row and every item from
  // position 2 on draws a line above itself. The vertical line between the columns is a single
  // view laid over the grid.
  return (
    <View {...props} style={StyleSheet.compose<ViewStyle>(mode === 'tight' && styles.grid, style)}>
      {groups.map(({ key, module }, at) => (
        <GroupItem
          key={key}
          group={module}
          layoutMode={mode}
          style={mode === 'tight' && at > 1 && styles.laterRow}
          onPress={() => signInRequired(callModule, module)}
        />
      ))}
      {mode === 'tight' && <View style={styles.middle} />}
    </View>
  );
}

interface GroupItemProps {
  group: GroupModule;
  layoutMode: LayoutMode;
  /**
   * May be false because the panel passes the result of an && chain.
   */
  style?: ViewStyle | false;
  onPress: () => void;
}

/**
 * The layout's name is also the key of its style, so a new LayoutMode needs an entry of the same
 * name in panelStyles. In a list the icon comes before the texts and an arrow ends the row; in the
 * grid the icon comes last and there is no arrow.
 */
function GroupItem({ group, layoutMode, style, onPress }: GroupItemProps) {
  const styles = useThemedStyles(panelStyles, []);
  const icon = <Image source={group.displayIconSource} resizeMode="contain" style={styles.icon} />;
  return (
    <TouchableView role="button" onPress={onPress} style={StyleSheet.compose<ViewStyle>(styles.item, styles[layoutMode], style)}>
      {layoutMode === 'list' && icon}
      <View style={styles.texts}>
        <Text numberOfLines={1} style={styles.name}>
          {group.name}
        </Text>
        <Text numberOfLines={1} style={styles.description}>
          {group.description}
        </Text>
      </View>
      {layoutMode === 'list' ? <Icon.Arrow size="md" direction="forward" /> : icon}
    </TouchableView>
  );
}

/**
 * The middle line is positioned absolutely, so it takes no place among the wrapping items, whose
 * widths of 50% already fill each row. The grid hides its overflow to keep the lines inside the
 * rounded corners.
 */
const panelStyles = styleFactory(theme => ({
  grid: { flexDirection: 'row', flexWrap: 'wrap', overflow: 'hidden', borderRadius: theme.radius_lg, backgroundColor: theme.fill_base },
  middle: {
    position: 'absolute',
    top: 0,
    bottom: 0,
    left: '50%',
    width: StyleSheet.hairlineWidth,
    backgroundColor: theme.border_color_base,
  },
  laterRow: { borderTopWidth: StyleSheet.hairlineWidth, borderColor: theme.border_color_base },

  item: { flexDirection: 'row', alignItems: 'center', gap: theme.h_spacing_sm, paddingHorizontal: theme.h_spacing_md },
  list: { minHeight: 76, marginBottom: theme.v_spacing_sm, borderRadius: theme.radius_lg, backgroundColor: theme.fill_base },
  tight: { width: '50%', minHeight: 72 },
  icon: { width: 36, height: 36 },
  texts: { flex: 1, gap: theme.v_spacing_xs },
  name: { fontSize: theme.font_size_caption, fontWeight: '500', color: theme.color_text_base },
  description: { fontSize: theme.font_size_caption_sm - 1, color: theme.color_text_caption },
}));
