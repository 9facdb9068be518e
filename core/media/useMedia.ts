import { useQuery } from '@tanstack/react-query';

import file from '~/img/place_holder_file.png';
import pending from '~/img/place_holder_pending.gif';

import { getDisplayImageSource, type CommonMediaSource } from './mediaSource';
import { getMediaType } from './mediaType';

/** Signed addresses work for half an hour; a little less, and they are made anew. */
const SIGNED_FOR = 25 * 60_000;

/** The type of an attachment and the picture that stands for it; those of the storage come in the source's size. */
export function useMedia(source: CommonMediaSource) {
  const { data, isError } = useQuery({
    queryKey: ['media', source],
    queryFn: async () => {
      const mediaType = await getMediaType(source);
      return { mediaType, image: await getDisplayImageSource({ ...source, mediaType }) };
    },
    staleTime: SIGNED_FOR,
  });
  return data ?? { mediaType: undefined, image: isError ? file : pending };
}
