import { FlatList, Image } from 'react-native';

import { GroupModuleList, ServiceModuleList } from '~/services/registry/registry';

/** As many as the home has tiles: the first services, "more" and the groups. */
const pictures = [...ServiceModuleList.slice(0, 8), ...GroupModuleList].map(({ displayIconSource }) => displayIconSource);

export default function BenchBareHome() {
  return (
    <FlatList
      data={pictures}
      initialNumToRender={pictures.length}
      keyExtractor={(_, index) => String(index)}
      renderItem={({ item }) => <Image source={item} style={{ width: 44, height: 44 }} />}
    />
  );
}
