import type { ViewStyle } from 'react-native';
import { Path, Svg } from 'react-native-svg';
import { withUniwind } from 'uniwind';

import type { IconComponent, IconProps } from './SvgIcon';

const Drawing = withUniwind(Svg);

/** A line drawing on 24 by 24 in the current text colour. */
function line(path: string): IconComponent {
  const Icon = ({ color, style, ...props }: IconProps) => (
    <Drawing
      viewBox="0 0 24 24"
      fill="none"
      stroke="currentColor"
      strokeWidth={2}
      strokeLinecap="round"
      strokeLinejoin="round"
      // A class's colour would win over the plain property.
      style={color ? [{ color } as ViewStyle, style] : style}
      {...props}
    >
      <Path d={path} />
    </Drawing>
  );
  return Icon;
}

export const ChevronRight = line('m9 6 6 6-6 6');
export const ChevronDown = line('m6 9 6 6 6-6');
export const ChevronUp = line('m6 15 6-6 6 6');
export const Check = line('m5 12.5 5 5 9.5-10.5');
export const X = line('M6 6l12 12M18 6 6 18');
export const SearchIcon = line('M17.5 10.5a7 7 0 1 1-14 0 7 7 0 0 1 14 0ZM20.5 20.5l-5-5');
export const ClearIcon = line('M21 12a9 9 0 1 1-18 0 9 9 0 0 1 18 0ZM9 9l6 6M15 9l-6 6');
export const ClockIcon = line('M21 12a9 9 0 1 1-18 0 9 9 0 0 1 18 0ZM12 7v5l3.5 2');
export const CalendarIcon = line('M5 5h14a1 1 0 0 1 1 1v13a1 1 0 0 1-1 1H5a1 1 0 0 1-1-1V6a1 1 0 0 1 1-1ZM4 10h16M8 3v4M16 3v4');
export const Expand = line('M4 9V4h5M15 4h5v5M20 15v5h-5M9 20H4v-5');
export const Plus = line('M12 5v14M5 12h14');
export const FileIcon = line('M14 3H7a1 1 0 0 0-1 1v16a1 1 0 0 0 1 1h11a1 1 0 0 0 1-1V8l-5-5v5h5');
export const Trash2 = line('M4 7h16M9 7V4h6v3M6 7l1 13h10l1-13M10 11v5M14 11v5');
export const MonitorIcon = line('M4 4h16a1 1 0 0 1 1 1v10a1 1 0 0 1-1 1H4a1 1 0 0 1-1-1V5a1 1 0 0 1 1-1ZM8 20h8M12 16v4');
export const ImageIcon = line('M5 4h14a1 1 0 0 1 1 1v14a1 1 0 0 1-1 1H5a1 1 0 0 1-1-1V5a1 1 0 0 1 1-1ZM4 17l5-5 4 4 2-2 5 5M15 9h.01');
export const BuildingIcon = line('M6 21V4a1 1 0 0 1 1-1h10a1 1 0 0 1 1 1v17M3 21h18M10 7h.01M14 7h.01M10 11h.01M14 11h.01M10 21v-5h4v5');
export const PersonIcon = line('M16 8a4 4 0 1 1-8 0 4 4 0 0 1 8 0ZM4.5 21a7.5 6 0 0 1 15 0');
export const GaugeIcon = line('M4.2 18.5a9 9 0 1 1 15.6 0M12 14l4-4');
export const LayersIcon = line('m12 3 9 5-9 5-9-5ZM3 12.5l9 5 9-5M3 16.5l9 5 9-5');

/** The spinner's arc: 288 degrees clockwise from the right, so the gap stands at the upper right. */
export const Arc = line('M21 12a9 9 0 1 1-6.219-8.56');
