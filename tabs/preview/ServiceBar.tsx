/*
 * Shows a signed-in user's chosen services followed by a tile that leads to all of them, and
 * otherwise a picture with a sign-in button laid over it.
 */
import { router } from 'expo-router';
import { Image, View, type ViewProps } from 'react-native';

import { Button } from '~/core/kit/Button';
import { AuthSelector } from '~/core/login/auth';
import { useAppSelector } from '~/core/store/hooks';
import { moreTile } from '~/services/registry/moreTile';
import { ServiceBar as Tiles } from '~/services/registry/ServiceBar';
import { ServicesSelector } from '~/services/registry/ServicesSelector';

const more = moreTile('/AllService');

/**
 * A component of its own so that its selector runs only when signed in; a hook placed after the
 * early return in ServiceBar would break React's rule of a constant hook order.
 */
function MineService(props: ViewProps) {
  const own = useAppSelector(ServicesSelector.mineServices);
  return <Tiles {...props} services={[...own, more]} />;
}

/** The user's own services, or the way to sign in. */
export function ServiceBar(props: ViewProps) {
  if (useAppSelector(AuthSelector.isLogged)) return <MineService {...props} />;
  return (
    <View {...props}>
      <Image source={require('./img/mine_services_login_require.png')} style={{ width: '100%', height: 'auto', aspectRatio: 375 / 168 }} />
      <Button
        size="small"
        title="登录"
        onPress={() => router.navigate('/(auth)/sign-in')}
        style={{ position: 'absolute', bottom: 16, alignSelf: 'center', paddingHorizontal: 32 }}
      />
    </View>
  );
}
