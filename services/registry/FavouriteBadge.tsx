import { Image } from 'react-native';

import type { FavouriteChange } from '~/core/catalogue/useFavourites';
import { TouchableView } from '~/core/kit/TouchableView';

const looks = {
  add: { label: '添加', picture: require('../img/badge_add.png') },
  remove: { label: '移除', picture: require('../img/badge_remove.png') },
};

interface FavouriteBadgeProps {
  change: FavouriteChange;
  onPress: () => void;
}

/** The plus or minus at a tile's corner, by which the user adds it to the own choice or takes it out. */
export const FavouriteBadge = ({ change, onPress }: FavouriteBadgeProps) => (
  <TouchableView role="button" aria-label={looks[change].label} feedback="opacity" hitSlop={5} onPress={onPress}>
    <Image source={looks[change].picture} />
  </TouchableView>
);
