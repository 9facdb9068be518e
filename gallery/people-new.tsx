/*
 * Joins a tree of organizations, departments and users to a header with the selected path and an
 * avatar. Selecting a node stores its ancestors and itself in `path`, from which the header
 * derives both. Everything runs inside `SignedIn`.
 */
import { useState } from 'react';
import { Pressable, View } from 'react-native';

import { Avatar } from '~/core/people/Avatar';
import { OrgTree } from '~/core/people/OrgTree';
import type { SecurityRecord } from '~/core/people/records';
import { usePickUserAvatar } from '~/core/people/usePickUserAvatar';
import { Text } from '~/core/ui/Text';

import { SignedIn } from './PickOrganization';

/**
 * Whatever is neither org nor dept is taken as a user.
 */
const nameOf = (record: SecurityRecord) =>
  record.type === 'org' ? record.orgName : record.type === 'dept' ? record.deptName : record.userName;

/** The tree of people in the new looks, and the picture of whoever is selected in it; a tap on it changes one's own. */
function People() {
  const [path, setPath] = useState<SecurityRecord[]>([]);
  // Undefined until something is selected. The avatar then gets no user id, as it does for an org
  // or a dept.
  const last = path.at(-1);
  const pickAvatar = usePickUserAvatar();
  return (
    <View className="flex-1 bg-background">
      <View className="min-h-16 flex-row items-center gap-3 p-3">
        <Pressable aria-label="更换头像" onPress={pickAvatar}>
          <Avatar userId={last?.type === 'user' ? last.userId : undefined} />
        </Pressable>
        <Text className="flex-1">{path.map(nameOf).join(' / ') || '请选择'}</Text>
      </View>
      <OrgTree rootNo="1000" onNodeSelect={(record, ancestors) => setPath([...ancestors, record])} />
    </View>
  );
}

export default () => (
  <SignedIn>
    <People />
  </SignedIn>
);
