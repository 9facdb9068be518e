import { Image } from 'react-native';
import { TouchableView } from '~/core/kit/TouchableView';

interface FavouriteBadgeProps {
  adds: boolean;
  run: () => void;
}

/** The plus or minus at a tile's corner, by which the user adds it to the own choice or takes it out. */
export const FavouriteBadge = ({ adds, run }: FavouriteBadgeProps) => (
  <TouchableView role="button" aria-label={adds ? '添加' : '移除'} feedback="opacity" hitSlop={5} onPress={run}>
    <Image source={adds ? require('../img/badge_add.png') : require('../img/badge_remove.png')} />
  </TouchableView>
);
