/*
 * Shows a walked route in three tabs: general facts, a table for each device with the conclusions
 * below, and the log of check-ins. The tabs take no props but read their fields by name from the
 * form around, so PatrolDetail must be rendered inside a form that holds the task. Nothing here
 * writes to that form. The table styles given to Tp at the top are meant for the cells in the tabs
 * below.
 */
import { useState } from 'react';
import { ScrollView, Text, View } from 'react-native';

import { FormRows, type Row } from '~/core/fields/FormRows';
import { useFieldValue } from '~/core/form/useFormValue';
import { CommonTabView } from '~/core/kit/CommonTabView';
import { List } from '~/core/kit/List';
import { Td, Th, Tp, Tr } from '~/core/kit/Table';
import { styleFactory, useThemedStyles } from '~/core/kit/ThemeProvider';
import { VirtualList } from '~/core/list/VirtualList';
import { ImageWall } from '~/core/media/ImageWall';

import { ABNORMAL, isPatrolRouteHasError, NORMAL, type PatrolRouteDevice, type PatrolTaskRecord } from '../records';

/**
 * Ties the type of the value to the field's name. The keys of PatrolTaskRecord are just the known
 * fields, so a misspelt name doesn't compile.
 */
const useTaskField = <Name extends keyof PatrolTaskRecord & string>(name: Name) => useFieldValue<PatrolTaskRecord[Name]>(name);

/**
 * Object.entries keeps the order written here, which is thus the order of the rows on the screen.
 */
const infoRows = Object.entries({ weather: '天气情况', temp: '气温', xsrName: '巡视人', xscyName: '巡视成员', qrrName: '确认人' }).map(
  ([name, label]): Row => ({ name, label, control: 'value' }),
);

const Info = () => (
  <ScrollView>
    <FormRows rows={infoRows} />
  </ScrollView>
);

/**
 * The rows run through the phases A, B and C for voltage and current. The last two columns have no
 * phases, so they stack two figures each: power factor above active power, and energy above
 * temperature. The state comes from isPatrolRouteHasError, so a photo or one abnormal check item
 * is enough to show 异常 even where the text in the last row is empty.
 */
function DeviceTable({ device }: { device: PatrolRouteDevice }) {
  const styles = useThemedStyles(detailStyles, []);
  const { name, ua, ub, uc, ia, ib, ic, pft, pt, supwh, t, errorinfo } = device;
  // prettier-ignore
  return (
    <View style={styles.device}>
      <Tr first><Th first>设备名称</Th><Th flex={0.5}>/</Th><Th>电压</Th><Th>电流</Th><Th>功率因数</Th><Th>电度（kWh）</Th></Tr>
      <Tr><Td first>{name}</Td><Th flex={0.5}>A</Th><Td>{ua}</Td><Td>{ia}</Td><Td>{pft}</Td><Td>{supwh}</Td></Tr>
      <Tr><Th first>状态</Th><Th flex={0.5}>B</Th><Td>{ub}</Td><Td>{ib}</Td><Th>有功功率</Th><Th>温度(°C)</Th></Tr>
      <Tr><Td first>{isPatrolRouteHasError(device) ? ABNORMAL : NORMAL}</Td><Th flex={0.5}>C</Th><Td>{uc}</Td><Td>{ic}</Td><Td>{pt}</Td><Td>{t}</Td></Tr>
      <Tr last><Th first flex={1.5}>异常情况</Th><Td flex={4}>{errorinfo}</Td></Tr>
    </View>
  );
}

function Conclusions() {
  const styles = useThemedStyles(detailStyles, []);
  // Joins the photos of all points in route order. A point without photos adds nothing, and
  // without a route the result is undefined.
  const photos = useTaskField('xslxlist')?.flatMap(({ errorpicurls }) => errorpicurls ?? []);
  return (
    <>
      <List Header="二、所存在的问题及处理情况" hideDivider>
        <Text style={[styles.block, styles.text]}>{useTaskField('jlContent')}</Text>
      </List>
      <List Header="三、巡视小结及建议" hideDivider>
        <Text style={[styles.block, styles.text]}>{useTaskField('xsxjContent')}</Text>
      </List>
      <List Header="四、附件" hideDivider contentContainerStyle={styles.block}>
        <ImageWall readOnly data={photos} />
      </List>
    </>
  );
}

/**
 * How many tables are shown at first, and how many are added each time the end of the list is
 * reached.
 */
const DEVICES_AT_ONCE = 5;

/**
 * Shows the tables in steps, as each one holds many cells. With 12 devices the limit goes 5, 10,
 * 15; slice stops at 12, and as 15 is not below 12, the limit grows no further. The conclusions
 * are the footer, so they stand below the tables shown so far and move down as more are added.
 */
function Devices() {
  const devices = useTaskField('xslxlist') ?? [];
  const [shown, setShown] = useState(DEVICES_AT_ONCE);
  return (
    <VirtualList
      data={devices.slice(0, shown)}
      renderItem={({ item }) => <DeviceTable device={item} />}
      onEndReached={() => shown < devices.length && setShown(shown + DEVICES_AT_ONCE)}
      ListFooterComponent={<Conclusions />}
    />
  );
}

// prettier-ignore
const checkInColumns = [
  ['sblx', '设备类型', 1], ['sbmc', '设备名称', 1], ['sbid', '设备ID', 1.1], ['type', '验证类型', 0.9], ['time', '时间', 1.3], ['user', '操作人', 0.8],
] as const;

/**
 * The head row stands outside the VirtualList, so it stays in place while the entries scroll.
 * Without entries it is also the last row and must close the table itself. Head and cells take
 * their widths from the same checkInColumns, which keeps them aligned.
 */
function CheckIns() {
  const styles = useThemedStyles(detailStyles, []);
  const entries = useTaskField('scanlist') ?? [];
  return (
    <View style={styles.checkIns}>
      <Tr first last={entries.length === 0}>
        {checkInColumns.map(([field, head, flex], at) => (
          <Th key={field} first={at === 0} flex={flex}>
            {head}
          </Th>
        ))}
      </Tr>
      <VirtualList
        data={entries}
        renderItem={({ item, index }) => (
          <Tr last={index === entries.length - 1}>
            {checkInColumns.map(([field, , flex], at) => (
              <Td key={field} first={at === 0} flex={flex}>
                {item[field]}
              </Td>
            ))}
          </Tr>
        )}
      />
    </View>
  );
}

/**
 * Page holds the component and not an element, so each tab is mounted as its own component with
 * its own hooks, such as the count of shown devices.
 */
const tabs = [
  { key: 'info', title: '巡视信息', Page: Info },
  { key: 'devices', title: '设备详情', Page: Devices },
  { key: 'checkIns', title: '扫码记录', Page: CheckIns },
];

/** Six columns must fit a phone. */
const smallCells = { tdText: { fontSize: 12 } };

/** A route that has been walked, to be read only. */
export const PatrolDetail = () => (
  <Tp styles={smallCells}>
    <CommonTabView routes={tabs} renderScene={({ route: { Page } }) => <Page />} />
  </Tp>
);

/**
 * The minHeight of block keeps a section visible when its text is empty.
 */
const detailStyles = styleFactory(theme => ({
  device: { paddingTop: theme.v_spacing_sm, paddingHorizontal: theme.h_spacing_sm },
  checkIns: { flex: 1, padding: theme.h_spacing_sm },
  block: { minHeight: 44, paddingHorizontal: theme.h_spacing_lg, paddingVertical: theme.v_spacing_md, backgroundColor: theme.fill_base },
  text: { fontSize: theme.font_size_base, color: theme.color_text_base },
}));
