/*
 * Shows one attachment as a page: a video in the player, a picture in its own size, anything else
 * as a small placeholder. The media type from useMedia decides which of them is drawn. An
 * attachment with a web address also gets a button that hands it to another app.
 */
import { useQuery } from '@tanstack/react-query';
import { memo, useState } from 'react';
import { Image, View, type ImageSourcePropType } from 'react-native';
import { SafeAreaView } from 'react-native-safe-area-context';

import { canOpenLink } from '~/core/device/openLink';
import { Icon } from '~/core/kit/Icon';
import { LegacyIonicons } from '~/core/kit/icons/LegacyIonicons';
import { styleFactory, useThemedStyles } from '~/core/kit/ThemeProvider';
import { TouchableView } from '~/core/kit/TouchableView';
import file from '~/img/place_holder_file.png';
import pending from '~/img/place_holder_pending.gif';

import { toReachableAddress, type CommonMediaSource } from './mediaSource';
import { isWebAddress, openDocument } from './openDocument';
import { useMedia } from './useMedia';
import { VideoPlayer } from './VideoPlayer';

/** One page of the gallery. */
export const GalleryItem = memo(function GalleryItem({ source, active }: { source: CommonMediaSource; active: boolean }) {
  // The props are compared shallowly, so a page whose source object and active flag stay the same
  // is not drawn again when its neighbour becomes active.
  const styles = useThemedStyles(pageStyles, []);
  // No width or height goes along, unlike for a thumbnail.
  const { mediaType, image } = useMedia(source);
  return (
    <View style={styles.page}>
      {mediaType === 'video' && <VideoPlayer source={source} active={active} />}
      {mediaType === 'image' && <Picture source={image} />}
      {mediaType !== 'video' && mediaType !== 'image' && <Image source={image} style={styles.placeholder} />}
      {!!source.uri && isWebAddress(source.uri) && <OpenButton uri={source.uri} raised={mediaType === 'video'} />}
    </View>
  );
});

/** A picture in its own size, or as large as fits; until it is there, and when it can't be had, a placeholder. */
function Picture({ source }: { source: ImageSourcePropType }) {
  const styles = useThemedStyles(pageStyles, []);
  // The picture is mounted from the start, though transparent, because its onLoad can't fire
  // otherwise. Until then the pending image stands in for it, and after an error the file image
  // does.
  const [state, setState] = useState<'loading' | 'shown' | 'broken'>('loading');
  return (
    <>
      {state !== 'shown' && <Image source={state === 'loading' ? pending : file} style={styles.placeholder} />}
      <Image
        source={source}
        resizeMode="center"
        onLoad={() => setState('shown')}
        onError={() => setState('broken')}
        style={[styles.picture, state !== 'shown' && styles.hidden]}
      />
    </>
  );
}

/** Hands the attachment to another app, where there is one for it. It stands above the controls of a video. */
function OpenButton({ uri, raised }: { uri: string; raised: boolean }) {
  const styles = useThemedStyles(pageStyles, []);
  // Part of the query key, so pages with the same address share one answer. The press gives
  // openDocument the uri as it came.
  const address = toReachableAddress(uri);
  const { data: canOpen } = useQuery({ queryKey: ['can-open', address], queryFn: () => canOpenLink(address) });
  // Undefined until the answer is there, so the button appears only after a yes and never flashes
  // up before a no.
  if (!canOpen) return null;
  return (
    <SafeAreaView style={[styles.bar, raised && styles.raised]}>
      <TouchableView
        feedback="none"
        role="button"
        aria-label="用其他应用打开"
        hitSlop={6}
        style={styles.open}
        onPress={() => void openDocument(uri)}
      >
        <Icon type={LegacyIonicons} name="ios-open" size={20} color="white" />
      </TouchableView>
    </SafeAreaView>
  );
}

/**
 * The picture is laid over the whole page, so it doesn't push the placeholder out of the centre
 * while both are mounted. The bar spans the full width, but box-none lets touches beside the
 * button through to what lies below. For a video the later style wins, and its bottom of 64
 * replaces the bar's 0.
 */
const pageStyles = styleFactory(theme => ({
  page: { flex: 1, backgroundColor: 'black', alignItems: 'stretch', justifyContent: 'center' },
  picture: { position: 'absolute', top: 0, right: 0, bottom: 0, left: 0 },
  hidden: { opacity: 0 },
  placeholder: { width: 120, height: 120, alignSelf: 'center', borderRadius: theme.radius_lg },
  bar: {
    position: 'absolute',
    left: 0,
    right: 0,
    bottom: 0,
    flexDirection: 'row',
    justifyContent: 'flex-end',
    padding: theme.h_spacing_lg,
    pointerEvents: 'box-none',
  },
  raised: { bottom: 64 },
  open: { width: 32, height: 32, borderRadius: 16, alignItems: 'center', justifyContent: 'center', backgroundColor: theme.fill_mask },
}));
