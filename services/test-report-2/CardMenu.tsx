/*
 * Draws the button that opens a card's menu, and runs the entry that is picked. The menu lies in
 * an overlay, placed beside the button, above a full-screen layer that closes it on a tap.
 * `choose` closes the menu, asks first where the entry wants it, and then waits for the action;
 * until that ends the button is faded and opens nothing.
 */
import { useRef, useState } from 'react';
import { Image, Pressable, Text, View } from 'react-native';

import { useLayer } from '~/core/device/back';
import { confirm } from '~/core/device/confirm';
import { StyleSheet } from '~/core/kit/StyleSheet';
import { styleFactory, useThemedStyles } from '~/core/kit/ThemeProvider';
import { TouchableView } from '~/core/kit/TouchableView';
import { Anchored } from '~/core/state/Anchored';
import { Overlay } from '~/core/state/Overlay';
import { useOneAtATime } from '~/core/state/useOneAtATime';

import closed from './img/ic_item_menu.png';
import opened from './img/ic_item_menu_select.png';
import type { MenuEntry } from './menuEntries';

export interface CardMenuProps {
  /** What the questions call the record. */
  subject?: string | null;
  /**
   * Titles must differ within a menu, as they are the keys.
   */
  entries: readonly MenuEntry[];
}

/** What can be done with a card's record, one thing at a time. */
export function CardMenu({ subject, entries }: CardMenuProps) {
  const styles = useThemedStyles(menuStyles, []);
  // `Anchored` places the menu by this view. `collapsable={false}` below keeps Android from
  // flattening it away, which would leave nothing to measure.
  const anchor = useRef<View>(null);
  const [isOpen, setIsOpen] = useState(false);
  const close = () => setIsOpen(false);
  // While the menu is open it counts as a layer of its own, with `close` as the way out of it.
  useLayer(isOpen, close);

  const [choose, isBusy] = useOneAtATime(async ({ asksTo, act }: MenuEntry) => {
    // Closed before the question appears, so the menu does not stay open behind it or during the
    // action.
    close();
    // With `asksTo` 删除 and the subject 报告 the title reads 确定删除报告; without a subject just 确定删除. A
    // refusal skips `act`, and an entry without `asksTo` acts at once.
    if (!asksTo || (await confirm({ title: `确定${asksTo}${subject ?? ''}`, message: '', yes: asksTo }))) await act();
  });

  return (
    <View ref={anchor} collapsable={false}>
      {/* Not `disabled` while it is busy: the tap would go to the card. */}
      <Pressable role="button" aria-label="更多操作" aria-expanded={isOpen} style={styles.opener} onPress={() => setIsOpen(!isBusy)}>
        <Image source={isOpen ? opened : closed} style={[styles.icon, isBusy && styles.busy]} />
      </Pressable>
      {isOpen && (
        <Overlay>
          <Pressable aria-label="关闭" style={StyleSheet.absoluteFill} onPress={close} />
          <Anchored anchor={anchor} beside>
            {() => (
              <View role="menu" style={styles.menu}>
                {entries.map(entry => (
                  <TouchableView key={entry.title} role="menuitem" style={styles.entry} onPress={() => void choose(entry)}>
                    <Image source={entry.icon} style={styles.icon} />
                    <Text style={styles.title}>{entry.title}</Text>
                  </TouchableView>
                ))}
              </View>
            )}
          </Anchored>
        </Overlay>
      )}
    </View>
  );
}

const menuStyles = styleFactory(theme => ({
  opener: { padding: 13 },
  icon: { width: 18, height: 18 },
  busy: { opacity: 0.3 },
  menu: { borderRadius: theme.radius_md, overflow: 'hidden', backgroundColor: theme.fill_base, boxShadow: '0 2px 12px rgba(0,0,0,0.22)' },
  entry: { flexDirection: 'row', alignItems: 'center', gap: theme.h_spacing_sm, height: 44, paddingHorizontal: 20 },
  title: { fontSize: theme.font_size_base, color: theme.color_text_base },
}));
