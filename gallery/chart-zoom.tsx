/*
 * Lists charts with many points, to try zooming a chart against scrolling the page. Dates and
 * curves are computed once at module load. The one year option is reused by the first row, the
 * slider row and the twenty rows named by day.
 */
import { ECharts } from '~/core/chart/ECharts';
import { FlashList } from '~/core/chart/FlashList';
import { barOption, lineOption } from '~/core/chart/plotOption';
import type { ChartOption } from '~/core/chart/useChart';
import { Card } from '~/core/ui/Card';
import { SectionTitle } from '~/core/ui/SectionTitle';

/**
 * Day numbers past the end of January roll over, so index 31 becomes 2024-02-01, and 366 entries
 * cover the leap year. Using UTC both ways keeps the time zone from shifting a date.
 */
const days = Array.from({ length: 366 }, (_, day) => new Date(Date.UTC(2024, 0, day + 1)).toISOString().slice(0, 10));
const energy = days.map((_, day) => Math.round(5200 + 2600 * Math.sin(day / 58) + 900 * Math.sin(day * 1.7)));
const points = Array.from({ length: 2880 }, (_, at): [number, number] => [
  Date.UTC(2024, 5, 1) + at * 60000,
  Math.round(380 + 160 * Math.sin(at / 230) + 30 * Math.sin(at / 7)),
]);

const year = lineOption({ categories: days, series: [{ name: '日电量', values: energy, area: true }], measure: 'kWh' });

/**
 * The slider row copies year shallowly and replaces grid and dataZoom whole. The slider takes 8 to
 * 28 from the bottom and the grid ends at 44, which leaves 16 between them. Titles serve as list
 * keys and must stay distinct.
 */
const rows: [string, ChartOption][] = [
  ['一年每日电量', year],
  ['一年每日电量（柱）', barOption({ categories: days, series: [{ name: '日电量', values: energy }], measure: 'kWh' })],
  ['两天每分钟负荷', lineOption({ series: [{ name: '负荷', values: points }], measure: 'kW' })],
  [
    '带滑块',
    {
      ...year,
      grid: { left: 4, right: 12, top: 4, bottom: 44, outerBoundsMode: 'same' },
      dataZoom: [{ type: 'inside' }, { type: 'slider', height: 20, bottom: 8 }],
    },
  ],
  ...days.slice(0, 20).map((day): [string, ChartOption] => [day, year]),
];

/** Two fingers zoom, a finger to the side moves, up and down scrolls the page. */
export default function Zoom() {
  return (
    <FlashList
      data={rows}
      keyExtractor={([title]) => title}
      renderItem={({ item: [title, option] }) => (
        <Card className="mx-3 mt-3 gap-2 p-3">
          <SectionTitle size="sm">{title}</SectionTitle>
          <ECharts option={option} className="h-52" />
        </Card>
      )}
    />
  );
}
