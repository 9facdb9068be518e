import { Fragment, memo, useMemo, useState } from 'react';
import { ScrollView } from 'react-native';

import { CommonTabView, type CommonTabViewProps } from '~/core/kit/CommonTabView';
import { GradientDivider } from '~/core/kit/GradientDivider';

import { DeviceMeasureList } from './DeviceMeasureList';
import { DeviceMeasurePhaseTable } from './DeviceMeasurePhaseTable';
import { DeviceMeasureRefreshControl } from './DeviceMeasureRefreshControl';
import type { MeasureBlock } from './measureItem';

interface Tab {
  key: string;
  title?: string;
  data: MeasureBlock[];
}

function tabsOf(blocks: readonly MeasureBlock[]) {
  const tabs: Tab[] = [];
  for (const block of blocks) {
    const open = block.mode === 'paging' ? undefined : tabs.at(-1);
    if (open) open.data.push(block);
    else tabs.push({ key: block.key, title: block.name, data: [block] });
  }
  return tabs;
}

const Page = memo(function Page({ blocks }: { blocks: readonly MeasureBlock[] }) {
  return (
    <ScrollView refreshControl={<DeviceMeasureRefreshControl />}>
      {blocks.map(block => (
        <Fragment key={block.key}>
          {block.mode === 'separate' && <GradientDivider />}
          {block.type === 'list' ? <DeviceMeasureList data={block.data} /> : <DeviceMeasurePhaseTable data={block.data} />}
        </Fragment>
      ))}
    </ScrollView>
  );
});

interface DeviceMeasureTabViewProps extends Omit<CommonTabViewProps<Tab>, 'routes'> {
  data: readonly MeasureBlock[];
}

/** The blocks in tabs; a single tab has no bar. */
export function DeviceMeasureTabView({ data, ...props }: DeviceMeasureTabViewProps) {
  const tabs = useMemo(() => tabsOf(data), [data]);
  // The next device may have fewer tabs: the one chosen is held by its key.
  const [chosen, setChosen] = useState<string>();
  const index = Math.max(
    0,
    tabs.findIndex(({ key }) => key === chosen),
  );
  return (
    <CommonTabView
      routes={tabs}
      index={index}
      onIndexChange={next => setChosen(tabs[next]?.key)}
      tabBarPosition={tabs.length > 1 ? 'top' : 'none'}
      renderScene={({ route }) => <Page blocks={route.data} />}
      {...props}
    />
  );
}
