import { readFigure } from '~/core/figure/readFigure';
import { useRefreshedRequest } from '~/core/query/useRefreshedRequest';

import { ContentContainer, ContentItem } from './dashboardPieces';
import { getConsumptionRatio, type PeriodQuery } from './endpoints';
import { formatKMGT } from './formatKMGT';

/** What was generated, and how it splits into use on the spot and feeding in. */
export function EnergyFigures({ query, generated }: { query: PeriodQuery; generated?: string | null }) {
  const { data: ratio } = useRefreshedRequest(getConsumptionRatio, query);
  // Rounded first, so that the two shares make 100.
  const used = ratio == null ? undefined : Math.round(ratio);
  const kWh = readFigure(generated);
  const [energy, prefix] = kWh === undefined ? [undefined, 'k'] : formatKMGT(kWh);
  return (
    <ContentContainer>
      <ContentItem name="发电量" value={energy} unit={`${prefix}Wh`} icon={require('./img/ic_power.png')} />
      <ContentItem name="消纳率" value={used} unit="%" icon={require('./img/ic_consumption.png')} />
      <ContentItem
        name="上网率"
        value={used === undefined ? used : 100 - used}
        unit="%"
        icon={require('./img/ic_reverse_consumption.png')}
      />
    </ContentContainer>
  );
}
