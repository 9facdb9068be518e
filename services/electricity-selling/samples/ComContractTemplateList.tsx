import { noop } from 'es-toolkit';
import { Image, ScrollView, View } from 'react-native';

import { call } from '~/core/api/call';
import { shareToWeChat } from '~/core/device/weChat';
import { Button } from '~/core/kit/Button';
import { Divider } from '~/core/kit/Divider';
import { Empty } from '~/core/kit/Empty';
import { styleFactory, useThemedStyles } from '~/core/kit/ThemeProvider';
import { openDocument } from '~/core/media/openDocument';
import { useWithInitialize, withInitialize } from '~/core/store/Initialize';

import placeholder from '../company-contract/img/contract_placeholder.png';
import { Block } from '../parts/Block';
import { listSamples, type Sample } from './endpoints';

/** A share that is called off fails too, and is not worth a word. */
const share = ({ name, url }: Sample) => void shareToWeChat({ title: '合同分享', description: name ?? '', link: url ?? '' }).catch(noop);

function Samples() {
  const styles = useThemedStyles(sampleStyles, []);
  const [{ data: samples }] = useWithInitialize<Sample[]>();
  if (!samples?.length) return <Empty text="没有合同样本" />;
  return (
    <ScrollView contentContainerStyle={styles.cards}>
      {samples.map((sample, at) => (
        <Block key={at} title={sample.name ?? ''}>
          <Image source={placeholder} style={styles.picture} />
          <Divider />
          <View style={styles.bar}>
            <Button type="clear" title="下载" onPress={() => void openDocument(sample.url)} />
            <Button type="clear" title="分享" onPress={() => share(sample)} />
          </View>
        </Block>
      ))}
    </ScrollView>
  );
}

/** Blank contracts, to read or to pass on to a customer. */
export const ComContractTemplateList = withInitialize(() => call(listSamples))(Samples);

const sampleStyles = styleFactory(theme => ({
  cards: { paddingTop: theme.v_spacing_sm },
  picture: { alignSelf: 'center', marginBottom: theme.v_spacing_md },
  bar: { flexDirection: 'row', justifyContent: 'space-around' },
}));
