import { Children, Fragment, isValidElement } from 'react';
import { Text, View, type StyleProp, type ViewProps, type ViewStyle } from 'react-native';

import { drawPiece, type Piece } from './pieces';
import { StyleSheet } from './StyleSheet';
import { styleFactory, useThemedStyles } from './ThemeProvider';

type Edge = string | Piece;

export interface ListProps extends ViewProps {
  Header?: Edge;
  Footer?: Edge;
  contentContainerStyle?: StyleProp<ViewStyle>;
  hideDivider?: boolean;
  hideTopDivider?: boolean;
  hideBottomDivider?: boolean;
  hideItemsDivider?: boolean;
}

/** A column of rows with lines between them; a header and a footer if wanted. */
export function List({
  Header,
  Footer,
  children,
  contentContainerStyle,
  hideDivider = false,
  hideTopDivider = false,
  hideBottomDivider = false,
  hideItemsDivider = false,
  style,
  ...props
}: ListProps) {
  const styles = useThemedStyles(listStyles, []);
  const line = <View style={styles.divider} />;
  const edge = (Given: Edge | undefined, boxStyle: ViewStyle) => {
    if (typeof Given === 'string') {
      return Given ? (
        <View style={boxStyle}>
          <Text style={styles.caption}>{Given}</Text>
        </View>
      ) : null;
    }
    return drawPiece(Given);
  };
  return (
    <View {...props} style={StyleSheet.compose<ViewStyle>(style)}>
      {edge(Header, styles.header)}
      {!hideDivider && !hideTopDivider && line}
      <View style={contentContainerStyle}>
        {Children.toArray(children)
          .filter(isValidElement)
          .map((row, index) => (
            <Fragment key={row.key}>
              {index > 0 && !hideDivider && !hideItemsDivider && line}
              {row}
            </Fragment>
          ))}
      </View>
      {!hideDivider && !hideBottomDivider && line}
      {edge(Footer, styles.footer)}
    </View>
  );
}

const listStyles = styleFactory(theme => ({
  divider: { height: StyleSheet.hairlineWidth, backgroundColor: theme.border_color_base },
  header: {
    justifyContent: 'flex-end',
    minHeight: theme.list_header_height,
    paddingHorizontal: theme.h_spacing_lg,
    paddingVertical: theme.v_spacing_md,
  },
  footer: {
    minHeight: theme.list_footer_height,
    paddingHorizontal: theme.h_spacing_lg,
    paddingVertical: theme.v_spacing_md,
  },
  caption: { fontSize: theme.font_size_caption_sm, color: theme.color_text_caption },
}));
