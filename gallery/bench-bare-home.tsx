import { Image, ScrollView } from 'react-native';

import { GroupModuleList, ServiceModuleList } from '~/services/registry/registry';

/** As many as the home has tiles: the first services, "more" and the groups. */
const pictures = [...ServiceModuleList.slice(0, 8), ...GroupModuleList].map(({ displayIconSource }) => displayIconSource);

export default function BenchBareHome() {
  return (
    <ScrollView>
      {pictures.map((picture, at) => (
        <Image key={at} source={picture} style={{ width: 44, height: 44 }} />
      ))}
    </ScrollView>
  );
}
