import { useQuery } from '@tanstack/react-query';
import { memo } from 'react';
import { Linking, View } from 'react-native';

import { Icon } from '~/core/kit/Icon';
import { LegacyIonicons } from '~/core/kit/icons/LegacyIonicons';
import { SafeAreaView } from 'react-native-safe-area-context';
import { styleFactory, useThemedStyles } from '~/core/kit/ThemeProvider';
import { TouchableView } from '~/core/kit/TouchableView';

import { MediaImage } from './Asset';
import { toReachableAddress, type CommonMediaSource } from './mediaSource';
import { useMedia } from './useMedia';
import { VideoPlayer } from './VideoPlayer';

/** One page of the gallery. */
export const GalleryItem = memo(function GalleryItem({ source, active }: { source: CommonMediaSource; active: boolean }) {
  const styles = useThemedStyles(pageStyles, []);
  const { mediaType, image } = useMedia(source);
  const isPlaceholder = typeof image === 'number' || mediaType !== 'image';
  return (
    <View style={styles.page}>
      {mediaType === 'video' ? (
        <VideoPlayer source={source} active={active} />
      ) : (
        <MediaImage source={image} resizeMode={isPlaceholder ? 'contain' : 'center'} style={isPlaceholder ? styles.placeholder : styles.image} />
      )}
      {source.uri && <OpenButton uri={source.uri} raised={mediaType === 'video'} />}
    </View>
  );
});

/** Hands the attachment to another app, where there is one for it. It stands above the controls of a video. */
function OpenButton({ uri, raised }: { uri: string; raised: boolean }) {
  const styles = useThemedStyles(pageStyles, []);
  const address = toReachableAddress(uri);
  const { data: canOpen } = useQuery({ queryKey: ['can-open', address], queryFn: () => Linking.canOpenURL(address) });
  if (!canOpen) return null;
  return (
    <SafeAreaView style={[styles.bar, raised && styles.raised]}>
      <TouchableView
        feedback="none"
        role="button"
        aria-label="用其他应用打开"
        hitSlop={6}
        style={styles.open}
        onPress={() => void Linking.openURL(address)}
      >
        <Icon type={LegacyIonicons} name="ios-open" size={20} color="white" />
      </TouchableView>
    </SafeAreaView>
  );
}

const pageStyles = styleFactory(theme => ({
  page: { flex: 1, backgroundColor: 'black', alignItems: 'stretch', justifyContent: 'center' },
  image: { width: '100%', height: '100%' },
  placeholder: { width: 120, height: 120, alignSelf: 'center', borderRadius: theme.radius_lg },
  bar: { position: 'absolute', left: 0, right: 0, bottom: 0, flexDirection: 'row', justifyContent: 'flex-end', padding: theme.h_spacing_lg, pointerEvents: 'box-none' },
  raised: { bottom: 64 },
  open: { width: 32, height: 32, borderRadius: 16, alignItems: 'center', justifyContent: 'center', backgroundColor: theme.fill_mask },
}));
