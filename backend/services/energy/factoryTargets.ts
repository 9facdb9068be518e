/*
 * Measures electricity against what it achieved: per unit of product, per value produced, per head
 * and per area, and per day of a working team. Production figures are joined with the electricity
 * of the section that makes the product, day by day, and then summed over the slices of the
 * period. The reference lines come from the year before for products and from quotas for rooms,
 * with the advanced level as a fixed fraction of either. Products are searched for only in the
 * factories under the user's organisation, or in the asked unit.
 */
import { mean, sumBy } from 'es-toolkit';

import { refuse, type Call } from '../../answer';
import { quotasOf, usagesOf } from '../../world/energy';
import { POWER } from '../../world/energyKinds';
import { unitsUnder } from '../../world/energyUnits';
import { earlier, periodAt, type Period } from '../../world/periods';
import { outputsOf, productsOf, type Product } from '../../world/production';
import { askedDayType, askedPeriod, askedThing, askedTime, askedUnit, shown } from './asked';
import { facEnergy } from './families';
import { ADVANCED } from './figures';

/**
 * Sent as `status`, where it replaces that of success.
 */
const NOT_APPLICABLE = -2;

const factoriesOf = ({ user }: Call) => unitsUnder(user.orgNo, 'EnterpriseUnit');

const elements = (call: Call) => ({
  cptreedata: factoriesOf(call).map(factory => ({
    id: factory.id,
    name: factory.name,
    classname: factory.className,
    children: productsOf(factory).map(({ id, name, measure, section }) => ({
      id: section.id,
      name: section.name,
      classname: section.className,
      children: [{ id, name, classname: 'CP', jldw: measure }],
    })),
  })),
});

/** The product, or all that a section or a factory makes. */
function askedProducts(call: Call) {
  // One id serves three levels of the tree: a factory's id brings all its products, a section's id
  // those of the section, and a product's id just that one.
  const id = call.text('cpid');
  const products = factoriesOf(call).flatMap(factory =>
    productsOf(factory).filter(one => [factory.id, one.section.id, one.id].includes(id)),
  );
  return products.length ? products : refuse('产品不存在或无权查看');
}

/** The days of a product, each with the electricity that went into it. */
function daysOf(product: Product, period: Period) {
  const outputs = outputsOf(product, period);
  // The electricity is that of the whole section on each day. The result keeps the order of
  // `outputs`, so the index joins them.
  const usages = usagesOf(
    product.section,
    POWER,
    outputs.map(({ day }) => day),
  );
  return outputs.map((output, at) => ({ ...output, energy: usages[at]!.total }));
}

/** Days for which the figure was not entered don't count, nor does their electricity. */
function intensitiesOf(products: Product[], period: Period, per: 'output' | 'value') {
  // Only undefined drops a day; an entered 0 stays, and its electricity counts.
  const days = products.flatMap(product => daysOf(product, period)).filter(one => one[per] !== undefined);
  return period.slices.map(({ from, to }) => {
    const own = days.filter(({ day }) => day.from >= from && day.from < to);
    // Divides the sums and doesn't average the daily ratios: 100 kWh for 10 pieces and 300 kWh for
    // 50 give 400 / 60 = 6.667, not 8. A slice without counted days gives 0 / 0, thus NaN.
    return sumBy(own, one => one.energy) / sumBy(own, one => one[per] ?? 0);
  });
}

const perProduction = (per: 'output' | 'value') => (call: Call) => {
  const [products, period] = [askedProducts(call), askedPeriod(call)];
  const values = intensitiesOf(products, period, per);
  // Takes the whole period of the same length a year earlier. NaN and infinite values go, since a
  // single NaN would spoil both the mean and the minimum.
  const yearBefore = intensitiesOf(products, periodAt(askedDayType(call), earlier(period, 'year').from), per).filter(Number.isFinite);
  const usual = mean(yearBefore);
  // There is at least one product, or `askedProducts` would have refused. The lowest value is
  // sought in both years, and a usual value of 2 gives an advanced one of 1.8.
  return {
    unit: products[0]!.measure,
    cats: period.slices.map(({ label }) => label),
    datas: values.map(value => shown(value, 3)),
    lszy: shown(Math.min(...yearBefore, ...values.filter(Number.isFinite)), 3),
    qyzb: shown(usual, 3),
    hyzb: shown(usual * ADVANCED, 3),
  };
};

const perRoom = (per: 'heads' | 'area') => (call: Call) => {
  const [thing, { slices }] = [askedThing(call, 'sbid'), askedPeriod(call)];
  // Without heads or area there is nothing to divide by, so this returns before any usage is read.
  if (!thing[per]) return { status: NOT_APPLICABLE };
  const used = usagesOf(thing, POWER, slices).map(({ total }) => total);
  const quotas = quotasOf(thing, POWER, slices);
  const divided = (amount: number) => shown(amount / thing[per], 3);
  // A missing quota becomes null and leaves a gap, where 0 would look like a quota of nothing.
  const quotasAt = (level: number) => quotas.map(quota => (quota ? divided(quota * level) : null));
  // Only slices that have ended compete for the lowest value; one still running would win merely
  // by being incomplete.
  return {
    cats: slices.map(({ label }) => label),
    datas: used.map(divided),
    lszy: divided(Math.min(...used.filter((_, at) => slices[at]!.to <= Date.now()))),
    qyzbs: quotasAt(1),
    hyzbs: quotasAt(ADVANCED),
  };
};

const askedMonth = (call: Call) => periodAt('month', askedTime(call, 'time'));

const teams = (call: Call) => ({ bzs: productsOf(askedUnit(call, 'facid')).flatMap(product => product.teams) });

function teamDays(call: Call) {
  const id = call.text('bzid');
  // The team leads to its product, the first one that lists it, and that product's section
  // supplies both electricity and quota.
  const product = productsOf(askedUnit(call, 'facid')).find(one => one.teams.some(team => team.id === id)) ?? refuse('班组不存在');
  const days = daysOf(product, askedMonth(call)).filter(({ team }) => team.id === id);
  const quotas = quotasOf(
    product.section,
    POWER,
    days.map(({ day }) => day),
  );
  // A figure not entered becomes NaN, so only the ratios that need it are lost. With 500 kWh for
  // an output of 20, `dwcpnh` is 25.
  const bzkhdatas = days.map(({ day, energy, plan, output = NaN, value = NaN }, at) => ({
    date: day.label,
    dw: `/${product.measure}`,
    dwcpnh: shown(energy / output, 3),
    wycznh: shown(energy / value),
    scxl: shown(output / plan),
    sjdl: shown(energy),
    dedl: shown(quotas[at]!),
  }));
  return { bzkhdatas };
}

export default () =>
  facEnergy({
    getcptreedata: elements,
    querygczbdwcp: perProduction('output'),
    querygczbwycz: perProduction('value'),
    querygczbrj: perRoom('heads'),
    querygczbdwmj: perRoom('area'),
    getscbzs: teams,
    // A month without slices has no teams to choose from.
    getscjhscbzs: call => (askedMonth(call).slices.length ? teams(call) : { bzs: [] }),
    querygczbbzkh: teamDays,
  });
