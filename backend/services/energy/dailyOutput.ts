/*
 * Lists a factory's products, shows their daily production records for a month, and takes in the
 * actual output and value entered for those days. A record's `uuid` ties the two directions
 * together: it goes out with the listed row and comes back on saving, where product and day are
 * read from it again. Saving looks only among products under the user's own organisation.
 */
import { z } from 'zod';

import { refuse, type Call } from '../../answer';
import { timeOf } from '../../world/clock';
import { unitsUnder } from '../../world/energyUnits';
import { sliceAt } from '../../world/periods';
import { enterOutput, outputsOf, productsOf } from '../../world/production';
import { askedTime, askedUnit } from './asked';
import { facEnergy } from './families';

const products = (call: Call) => ({
  cps: call.args.facid ? productsOf(askedUnit(call, 'facid')).map(({ id, name }) => ({ id, name })) : [],
});

/** Of one product or of all, with today on top. */
function records(call: Call) {
  const month = sliceAt('month', askedTime(call, 'time'));
  const outputs = productsOf(askedUnit(call, 'facid'))
    .filter(({ id }) => !call.args.cpid || id === call.args.cpid)
    .flatMap(product => outputsOf(product, month))
    .sort((one, other) => other.day.from - one.day.from);
  // Plan and figures come from the stored record; a figure not yet entered goes out as null, so it
  // can be told from an entered 0.
  return {
    scrbxx: outputs.map(({ uuid, day, product, team, plan, output = null, value = null }) => ({
      uuid,
      date: day.label,
      cpmc: product.name,
      jldw: product.measure,
      scdymc: product.section.name,
      scbzmc: team.name,
      jhcl: plan,
      sjcl: output,
      sjcz: value,
    })),
  };
}

const Entered = z.union([z.string(), z.number()]).nullish();

/** An empty cell takes the figure back. */
function figureOf(entered: z.infer<typeof Entered>, what: string) {
  // The pattern takes plain decimals with up to 12 digits before the point: "12.", "0.5" and ".5"
  // pass, while "-1" and "1e3" are refused. An entered 0 is a figure; only blank text gives
  // undefined.
  const text = String(entered ?? '').trim();
  if (!text) return undefined;
  return /^(\d{1,12}\.?\d*|\.\d+)$/.test(text) ? Number(text) : refuse(`${what}必须是不小于0的数字`);
}

/** All of the changes, or none. */
function save({ user, read }: Call) {
  const { scrbdata } = read({ scrbdata: z.array(z.object({ uuid: z.string(), sjcl: Entered, sjcz: Entered })) });
  const own = unitsUnder(user.orgNo, 'EnterpriseUnit').flatMap(productsOf);
  // Every row is looked up and checked here before the loop below writes anything, so a refusal at
  // the third row leaves the first two unwritten as well.
  const changes = scrbdata.map(({ uuid, sjcl, sjcz }) => {
    // The part before "@" is the product's id, the part after it the day. Without "@" the day is
    // an empty text.
    const [productId, day = ''] = uuid.split('@');
    const product = own.find(({ id }) => id === productId);
    const record = (product && outputsOf(product, sliceAt('day', timeOf(day)))[0]) ?? refuse('生产日报不存在或无权修改');
    return { record, figures: { output: figureOf(sjcl, `${day} 的实际产量`), value: figureOf(sjcz, `${day} 的实际产值`) } };
  });
  for (const { record, figures } of changes) enterOutput(record, figures);
  return {};
}

export default () => facEnergy({ getcps: products, queryscrbxx: records, savescrbxx: save });
