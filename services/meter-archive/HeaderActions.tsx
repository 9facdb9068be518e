import { useNavigation } from 'expo-router';
import { useLayoutEffect } from 'react';

import { Row } from '~/core/kit/Row';
import { useFunc } from '~/core/tools/reactHooks';
import { HeaderButton } from '~/core/ui/HeaderButton';

/** Gives the screen its title and its buttons, by their texts. */
export function HeaderActions({ title, actions }: { title: string; actions: Record<string, () => unknown> }) {
  const screen = useNavigation();
  const press = useFunc((text: string) => void actions[text]?.());
  const texts = Object.keys(actions).join(' ');
  useLayoutEffect(() => {
    const headerRight = () => (
      <Row>
        {texts.split(' ').map(text => (
          <HeaderButton key={text} onPress={() => press(text)}>
            {text}
          </HeaderButton>
        ))}
      </Row>
    );
    screen.setOptions({ title, headerRight });
  }, [screen, title, texts, press]);
  return null;
}
