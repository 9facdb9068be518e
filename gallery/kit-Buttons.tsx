/*
 * Shows the basic controls in their variants on one scrolling page, one List per topic, with the
 * button samples generated from types. Three controls hold state here: the first checkbox, the
 * first radio group and the segmented control. The other samples get fixed props and no change
 * handler, so this page never alters what they are given.
 */
import { useState } from 'react';
import { ScrollView, Text, View } from 'react-native';

import { Button, type ButtonProps } from '~/core/kit/Button';
import { Checkbox } from '~/core/kit/Checkbox';
import { Icon } from '~/core/kit/Icon';
import { LegacyIonicons } from '~/core/kit/icons/LegacyIonicons';
import { LegacyMaterialIcons } from '~/core/kit/icons/LegacyMaterialIcons';
import { List } from '~/core/kit/List';
import { Radio } from '~/core/kit/Radio';
import { SegmentedControl } from '~/core/kit/SegmentedControl';
import { CheckableTag, Tag } from '~/core/kit/Tag';

/**
 * Serves as the base for other icons too: in the Icon section it is spread first and a later name
 * replaces ios-add, so only type is kept. The no-such-icon sample uses this to ask for a name that
 * should not exist.
 */
const icon = { type: LegacyIonicons, name: 'ios-add' };
/**
 * Without as const, flexDirection would widen to string and no longer fit the style type of View.
 */
const row = { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 12, padding: 12 } as const;
/**
 * Each entry gets a List of seven buttons, so the four types give 28. The element type is taken
 * from ButtonProps, so a value the button does not accept fails at compile time.
 */
const types: ButtonProps['type'][] = ['solid', 'outline', 'plain', 'clear'];

export default function Buttons() {
  const [agreed, setAgreed] = useState(false);
  // Undefined at first, so no radio in the group matches; choosing 合格 stores '1'. The second group
  // is disabled and pinned to '1'.
  const [result, setResult] = useState<string>();
  // An index into the values array: 0 is 日 and 3 is the longer 自定义时间段. The handler takes the index
  // from its second argument and ignores the first.
  const [segment, setSegment] = useState(0);
  return (
    <ScrollView>
      {types.map(type => (
        <List key={type} Header={type}>
          <View style={row}>
            <Button type={type} title="确定" />
            <Button type={type} title="新增" icon={icon} />
            <Button type={type} icon={icon} />
            <Button type={type} title="提交中" loading disabled />
            <Button type={type} title="重试" size="small" />
            <Button type={type} title="删除" size="small" color="error" icon={icon} />
            <Button type={type} title="已归档" size="small" disabled />
          </View>
        </List>
      ))}
      <List Header="long text">
        <View style={row}>
          <Button title="同意用户服务协议和隐私政策并继续使用本应用程序的全部功能和服务" />
        </View>
      </List>
      <List Header="Checkbox">
        <View style={row}>
          <Checkbox checked={agreed} onCheckChange={setAgreed} hitSlop={8} />
          <Checkbox checked />
          <Checkbox halfChecked />
          <Checkbox disabled />
          <Checkbox disabled checked />
          <Checkbox disabled halfChecked />
        </View>
      </List>
      <List Header="Radio">
        <Radio.Group value={result} onValueChange={setResult}>
          <Radio value="1" label="合格" />
          <Radio value="0" label="不合格" />
          <Radio value="2" label="未检查" disabled />
        </Radio.Group>
        <Radio.Group disabled value="1">
          <Radio value="1" label="合格" />
          <Radio value="0" label="不合格" />
        </Radio.Group>
      </List>
      <List Header="Tag">
        <View style={row}>
          <Tag>配电房</Tag>
          <Tag closeable>可关闭</Tag>
          <Tag color="#027BDE" closeable>
            蓝色
          </Tag>
          <Tag disabled closeable>
            停用
          </Tag>
          <CheckableTag>待办</CheckableTag>
          <CheckableTag checked>已选</CheckableTag>
          <CheckableTag checkedColor="error">紧急</CheckableTag>
        </View>
      </List>
      <List Header="SegmentedControl">
        <View style={{ padding: 12 }}>
          <SegmentedControl
            values={['日', '月', '年', '自定义时间段']}
            selectedIndex={segment}
            onValueChange={(_, index) => setSegment(index)}
          />
        </View>
      </List>
      <List Header="Icon">
        <View style={row}>
          {(['xs', 'sm', 'md', 'lg', 'xl'] as const).map(size => (
            <Icon key={size} {...icon} name="logo-yen" size={size} color="primary" />
          ))}
          {(['back', 'forward', 'up', 'down'] as const).map(direction => (
            <Icon.Arrow key={direction} direction={direction} />
          ))}
          {['done', 'error', 'arrow-back', 'delete'].map(name => (
            <Icon key={name} type={LegacyMaterialIcons} name={name} />
          ))}
          <Text>unknown:</Text>
          <Icon {...icon} name="no-such-icon" />
        </View>
      </List>
    </ScrollView>
  );
}
