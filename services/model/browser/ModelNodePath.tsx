import { Fragment } from 'react';
import { Text } from 'react-native';

import { styleFactory, useThemedStyles } from '~/core/kit/ThemeProvider';
import { useShallowEqualSelector } from '~/core/store/hooks';

import { ModelSelector } from '../state/ModelSelector';
import { useOpenLevel, type LevelProps } from './levelNavigation';

/** The way from the top level down to this one. */
export function ModelNodePath(level: LevelProps) {
  const styles = useThemedStyles(pathStyles, []);
  const path = useShallowEqualSelector(state => ModelSelector.path(state, level.treeviewName, level.id));
  const openLevel = useOpenLevel(level.treeviewName);
  if (!path.length) return null;
  return (
    <Text style={styles.path}>
      {path.map(({ id, name }, at) => (
        <Fragment key={id}>
          {at > 0 && ' / '}
          <Text role="link" style={at < path.length - 1 && styles.link} onPress={() => openLevel(id)}>
            {name}
          </Text>
        </Fragment>
      ))}
    </Text>
  );
}

const pathStyles = styleFactory(theme => ({
  path: {
    padding: theme.h_spacing_md,
    fontSize: theme.font_size_base,
    color: theme.color_text_secondary,
    backgroundColor: theme.fill_base,
  },
  link: { color: theme.color_link },
}));
