import { Image, Text, View } from 'react-native';

import { call } from '~/core/api/call';
import { canOpenLink, openLink } from '~/core/device/openLink';
import { Button } from '~/core/kit/Button';
import { notifyError } from '~/core/kit/errorNotice';
import { SafeAreaView } from '~/core/kit/SafeAreaView';
import { styleFactory, useThemedStyles } from '~/core/kit/ThemeProvider';
import { useWithInitialize, withInitialize } from '~/core/store/Initialize';
import portrait from '~/img/user.png';

import { getRecordHolder } from './endpoints';

async function loadContact() {
  const { people, phone } = (await call(getRecordHolder)).recordholderinfo;
  const link = `tel:${phone}`;
  return { people, phone, dialLink: phone && (await canOpenLink(link)) ? link : undefined };
}

function Contact() {
  const styles = useThemedStyles(contactStyles, []);
  const [{ data }] = useWithInitialize<Awaited<ReturnType<typeof loadContact>>>();
  const { people, phone, dialLink } = data ?? {};
  return (
    <View style={styles.screen}>
      <View style={styles.card}>
        <Image source={portrait} style={styles.portrait} />
        <Text style={styles.line}>业务负责人：{people}</Text>
        <Text style={styles.line}>联系方式：{phone}</Text>
      </View>
      <SafeAreaView>
        {dialLink ? <Button title="立即联系" onPress={() => void openLink(dialLink).catch(notifyError)} /> : null}
      </SafeAreaView>
    </View>
  );
}

/** Who is in charge of the user's business. */
export const SDCustomerService = withInitialize(loadContact)(Contact);

const PORTRAIT = 90;

const contactStyles = styleFactory(theme => ({
  screen: { flex: 1, justifyContent: 'space-between', padding: theme.h_spacing_lg },
  card: {
    alignItems: 'center',
    gap: theme.v_spacing_md,
    padding: theme.v_spacing_xl,
    borderRadius: theme.radius_lg,
    backgroundColor: theme.brand_primary,
  },
  portrait: { width: PORTRAIT, height: PORTRAIT, borderRadius: PORTRAIT / 2 },
  line: { fontSize: theme.font_size_caption, color: theme.color_text_base_inverse },
}));
