import { Text, View } from 'react-native';

import { calculateLineDistance, type Coordinate } from '~/core/device/coordinate';
import { LegacyIonicons } from '~/core/kit/icons/LegacyIonicons';
import { styleFactory, useTheme, useThemedStyles } from '~/core/kit/ThemeProvider';
import { useAppSelector } from '~/core/store/hooks';
import { formatNumber } from '~/core/ui/formatNumber';

/** A place that the map screen shows. */
export interface LocateItem {
  /** Of its own within the list. */
  key: string;
  title: string;
  status?: string;
  statusColor?: string;
  description?: string;
  address?: string;
  coordinate?: Coordinate;
}

const A_KILOMETRE = 1000;

const distanceText = (metres: number) =>
  metres < A_KILOMETRE
    ? `${Math.round(metres)}米`
    : `${formatNumber(metres / A_KILOMETRE, { minimumFractionDigits: 1, maximumFractionDigits: 1 })}公里`;

function Distance({ to }: { to?: Coordinate }) {
  const styles = useThemedStyles(cardStyles);
  const theme = useTheme();
  const here = useAppSelector(state => state.locaton.current);
  if (to) return here ? <Text style={styles.distance}>{`距您${distanceText(calculateLineDistance(here, to))}`}</Text> : null;
  return (
    <View style={styles.line}>
      <LegacyIonicons name="ios-warning" size={18} color={theme.brand_warning} />
      <Text style={styles.unknown}> 位置未知</Text>
    </View>
  );
}

interface LocationCardProps {
  item: LocateItem;
  /** Its place in the list, from 1. */
  number: number;
}

export function LocationCard({ item, number }: LocationCardProps) {
  const { title, status, statusColor, description, address, coordinate } = item;
  const styles = useThemedStyles(cardStyles);
  return (
    <View style={styles.card}>
      <View style={[styles.line, styles.first]}>
        <Text numberOfLines={1} style={styles.title}>{`${number}.${title}`}</Text>
        {status ? (
          <View style={[styles.label, statusColor !== undefined && { backgroundColor: statusColor }]}>
            <Text style={styles.status}>{status}</Text>
          </View>
        ) : null}
      </View>
      <Distance to={coordinate} />
      {[description, address].map((text, at) =>
        text ? (
          <Text key={at} numberOfLines={1} style={styles.detail}>
            {text}
          </Text>
        ) : null,
      )}
    </View>
  );
}

const cardStyles = styleFactory(theme => ({
  card: {
    flex: 1,
    gap: 2,
    marginHorizontal: theme.h_spacing_lg,
    marginBottom: theme.v_spacing_md,
    paddingHorizontal: theme.h_spacing_lg,
    paddingVertical: theme.v_spacing_md,
    borderRadius: theme.radius_lg,
    backgroundColor: theme.fill_base,
    boxShadow: '0 2px 8px rgba(0,0,0,0.18)',
  },
  line: { flexDirection: 'row', alignItems: 'center' },
  // Beside it stands the navigation button.
  first: { paddingEnd: 52 },
  title: { flexShrink: 1, fontSize: 16, lineHeight: 22, fontWeight: 'bold', color: theme.color_text_base },
  label: { marginStart: 4, padding: 2, borderRadius: 3, backgroundColor: theme.brand_primary },
  status: { fontSize: theme.font_size_caption_sm, lineHeight: 14, color: theme.color_text_base_inverse },
  distance: { fontSize: theme.font_size_base, lineHeight: 20, color: theme.color_text_base },
  unknown: { fontSize: theme.font_size_base, lineHeight: 20, color: theme.brand_warning },
  detail: { fontSize: theme.font_size_base, lineHeight: 20, color: theme.color_text_secondary },
}));
