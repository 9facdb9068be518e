/*
 * Repeats one block of controls for two overlong texts, filling titles, tags, labels, errors and
 * footers with the same string. The outer map runs once for long and once for word, so a control
 * added to the block is tried with both. Nothing here holds state; selections are fixed props.
 */
import { ScrollView, View } from 'react-native';

import { InputItem } from '~/core/form/InputItem';
import { Picker } from '~/core/form/Picker';
import { Button } from '~/core/kit/Button';
import { Empty } from '~/core/kit/Empty';
import { LegacyIonicons } from '~/core/kit/icons/LegacyIonicons';
import { List } from '~/core/kit/List';
import { ListItem } from '~/core/kit/ListItem';
import { Radio } from '~/core/kit/Radio';
import { SegmentedControl } from '~/core/kit/SegmentedControl';
import { SegmentPicker } from '~/core/kit/SegmentPicker';
import { SimpleListItem } from '~/core/kit/SimpleListItem';
import { Steps } from '~/core/kit/Steps';
import { CheckableTag, Tag } from '~/core/kit/Tag';

/**
 * Chinese text may break between almost any two characters, so this sample can wrap onto further
 * lines.
 */
const long = '一号配电房低压进线柜断路器本体温度过高需要立即停电处理并通知用户';
/**
 * The run of zeros has no space to break at, so it shows what a control does when a line cannot be
 * split at a word boundary.
 */
const word = 'GZP-2024-0612-0000000000000000000000000000000000000001-A';
const icon = { type: LegacyIonicons, name: 'ios-add' };
/**
 * The const assertion keeps 'row' and 'wrap' as literal types, which the style prop of View
 * requires.
 */
const row = { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 12, padding: 12 } as const;

/** Texts longer than their boxes. */
export default function LongTexts() {
  // Each text is the key of its List, so the two must differ. It is also the value of both
  // SegmentPicker and its first item, so that the two match. Some controls pair 短 with the long
  // text, which makes a short part compete with a long one for width, and the second vertical step
  // has no props at all.
  return (
    <ScrollView>
      {[long, word].map(text => (
        <List key={text} Header={text} Footer={text}>
          <View style={row}>
            <Button title={text} icon={icon} size="small" />
            <Tag closeable>{text}</Tag>
            <CheckableTag checked>{text}</CheckableTag>
          </View>
          <Radio.Group value="1">
            <Radio value="1" label={text} />
            <Radio value="0" label="不合格" />
          </Radio.Group>
          <SegmentPicker value={text}>
            <SegmentPicker.Item value={text} />
            <SegmentPicker.Item value="短" />
          </SegmentPicker>
          <SegmentedControl values={[text, '短']} selectedIndex={0} />
          <ListItem title={text} extra={text} arrow />
          <ListItem title="短" extra={text} switch={{ value: true }} />
          <ListItem title={text} leftIcon={icon}>
            {text}
          </ListItem>
          <SimpleListItem indexSpacing={0} title={text} tag={text} content={text} contentExtra={text} footer={text} footerExtra={text} />
          <SimpleListItem indexSpacing={1} title="短" tag={text} content={text} contentExtra="2024-06-12" footer={text} locateFooter />
          <Steps current={1}>
            <Steps.Item title={text} description={text} />
            <Steps.Item />
          </Steps>
          <Steps current={1} direction="horizontal">
            <Steps.Item title={text} description={text} />
            <Steps.Item title="短" />
          </Steps>
          <InputItem label={text} error={text}>
            <Picker value={text} />
          </InputItem>
          <Empty title={text} text={text} />
          <Empty error={text} onRetry={() => {}} />
        </List>
      ))}
    </ScrollView>
  );
}
