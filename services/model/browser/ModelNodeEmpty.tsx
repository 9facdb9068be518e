import { Fragment } from 'react';
import { Text } from 'react-native';

import { Empty } from '~/core/kit/Empty';
import { styleFactory, useThemedStyles } from '~/core/kit/ThemeProvider';
import { useAppSelector } from '~/core/store/hooks';

import { ModelSelector } from '../state/ModelSelector';
import { useAddNewEntity, useLoadLevel, type LevelProps } from './levelNavigation';
import type { ClassEntry } from './ModelClasses';

/** Says why a level shows no row, and what can be done about it. */
export function ModelNodeEmpty({ activeClass, ...level }: LevelProps & { activeClass?: ClassEntry }) {
  const { treeviewName, id } = level;
  const styles = useThemedStyles(emptyStyles, []);
  const load = useAppSelector(state => ModelSelector.nodeAsyncState(state, treeviewName, id));
  const context = useAppSelector(state => ModelSelector.nodeContext(state, treeviewName, id));
  const add = useAddNewEntity(level);
  const reload = useLoadLevel(level);
  if (!load || load.loading) return <Empty loading style={styles.area} />;

  const link = (text: string, onPress: () => void) => (
    <Text role="link" style={styles.link} onPress={onPress}>
      {text}
    </Text>
  );
  const retry = link('重试', reload);
  const offer = (className: string, caption: string) => (
    <Fragment key={className}>
      新增{link(`【${caption}】`, () => add(className, caption))}
      {'，\n'}
    </Fragment>
  );

  function advice() {
    if (load?.error) return <>数据获取失败，请{retry}</>;
    if (activeClass) {
      const { className, classDesc, addible } = activeClass;
      return (
        <>
          {`当前没有【${classDesc}】，你可以\n`}
          {addible && offer(className, classDesc)}
          {retry}或选择其他设备类型
        </>
      );
    }
    return (
      <>
        {'没有下级节点，你可以\n'}
        {id !== undefined && context?.addibleSubClasses.map(({ className, name }) => offer(className, name))}
        {retry}
      </>
    );
  }

  return (
    <Empty style={styles.area}>
      <Text style={styles.text}>{advice()}</Text>
    </Empty>
  );
}

const emptyStyles = styleFactory(theme => ({
  area: { backgroundColor: 'transparent' },
  text: { fontSize: theme.font_size_base, lineHeight: 32, textAlign: 'center', color: theme.color_text_base },
  link: { color: theme.color_link },
}));
