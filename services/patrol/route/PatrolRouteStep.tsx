import { Image, Text, View, type ImageSourcePropType } from 'react-native';

import { FormRows } from '~/core/fields/FormRows';
import { useFormValue } from '~/core/form/useFormValue';
import { Button } from '~/core/kit/Button';
import { SafeInputScrollView } from '~/core/kit/SafeInputScrollView';
import { styleFactory, useThemedStyles } from '~/core/kit/ThemeProvider';
import nfcPicture from '~/services/safe-production/img/ic_nfc.png';
import scanPicture from '~/services/safe-production/img/ic_scan.png';

import { summaryRows } from '../findings/summary';
import { useNames } from '../findings/useNames';
import type { RouteColumns } from '../lines';
import { PatrolRouteItem } from './PatrolRouteItem';
import { progressOf } from './reachPoint';
import { useCheckIn } from './useCheckIn';

const ReadButton = ({ title, picture, onPress }: { title: string; picture: ImageSourcePropType; onPress: () => void }) => (
  <Button size="small" onPress={onPress}>
    <Image source={picture} style={{ width: 16, height: 16, marginEnd: 6 }} />
    {title}
  </Button>
);

/** The route of the task in the form around, to be walked point by point. */
export function PatrolRouteStep({ route }: { route: RouteColumns }) {
  const styles = useThemedStyles(stepStyles, []);
  const names = useNames('xslxlist', 'name');
  const progress = useFormValue(progressOf);
  const needsProof = useFormValue(({ xslxsfsm }) => Boolean(xslxsfsm));
  const { tap, readTag, scanCode } = useCheckIn(route);
  return (
    <SafeInputScrollView>
      {names.length > 0 && (
        <View style={styles.header}>
          <Text style={styles.title}>巡视线路1</Text>
          {needsProof && <ReadButton title="NFC" picture={nfcPicture} onPress={readTag} />}
          {needsProof && <ReadButton title="扫码" picture={scanPicture} onPress={scanCode} />}
        </View>
      )}
      {names.map((name, index) => (
        <PatrolRouteItem key={index} index={index} name={name} isMarked={Boolean(route.isStrict) && index < progress} onPress={tap} />
      ))}
      <FormRows title="总结" rows={summaryRows} />
    </SafeInputScrollView>
  );
}

const stepStyles = styleFactory(theme => ({
  header: { flexDirection: 'row', alignItems: 'center', gap: theme.h_spacing_md, minHeight: 56, paddingHorizontal: theme.h_spacing_lg },
  title: { flex: 1, fontSize: theme.font_size_heading, fontWeight: 'bold', color: theme.color_text_base },
}));
