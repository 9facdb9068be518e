import { router, type Href } from 'expo-router';
import { Image, ScrollView, View } from 'react-native';

import { HeaderBackground, headerBackgroundRatio } from '~/core/kit/HeaderBackground';
import { ListItem } from '~/core/kit/ListItem';
import { StyleSheet } from '~/core/kit/StyleSheet';
import { useNavigation } from '~/core/navigation/navigation';
import userSource from '~/img/user.png';

/** A row opens a screen by its name, or a group of tabs by its whole address, since both areas have an `(equipment)`. */
export type MenuEntry = { title: string } & ({ screen: string } | { group: Href });

/** The tab "我的" of an area: the way to its screens that have no tab. */
export function MenuPage({ entries }: { entries: readonly MenuEntry[] }) {
  const { navigate } = useNavigation();
  return (
    <ScrollView style={styles.page} bounces={false}>
      <View style={styles.header}>
        <HeaderBackground />
        <Image source={userSource} style={styles.user} />
      </View>
      {entries.map(entry => (
        <ListItem
          key={entry.title}
          role="button"
          title={entry.title}
          arrow
          divider="bottom"
          onPress={() => ('screen' in entry ? navigate(entry.screen) : router.navigate(entry.group))}
        />
      ))}
    </ScrollView>
  );
}

const USER = 66.66;

const styles = StyleSheet.create({
  page: { backgroundColor: 'white' },
  header: { width: '100%', aspectRatio: headerBackgroundRatio, alignItems: 'center', justifyContent: 'flex-end' },
  user: { width: USER, height: USER, marginBottom: 28, borderRadius: USER / 2 },
});
