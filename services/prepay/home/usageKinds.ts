import elec from '../img/ic_elec.png';
import elecCharge from '../img/ic_elec_charge.png';
import elecDisplay from '../img/ic_elec_display.png';
import elecTitle from '../img/ic_elec_title.png';
import water from '../img/ic_water.png';
import waterCharge from '../img/ic_water_charge.png';
import waterDisplay from '../img/ic_water_display.png';
import waterTitle from '../img/ic_water_title.png';

/** What the home shows a card and a block for. `key` names a consumer's meters and figures of the kind. */
export const usageKinds = [
  {
    key: 'elec',
    word: '电',
    unit: 'kWh',
    dailyList: 'PrepayElecDailyList',
    pictures: { meter: elecDisplay, title: elecTitle, values: elec, charges: elecCharge },
  },
  {
    key: 'water',
    word: '水',
    unit: 'm³',
    dailyList: 'PrepayWaterDailyList',
    pictures: { meter: waterDisplay, title: waterTitle, values: water, charges: waterCharge },
  },
] as const;

export type UsageKind = (typeof usageKinds)[number];
