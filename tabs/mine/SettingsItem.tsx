import { ListItem, type ListItemProps } from '~/core/kit/ListItem';
import { useTheme } from '~/core/kit/ThemeProvider';

/** A row of settings; one that leads somewhere ends with an arrow. */
export function SettingsItem(props: ListItemProps) {
  const { brand_primary: tintColor } = useTheme();
  return (
    <ListItem
      leftFixed={24}
      renderLeft={({ image, ...left }) => <ListItem.Left {...left} image={image && { ...image, tintColor }} />}
      divider
      arrow={Boolean(props.onPress)}
      {...props}
    />
  );
}
