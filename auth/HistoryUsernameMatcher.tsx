import { useWatch, type Control } from 'react-hook-form';
import { ScrollView, View, type ViewProps } from 'react-native';

import { useSceneChange } from '~/core/device/secondTap';
import { AuthActions, AuthSelector } from '~/core/login/auth';
import { useAppDispatch, useAppSelector } from '~/core/store/hooks';
import { Button } from '~/core/ui/Button';
import { X } from '~/core/ui/icons';
import { Pressable } from '~/core/ui/Pressable';
import { SvgIcon } from '~/core/ui/SvgIcon';
import { Text } from '~/core/ui/Text';

import type { LoginValues } from './loginForm';

/** A mouse button going down would take the focus from the input, and with it this list. */
const keepFocus = { onMouseDown: (event: Event) => event.preventDefault() } as ViewProps;

const matches = (name: string, typed: string) => name.length > typed.length && name.toLowerCase().includes(typed.toLowerCase());

/**
 * The user names of earlier sign-ins that the typed text may become. It lies over the top of its parent, which must be as high:
 * Android scrolls no list that reaches beyond what holds it.
 */
export function HistoryUsernameMatcher({ control, onPick }: { control: Control<LoginValues>; onPick: (name: string) => void }) {
  const dispatch = useAppDispatch();
  const typed = useWatch({ control, name: 'username' });
  const names = useAppSelector(AuthSelector.storedUser)?.filter(name => matches(name, typed));
  useSceneChange(names?.length);
  if (!names?.length) return null;
  return (
    <View
      {...keepFocus}
      role="menu"
      className="absolute inset-x-0 -top-1 z-10 max-h-40 overflow-hidden rounded-md border border-border bg-popover shadow-md elevation-4"
    >
      <ScrollView keyboardShouldPersistTaps="always" nestedScrollEnabled>
        {names.map(name => (
          <Pressable
            key={name}
            role="menuitem"
            onPress={() => onPick(name)}
            className="min-h-10 flex-row items-center pl-3 active:bg-accent"
          >
            <Text numberOfLines={1} className="flex-1">
              {name}
            </Text>
            <Button
              variant="ghost"
              aria-label={`删除${name}`}
              onPress={() => dispatch(AuthActions.removeStoredUser(name))}
              className="size-10 px-0"
            >
              <SvgIcon as={X} className="size-4 text-muted-foreground" />
            </Button>
          </Pressable>
        ))}
      </ScrollView>
    </View>
  );
}
