import { View } from 'react-native';

import { StyleSheet } from '~/core/kit/StyleSheet';
import { CheckableTag } from '~/core/kit/Tag';

interface Props<Id> {
  choices: readonly { id: Id; name: string }[];
  chosen?: Id;
  onChoose: (id: Id) => void;
}

/** Tags of which one is always chosen. */
export function Choices<Id extends string | number>({ choices, chosen, onChoose }: Props<Id>) {
  return (
    <View style={styles.tags}>
      {choices.map(({ id, name }) => (
        <CheckableTag key={id} checked={id === chosen} onCheckedChange={() => onChoose(id)}>
          {name}
        </CheckableTag>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  tags: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
});
