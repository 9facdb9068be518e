/*
 * Shows the rows of three list components with short, long and absent texts side by side. The
 * icon, picture, long text and press handler are module constants shared by the samples. Only the
 * 消息推送 switch holds state; the switch of the disabled row is fixed at true.
 */
import { useState } from 'react';
import { ScrollView } from 'react-native';

import { ListItem as PlainItem } from '~/core/kit/featureList/ListItem';
import { LegacyIonicons } from '~/core/kit/icons/LegacyIonicons';
import { List } from '~/core/kit/List';
import { ListItem } from '~/core/kit/ListItem';
import { SimpleListItem } from '~/core/kit/SimpleListItem';

const icon = { type: LegacyIonicons, name: 'ios-information-circle-outline' };
const drawing = '<svg xmlns="http://www.w3.org/2000/svg" width="60" height="60"><rect width="60" height="60" fill="teal"/></svg>';
/**
 * The SVG markup has spaces, quotes and angle brackets, so it is percent-encoded to be valid
 * inside a data URI. One tag below spreads this object and adds a width and height of 40, while
 * the drawing itself is 60 by 60.
 */
const picture = { uri: `data:image/svg+xml,${encodeURIComponent(drawing)}` };
const long = '一号配电房低压进线柜断路器本体温度过高需要立即停电处理';
/**
 * Does nothing; it lets samples pass an onPress without any effect on the page.
 */
const press = () => {};

export default function Lists() {
  const [on, setOn] = useState(true);
  // The footer 共 9 项 is a literal that matches the nine rows of its list, so it has to be changed
  // by hand along with them. A SimpleListItem with only a mode and a ContentLine without props
  // stand for the empty cases.
  return (
    <ScrollView>
      <List Header="基本信息" Footer="共 9 项">
        <ListItem title="设备名称" extra="一号变压器" />
        <ListItem title="所属单位" extra="供电公司" arrow onPress={press} />
        <ListItem title={long} subTitle={long} arrow onPress={press} />
        <ListItem title={long} subTitle={long} mutipleLine leftIcon={icon} />
        <ListItem title="消息推送" leftIcon={icon} switch={{ value: on, onValueChange: setOn }} />
        <ListItem title="停用" disabled switch={{ value: true }} />
        <ListItem title="图片" leftImage={picture} rightIcon={icon} arrow extra="已开启" />
        <ListItem title="加载" loading />
        <ListItem title="内容" extra={long} arrow="down" />
      </List>

      <SimpleListItem
        indexSpacing={0}
        title="GZP-2024-0612"
        subTitle="第一种工作票"
        tag="合格"
        content="1号主变检修"
        contentExtra="2024-06-12"
        onPress={press}
      >
        <SimpleListItem.ContentLine secondary value="负责人：王工" />
        <SimpleListItem.ContentLine />
      </SimpleListItem>
      <SimpleListItem
        indexSpacing={1}
        title={long}
        tag={{ text: '不合格', color: '#EE4455' }}
        content={long}
        footer="创建于 2024-06-12"
        locateFooter
        onLocate={press}
      />
      <SimpleListItem
        indexSpacing={2}
        title="带图片标记"
        tag={{ image: { ...picture, width: 40, height: 40 }, text: '已完成' }}
        content="内容"
        footer="仅页脚"
        footerExtra="附注"
      />
      <SimpleListItem mode="flat" titleReverse title="标题" subTitle="副标题在上" content="平铺" />
      <SimpleListItem mode="flat" />

      <List Header="featureList">
        <PlainItem title="一号配电房" highlight={[2, 3]} subTitle="供电公司" onPress={press} />
        <PlainItem title={long} fixedHeight hideChevron />
      </List>
    </ScrollView>
  );
}
